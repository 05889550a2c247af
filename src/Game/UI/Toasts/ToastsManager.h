#pragma once

#include "Game/Interfaces/Services/IToastsManager.h"
#include "Utils/Engine.h"
#include "engine/core/owner.h"

#include <deque>

namespace engine {
class Description;
}

namespace nightlatch {

class ToastText;

struct ToastData
{
    std::string message;
    ToastType toastType = ToastType::Info;
};

/// Starts one message after the other, so far apart that none covers the last. They go on while the game stands still.
class ToastsManager final : public Owner, public IToastsManager
{
public:
    void Custom(const std::string& message, ToastType type) override;
    void describe(Description& d);

private:
    void CheckToastQueue();
    void ShowNextToast();

    std::deque<ToastData> _toastQueue;
    Ref<ToastText> _lastToast;
    double _lastToastTime = -1; // real time
    bool _isWaiting = false;
};

} // namespace nightlatch
