/*
 * Lends a shared container to the controls of a minigame and switches the energy display.
 * SetSubHUD() adds to what the container holds, so ClearSubHUD() belongs between two minigames.
 */
#include "Game/UI/Minigames/HUDMinigameCanvas.h"

#include "Architecture/States/Binding.h"
#include "Game/UI/HUD/EnergyInfoHandler.h"
#include "engine/ui/rect_transform.h"

namespace nightlatch {

void HUDMinigameCanvas::SetSubHUD(Object& subHUD)
{
    // The children are listed first, because giving them a new parent changes the very collection
    // that is being walked.
    std::vector<Object*> elements;
    for (const auto& element : subHUD.children())
        elements.push_back(element.get());
    for (Object* const element : elements)
        element->setParent(&subHUDContainer->object(), Object::Keep::Local);
    subHUD.setActive(true);
}

void HUDMinigameCanvas::ClearSubHUD()
{
    if (energyInfoHandler)
        energyInfoHandler->ResetTweens();
    if (subHUDContainer)
        for (const auto& element : subHUDContainer->object().children())
            element->destroy();
}

void HUDMinigameCanvas::RefreshEnergy(SkillCategory category)
{
    // HideEnergy() turns off the object and DisableEnergyHandler() the component, so both are
    // turned on again before binding.
    energyInfoHandler->setEnabled(true);
    energyInfoHandler->object().setActive(true);
    energyInfoHandler->Bind(category, true, 0);
}

void HUDMinigameCanvas::HideEnergy()
{
    if (energyInfoHandler)
        energyInfoHandler->object().setActive(false);
}

void HUDMinigameCanvas::DisableEnergyHandler()
{
    energyInfoHandler->setEnabled(false);
}

void HUDMinigameCanvas::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this, AutoBindingMode::SelfOnly));
    d.authored(NAMED(subHUDContainer, energyInfoHandler));
}

} // namespace nightlatch
