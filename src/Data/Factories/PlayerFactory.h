#pragma once

#include "Data/Player/Player.h"
#include "Database/TemplateModelFactory.h"
#include "engine/core/inject.h"

namespace nightlatch {

class ItemFactory;

/// Makes the player of a new game, with his car and what is in his backpack.
class PlayerFactory final : public TemplateModelFactory<PlayerTemplate, Player>
{
protected:
    void Initialize(PlayerTemplate& sourceTemplate, Player& player) override;

private:
    Inject<ItemFactory> itemFactory;
};

} // namespace nightlatch
