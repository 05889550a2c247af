/*
 * Fills a new player from its template: the inventory gets one item made by itemFactory for each
 * initial item, then come an instantiated car, if one is authored, and the backpack capacity.
 */
#include "Data/Factories/PlayerFactory.h"

#include "Data/Factories/ItemFactory.h"
#include "Data/Player/Car.h"
#include "Database/Found.h"

namespace nightlatch {

void PlayerFactory::Initialize(PlayerTemplate& sourceTemplate, Player& player)
{
    for (const ModelPtr<ItemTemplate>& item : Found(sourceTemplate.initialItems))
        player.inventoryItems.add(ModelReference<Item>(itemFactory->Create(*item)));
    if (const ModelPtr<Car> car = sourceTemplate.initialCar.Model())
        player.car.SetModel(ModelExtensions::Instantiate(*car));
    player.backpackCapacity.set(sourceTemplate.initialPlayerCapacity.get());
}

} // namespace nightlatch
