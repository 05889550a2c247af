#pragma once

#include "Data/Minimap/IBlip.h"
#include "Database/AssetReferences.h"
#include "Database/ModelReference.h"
#include "Game.Common/AbstractGameConfiguration.h"

namespace nightlatch {

class AudioModel;

/// The police car: when it comes, how near it has to get, and what it looks and sounds like.
class PoliceConfiguration : public AbstractGameConfiguration
{
public:
    AssetReference PoliceCar;
    float ArrivalTime = 0; // seconds from the call

    // Metres within which the player is noticed, in his car and on foot.
    float PoliceCarRangeCar = 20, PoliceCarRangeFeet = 10;
    float CarCollisionRadius = 2;

    BlipIcon PoliceCarBlipIcon = BlipIcon::PolicePatrol;
    Color PoliceCarBlipColor{1, 1, 1, 1};
    float PoliceCarBlipScale = 1;

    ModelReference<AudioModel> PoliceSirens, PoliceExitCar, PoliceEnterCar, PoliceGotCaught, PoliceOutOfJail;

    void describe(Description& d)
    {
        d.authored(NAMED(PoliceCar, ArrivalTime, PoliceCarRangeCar, PoliceCarRangeFeet, CarCollisionRadius));
        d.authored(NAMED(PoliceCarBlipIcon, PoliceCarBlipColor, PoliceCarBlipScale));
        d.authored(NAMED(PoliceSirens, PoliceExitCar, PoliceEnterCar, PoliceGotCaught, PoliceOutOfJail));
    }
};

} // namespace nightlatch
