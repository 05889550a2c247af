#pragma once

#include "Architecture/States/ILifetime.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IConfigProvider;
class XPopupCreator;

/// Asks for an update when there is a newer version. The start waits for the answer; closing the window in whatever way
/// means "later".
class AppUpdateManager final : public Owner, public ILifetime
{
public:
    static constexpr char AppUrl[] = "https://nightlatch.invalid/update";

    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);

private:
    XPopupCreator ShowUpdatePopup(const char* title, const char* description) const;

    Inject<IConfigProvider> _config;
};

} // namespace nightlatch
