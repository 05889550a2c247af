/*
 * Gathers the configuration classes in one function, which hands them to the registry that the
 * caller passes in. They go in as template arguments and not as objects, so each header has to be
 * included here. A new configuration needs both its include and a place in one of the calls.
 */
#include "Configurations/RegisterTypes.h"

#include "Configurations/AudioConfiguration.h"
#include "Configurations/BlurSettings.h"
#include "Configurations/CameraConfiguration.h"
#include "Configurations/Constants.h"
#include "Configurations/DayCycleConfiguration.h"
#include "Configurations/IntelConfiguration.h"
#include "Configurations/ItemsConfiguration.h"
#include "Configurations/LiveOpsConfiguration.h"
#include "Configurations/MinigameConfiguration.h"
#include "Configurations/MinimapConfiguration.h"
#include "Configurations/MissionConfiguration.h"
#include "Configurations/NPCConfiguration.h"
#include "Configurations/NoiseConfiguration.h"
#include "Configurations/NotificationChannelConfiguration.h"
#include "Configurations/PoliceConfiguration.h"
#include "Configurations/QualityPlatformSettingsConfiguration.h"
#include "Configurations/SceneConfiguration.h"
#include "Configurations/SpritesConfiguration.h"
#include "Configurations/StringNameDatabase.h"
#include "Configurations/TrapsConfiguration.h"
#include "Configurations/TutorialConfiguration.h"
#include "Configurations/WorldConfiguration.h"

namespace nightlatch {

void RegisterConfigurations(Types& types)
{
    // Each class stands in exactly one of these calls.
    types.add<AudioConfiguration, BlurSettings, CameraConfiguration, DayCycleConfiguration, IntelConfiguration>();
    types.add<ItemsConfiguration, LiveOpsConfiguration, MinigameConfiguration, MinimapConfiguration>();
    // Structs nested in a configuration, such as Channel in NotificationChannelConfiguration, are
    // not listed; they have a describe of their own.
    types.add<MissionConfiguration, NoiseConfiguration, NotificationChannelConfiguration, NPCConfiguration>();
    types.add<PoliceConfiguration, QualityPlatformSettingsConfiguration, SceneConfiguration>();
    types.add<SpritesConfiguration, TrapsConfiguration, TutorialConfiguration, WorldConfiguration>();
    // These two are also used from static functions: ModelEx takes its weight limits from
    // Constants, and StringNameDatabase::Check fetches its list through GetInstance.
    types.add<Constants, StringNameDatabase>();
}

} // namespace nightlatch
