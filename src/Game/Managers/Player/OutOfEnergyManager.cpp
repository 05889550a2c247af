/*
 * Creates the out-of-energy popup when the state begins and passes requests on to its view.
 * Creation reports back through a callback, so until then, and after Dispose, showing and
 * highlighting do nothing. Callers may leave an action for the moment the popup is hidden; the
 * hide event raises these and then forgets them.
 */
#include "Game/Managers/Player/OutOfEnergyManager.h"

#include "Architecture/States/Binding.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"

namespace nightlatch {

void OutOfEnergyManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    d.operation<&OutOfEnergyManager::HighlightDrinkButton>();
    d.operation<method<void(SkillCategory, int)>(&OutOfEnergyManager::ShowPopup),
                method<void()>(&OutOfEnergyManager::Hide)>();
}

Task<> OutOfEnergyManager::Initialize()
{
    XPopup::Create(_disposable, XPopupNames::OutOfEnergyPopup)
        .OnCreated([this](XPopup& popup) {
            Popup = &popup;
            popup.onHide.engineEvent.connect(_disposable, [this] {
                _onHideActions.raise();
                // Cleared after raising, so that an action runs for one hide and not again at the
                // next.
                _onHideActions.clear();
            });
        })
        .Do();
    return doneTask();
}

void OutOfEnergyManager::Dispose()
{
    _disposable.clear(); // a popup that is still being made does not come
    if (Popup)
        Popup->object().destroy();
    // Later calls find null here and do not touch the destroyed popup.
    Popup = nullptr;
}

IOutOfEnergyPopup* OutOfEnergyManager::View() const
{
    return Popup ? Popup->object().find<IOutOfEnergyPopup>() : nullptr;
}

void OutOfEnergyManager::ShowPopup(SkillCategory category, int level)
{
    if (IOutOfEnergyPopup* const view = View()) {
        view->SetHeaderVisible(true);
        view->Show(category, level);
    }
}

void OutOfEnergyManager::ShowPopup(SkillCategory category, int level, int forceCount, const Owner& owner,
                                   std::function<void(ToolType)> onUse)
{
    if (IOutOfEnergyPopup* const view = View()) {
        view->SetHeaderVisible(false);
        // The popup may outlive the caller, so the owner's life is checked at the moment of use,
        // and an empty onUse is passed over.
        view->Show(category, level, forceCount, [life = owner.life(), onUse = std::move(onUse)](ToolType usable) {
            if (life && onUse)
                onUse(usable);
        });
    }
}

void OutOfEnergyManager::Hide()
{
    if (Popup)
        Popup->Hide();
}

void OutOfEnergyManager::Hide(const Owner& owner, std::function<void()> onHidden)
{
    // No hide event would come from a popup that is missing or already hidden, so the action runs
    // at once.
    if (!Popup || Popup->visibilityStatus().get() == XViewVisibilityState::Hidden)
        return onHidden();
    // Connected before Hide, so that the action is in place even if the event comes during that
    // call.
    _onHideActions.connect(owner, std::move(onHidden));
    Popup->Hide();
}

void OutOfEnergyManager::HighlightDrinkButton()
{
    if (IOutOfEnergyPopup* const view = View())
        view->HighlightDrinkButton();
}

} // namespace nightlatch
