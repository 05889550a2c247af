#pragma once

#include "Architecture/Signal/SignalBus.h"
#include "BehaviourTree/Node.h"

namespace nightlatch::Tolvex {

/// Succeeds once after a signal that concerns it, also one that came between two frames. Placed before other nodes of
/// an InterruptSelector, it breaks them off.
template <class Signal>
class SignalInterrupterNode : public ActionNode
{
protected:
    virtual bool FilterSignal(const Signal& signal) = 0;

    void OnStart() override
    {
        if (_isListening)
            return;
        _isListening = true;
        _signalFiltered = false;
        signalBus->Subscribe<Signal>(_signalListener, [this](const Signal& signal) {
            _signalFiltered = _signalFiltered || FilterSignal(signal);
        });
    }
    State OnUpdate() override { return _signalFiltered ? State::Success : State::Failure; }
    void OnStop() override
    {
        if (!IsAborting() && state != State::Success)
            return;
        _signalListener.clear();
        _isListening = _signalFiltered = false;
    }

private:
    Subscriptions _signalListener{*this};
    bool _isListening = false, _signalFiltered = false;
};

} // namespace nightlatch::Tolvex
