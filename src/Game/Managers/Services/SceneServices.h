#pragma once

#include "Architecture/States/ILifetime.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

namespace nightlatch {

class SignalBus;
struct SaveEndedSignal;
struct StatePushSignal;

/// Leaving a place saves what the player has done there, before its services end.
class SaveOnSceneChange final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override { return doneTask(); }
    void Dispose() override;
    void describe(Description& d);

private:
    Inject<SignalBus> _signalBus;
};

/// Tells the player once when his game can't be saved, and again when it can; and where a game is that can't be read.
class SaveMonitor final : public Owner
{
public:
    void OnStatePush(const StatePushSignal& signal);
    void OnSaveEnded(const SaveEndedSignal& signal);
    void describe(Description& d);

private:
    void Say(const std::string& text);
    bool _isFailing = false, _hasBegun = false;
};

/// While the game is minimised, the world waits as in a pause.
class MinimisedPause final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);

private:
    bool _isPushedFreeze = false;
};

/// Tells the graphs in which state the game is.
class GameStateMonitor final : public Owner
{
public:
    void OnStatePush(const StatePushSignal& signal);
    void describe(Description& d);
};

} // namespace nightlatch
