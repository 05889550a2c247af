#pragma once

#include "Architecture/States/ILifetime.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class ICityManager;
class ISummaryManager;
class SignalBus;

/// The record begins when the player comes to the city ...
class CitySummaryLauncherBegin final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);

private:
    InjectOptional<ICityManager> _cityManager;
    Inject<ISummaryManager> _summaryManager;
};

class ISummaryLauncher
{
public:
    virtual ~ISummaryLauncher() = default;
    /// Whether the summary has been asked for and is not there yet.
    virtual bool IsShowed() const = 0;
};

/// ... and is shown when he is back at the hideout. It ends there.
class CitySummaryLauncherShow final : public Owner, public ISummaryLauncher, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override;
    bool IsShowed() const override { return _isShowed; }
    void describe(Description& d);

private:
    bool _isShowed = false;
    Inject<SignalBus> _signalBus;
    Inject<ISummaryManager> _summaryManager;
};

} // namespace nightlatch
