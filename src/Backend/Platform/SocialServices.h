#pragma once

#include "Architecture/States/ILifetime.h"
#include "engine/core/describe.h"

namespace nightlatch {

/// Tells the social network that the program was started.
class SocialSdkInitializer final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);

private:
    Task<> Start();
};

/// Holds the place of what the main menu may ask of the cloud one day.
class CloudServicesEntryPoint final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override { return doneTask(); }
    void Dispose() override {}
    void describe(Description& d);
};

} // namespace nightlatch
