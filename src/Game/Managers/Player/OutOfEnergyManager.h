/*
 * Declares the access to one shared popup that tells of missing energy. Callers show it plainly or
 * with their own use action, and hide it with or without a follow-up.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Player/IEnergyManager.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class XPopup;

/// Has the popup ready, hidden, for as long as the state lasts.
class OutOfEnergyManager final : public Owner, public IOutOfEnergyManager, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override;

    void ShowPopup(SkillCategory category, int level) override;
    void ShowPopup(SkillCategory category, int level, int forceCount, const Owner& owner,
                   std::function<void(ToolType)> onUse) override;
    void Hide() override;
    void Hide(const Owner& owner, std::function<void()> onHidden) override;
    void HighlightDrinkButton() override;

    void describe(Description& d);

private:
    IOutOfEnergyPopup* View() const;

    // Null until creation has finished and again after Dispose; check it before use.
    Ref<XPopup> Popup;
    Subscriptions _disposable{*this};
    // Actions waiting for the next hide, each tied to its caller's owner.
    Event<> _onHideActions;
};

} // namespace nightlatch
