/*
 * Gives minigames their common frame: at the start it puts the game's own buttons into the shared
 * HUD, and when destroyed it takes them out again. The HUD canvas is optional, so both steps do
 * without it.
 */
#include "Game/Controllers/Minigames/MinigameController.h"

#include "Data/World/AudioModel.h"
#include "Game/Interfaces/Interactions/IMinigameManager.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "Game/UI/Minigames/HUDMinigameCanvas.h"

namespace nightlatch {

void MinigameController::onStarted()
{
    if (!hudMinigameCanvas)
        return;
    if (subHUDCanvas)
        hudMinigameCanvas->SetSubHUD(*subHUDCanvas);
    // Safe cracking is the one game here that shows energy; the others hide the display.
    if (MinigameType() == Minigame::SafeCracking)
        hudMinigameCanvas->RefreshEnergy(SkillCategory::SafeCracking);
    else
        hudMinigameCanvas->HideEnergy();
}

void MinigameController::onDestroyed()
{
    if (hudMinigameCanvas)
        hudMinigameCanvas->ClearSubHUD();
}

void MinigameController::ExitMinigame()
{
    minigameManager->Exit();
    // Stops the per-frame updates at once, as the object itself may outlast this call.
    setEnabled(false);
}

void MinigameController::PlaySFX(const ModelPtr<AudioModel>& sound)
{
    audioManager->PlayOneShot(AudioChannel::SFX, sound);
}

void MinigameController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(subHUDCanvas));
    d.operation<&MinigameController::ExitMinigame>();
}

} // namespace nightlatch
