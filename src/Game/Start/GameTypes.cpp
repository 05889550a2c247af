#include "Game/Start/GameTypes.h"

#include "Architecture.Graph/RegisterTypes.h"
#include "Architecture/RegisterTypes.h"
#include "Backend/Config/RegisterTypes.h"
#include "BehaviourTree/RegisterTypes.h"
#include "Binder/RegisterTypes.h"
#include "Blur/BackgroundBlurImage.h"
#include "Configurations/RegisterTypes.h"
#include "Data/RegisterTypes.h"
#include "Database/RegisterTypes.h"
#include "Game.Common/GameConfigurationInstaller.h"
#include "Game/Controllers/Interactions/RegisterTypes.h"
#include "Game/Controllers/Items/RegisterTypes.h"
#include "Game/Controllers/Minigames/RegisterTypes.h"
#include "Game/Controllers/NPCs/RegisterTypes.h"
#include "Game/Controllers/Audio/RegisterTypes.h"
#include "Game/Controllers/Player/RegisterTypes.h"
#include "Game/Controllers/Scene/RegisterTypes.h"
#include "Game/Controllers/Traps/RegisterTypes.h"
#include "Game/Controllers/Tutorial/TutorialControllers.h"
#include "Game/Controllers/UI/TouchInputUIController.h"
#include "Game/Controllers/Vehicles/RegisterTypes.h"
#include "Game/Engine/RovikLoadingScreen.h"
#include "Game/Managers/Application/InternetConnectivityChecker.h"
#include "Game/Managers/Alert/AlertManager.h"
#include "Game/Managers/Audio/RegisterTypes.h"
#include "Game/Managers/City/RegisterTypes.h"
#include "Game/Managers/Houses/HouseManager.h"
#include "Game/Managers/Intel/IntelManager.h"
#include "Game/Managers/Interactions/RegisterTypes.h"
#include "Game/Managers/Heist/RegisterTypes.h"
#include "Game/Managers/Items/RegisterTypes.h"
#include "Game/Managers/Location/RegisterTypes.h"
#include "Game/Managers/Minigames/MinigameManager.h"
#include "Game/Managers/Minimap/MinimapManager.h"
#include "Game/Managers/Missions/MissionNewManager.h"
#include "Game/Managers/NPC/NPCManager.h"
#include "Game/Managers/Noise/NoiseManager.h"
#include "Game/Managers/Overrides/GameOverrideManager.h"
#include "Game/Managers/Player/RegisterTypes.h"
#include "Game/Managers/Police/PoliceManager.h"
#include "Game/Managers/Traps/TrapManager.h"
#include "Game/Map/RegisterTypes.h"
#include "Game/Time/RealTimeProvider.h"
#include "Game/UI/Minigames/RegisterTypes.h"
#include "GraphUtils/RegisterTypes.h"
#include "XGUI/RegisterTypes.h"

namespace nightlatch {

void RegisterGameTypes(Types& types)
{
    RegisterArchitectureTypes(types);
    RegisterArchitectureGraphTypes(types);
    RegisterConfigTypes(types);
    RegisterDatabaseTypes(types);
    RegisterDataTypes(types);
    RegisterConfigurations(types);
    RegisterGraphUtilsTypes(types);
    RegisterGameCommonTypes(types);
    RegisterXGUITypes(types);
    RegisterBehaviourTreeTypes(types);
    RegisterBinderTypes(types);
    RegisterBlurTypes(types);
    RegisterGameEngineTypes(types);
    RegisterTimeTypes(types);
    RegisterMapTypes(types);
    RegisterAudioManagers(types);
    RegisterNoiseManagers(types);
    RegisterNPCManagers(types);
    RegisterCityManagers(types);
    RegisterTrapManagers(types);
    RegisterMinimapManagers(types);
    RegisterHouseManagers(types);
    RegisterAlertManagers(types);
    RegisterPoliceManagers(types);
    RegisterPlayerManagers(types);
    RegisterItemManagers(types);
    RegisterInteractionManagers(types);
    RegisterMissionManagers(types);
    RegisterIntelManager(types);
    RegisterOverrideTypes(types);
    RegisterMinigameManager(types);
    RegisterMinigameControllers(types);
    RegisterMinigameViews(types);
    RegisterLocationTypes(types);
    RegisterApplicationTypes(types);
    RegisterAudioControllers(types);
    RegisterPlayerControllers(types);
    RegisterSceneControllers(types);
    RegisterInteractionControllers(types);
    RegisterItemControllers(types);
    RegisterNPCControllers(types);
    RegisterTrapControllers(types);
    RegisterTutorialControllers(types);
    RegisterUIControllers(types);
    RegisterVehicleControllers(types);
    RegisterHeistManagers(types);
}

} // namespace nightlatch
