/*
 * Lets queued messages out one by one, at least 0.3 seconds apart. Custom queues a message and
 * calls CheckToastQueue, which shows it at once or sets a timer; ShowNextToast checks again, and
 * so on until the queue is empty. _isWaiting allows one timer at a time. _standing holds the
 * toasts on the screen, oldest first.
 */
#include "Game/UI/Toasts/ToastsManager.h"

#include "Architecture/States/Binding.h"
#include "Game/UI/Toasts/ToastText.h"
#include "XGUI/Names/XCanvasNames.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

namespace nightlatch {

namespace {

constexpr double minToastDelay = 0.3;
constexpr std::size_t mostToasts = 3; // more than that, and the first has to go

} // namespace

void ToastsManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::MainMenu | GameState::City | GameState::Hideout | GameState::PawnShop));
    d.operation<&ToastsManager::Custom>();
    d.operation<&IToastsManager::Info>();
    d.operation<&IToastsManager::Warning>();
    d.operation<&IToastsManager::Success>();
    d.operation<&IToastsManager::SpecialError>();
    d.operation<&IToastsManager::Error>();
    d.operation<&IToastsManager::Reward>();
}

void ToastsManager::Custom(const std::string& message, ToastType type)
{
    _toastQueue.push_back({message, type});
    CheckToastQueue();
}

void ToastsManager::CheckToastQueue()
{
    if (_isWaiting || _toastQueue.empty())
        return;
    // If the last toast came 0.1 seconds ago, 0.2 are left to wait.
    const double left = minToastDelay - (the<Frame>().realTime() - _lastToastTime);
    if (left <= 0)
        return ShowNextToast();
    _isWaiting = true;
    const auto next = [this] {
        // Cleared first, or the check inside ShowNextToast would turn back and the rest of the
        // queue would stay.
        _isWaiting = false;
        ShowNextToast();
    };
    the<Frame>().after(float(left), *this, next, Pace::Real);
}

void ToastsManager::ShowNextToast()
{
    const ToastData toast = std::move(_toastQueue.front());
    _toastQueue.pop_front();
    // Set before the check below, which then finds the delay still to run and sets a timer instead
    // of showing the next toast at once.
    _lastToastTime = the<Frame>().realTime();
    CheckToastQueue();

    // Toasts destroy themselves and leave empty references here, which must go before the loop
    // calls through them.
    std::erase_if(_standing, [](const Ref<ToastText>& standing) { return !standing; });
    for (const Ref<ToastText>& standing : _standing)
        if (standing->Says(toast))
            return standing->StayAnew();
    // With three standing, the oldest loses its remaining time and begins to fade while the new
    // one comes in below.
    if (_standing.size() >= mostToasts)
        _standing.front()->MakeWay();
    XPopup::Create(*this, XPopupNames::ToastDefault, XCanvasNames::ToastsCanvas)
        .OnCreated([this, toast](XPopup& popup) {
            popup.ShowInstant();
            auto* const text = popup.object().find<ToastText>();
            // The last one standing is looked up before this one is added, or it would be placed
            // below itself.
            text->Show(toast, _standing.empty() ? Ref<ToastText>() : _standing.back());
            _standing.emplace_back(text);
        })
        .Do();
}

} // namespace nightlatch
