#pragma once

#include "Game/Interfaces/Services/IToastsManager.h"
#include "Utils/Engine.h"
#include "engine/core/owner.h"

#include <deque>
#include <vector>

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

/// Starts one message after the other, each below those that stand there still. What is said again only stays longer.
/// They go on while the game stands still.
class ToastsManager final : public Owner, public IToastsManager
{
public:
    void Custom(const std::string& message, ToastType type) override;
    void describe(Description& d);

private:
    void CheckToastQueue();
    void ShowNextToast();

    std::deque<ToastData> _toastQueue;
    std::vector<Ref<ToastText>> _standing; // from the top
    double _lastToastTime = -1; // real time
    bool _isWaiting = false;
};

} // namespace nightlatch
