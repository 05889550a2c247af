#pragma once

#include "Data/Player/MinigameEnums.h"
#include "Game/Controllers/Interactions/InteractableController.h"

namespace nightlatch {

class IMinigameManager;

/// Will let the player practise a minigame. For now it only says so: its prompt is never enabled.
class TrainingStationInteractableController final : public InteractableController
{
public:
    InteractionType GetInteractionType() const override { return InteractionType::TrainingStation; }
    ModelPtr<Model> GetDataModel() const override;
    InteractionInfo GetInteractionInfo() override;
    void OnInteract() override;
    void RunTrainingMinigame(Minigame minigame);
    void describe(Description& d);

private:
    InjectOptional<IMinigameManager> minigameManager;
    Minigame minigameType{};
    ModelReference<nightlatch::Openable> Openable;
};

} // namespace nightlatch
