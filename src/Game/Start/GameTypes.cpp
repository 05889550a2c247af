/*
 * Fills one type registry by passing it to the registration function of each module in turn. The
 * modules keep their own lists of classes, so this code knows only their headers and function
 * names. A new module needs both its include and its call; with the include alone the code still
 * compiles, but that module's classes are not added. The calls are direct references, so the
 * linker cannot drop a module from a static library as it may with self-registering globals.
 */
#include "Game/Start/GameTypes.h"

#include "Architecture.Graph/RegisterTypes.h"
#include "Architecture/RegisterTypes.h"
#include "Backend/RegisterTypes.h"
#include "BehaviourTree/RegisterTypes.h"
#include "Binder/RegisterTypes.h"
#include "Blur/RegisterTypes.h"
#include "Configurations/RegisterTypes.h"
#include "Data/RegisterTypes.h"
#include "Database/RegisterTypes.h"
#include "Game.Common/RegisterTypes.h"
#include "Game/Controllers/Audio/RegisterTypes.h"
#include "Game/Controllers/Interactions/RegisterTypes.h"
#include "Game/Controllers/Items/RegisterTypes.h"
#include "Game/Controllers/Minigames/RegisterTypes.h"
#include "Game/Controllers/Minimap/RegisterTypes.h"
#include "Game/Controllers/Missions/RegisterTypes.h"
#include "Game/Controllers/NPCs/RegisterTypes.h"
#include "Game/Controllers/Player/RegisterTypes.h"
#include "Game/Controllers/Scene/RegisterTypes.h"
#include "Game/Controllers/Traps/RegisterTypes.h"
#include "Game/Controllers/Tutorial/RegisterTypes.h"
#include "Game/Controllers/Vehicles/RegisterTypes.h"
#include "Game/Engine/RegisterTypes.h"
#include "Game/Managers/Heist/RegisterTypes.h"
#include "Game/Managers/Interactions/RegisterTypes.h"
#include "Game/Managers/Items/RegisterTypes.h"
#include "Game/Managers/Missions/RegisterTypes.h"
#include "Game/Managers/Player/RegisterTypes.h"
#include "Game/Managers/Services/RegisterTypes.h"
#include "Game/Managers/World/RegisterTypes.h"
#include "Game/Map/RegisterTypes.h"
#include "Game/Monetisation/RegisterTypes.h"
#include "Game/Time/RegisterTypes.h"
#include "Game/UI/Base/RegisterTypes.h"
#include "Game/UI/HUD/RegisterTypes.h"
#include "Game/UI/Minigames/RegisterTypes.h"
#include "Game/UI/Popups/RegisterTypes.h"
#include "Game/UI/Start/RegisterTypes.h"
#include "Game/UI/Toasts/RegisterTypes.h"
#include "Game/UI/Tutorial/RegisterTypes.h"
#include "Game/UI/Utility/RegisterTypes.h"
#include "Game/UI/Views/Cards/RegisterTypes.h"
#include "Game/UI/Views/City/RegisterTypes.h"
#include "Game/UI/Views/Computer/RegisterTypes.h"
#include "Game/UI/Views/Events/RegisterTypes.h"
#include "Game/UI/Views/Player/RegisterTypes.h"
#include "Game/UI/Views/Shop/RegisterTypes.h"
#include "GraphUtils/RegisterTypes.h"
#include "XGUI/RegisterTypes.h"

namespace nightlatch {

void RegisterGameTypes(Types& types)
{
    // First come modules that live outside the Game folder, from the architecture to Game.Common;
    // GraphUtils and XGUI, also outside it, are added at the end.
    RegisterArchitectureGraphTypes(types);
    RegisterArchitectureTypes(types);
    RegisterBackendTypes(types);
    RegisterBehaviourTreeTypes(types);
    RegisterBinderTypes(types);
    RegisterBlurTypes(types);
    RegisterConfigurations(types);
    RegisterDataTypes(types);
    RegisterDatabaseTypes(types);
    RegisterGameCommonTypes(types);
    // Folder names repeat: Player, for one, is found under Controllers, Managers and UI/Views, so
    // the function names carry the kind as well, as in RegisterPlayerControllers and
    // RegisterPlayerManagers.
    RegisterAudioControllers(types);
    RegisterInteractionControllers(types);
    RegisterItemControllers(types);
    RegisterMinigameControllers(types);
    RegisterMinimapControllers(types);
    RegisterMissionControllers(types);
    RegisterNPCControllers(types);
    RegisterPlayerControllers(types);
    RegisterSceneControllers(types);
    RegisterTrapControllers(types);
    RegisterTutorialControllers(types);
    RegisterVehicleControllers(types);
    RegisterGameEngineTypes(types);
    RegisterHeistManagers(types);
    RegisterInteractionManagers(types);
    RegisterItemManagers(types);
    RegisterMissionManagers(types);
    RegisterPlayerManagers(types);
    RegisterServiceManagers(types);
    RegisterWorldManagers(types);
    RegisterMapTypes(types);
    RegisterMonetisation(types);
    // Adds RealTimeProvider, DayLapseController and TimeOnSceneManager.
    RegisterTimeTypes(types);
    // Adds the tooltip controller, the two show buttons and the frame helper. XBaseViewBehaviour
    // and its frame, popup and tooltip variants are not in that list: they are bases to derive
    // from.
    RegisterViewBases(types);
    RegisterHUDViews(types);
    RegisterMinigameViews(types);
    RegisterPopups(types);
    RegisterStartViews(types);
    RegisterToasts(types);
    RegisterTutorialViews(types);
    RegisterUIUtilities(types);
    RegisterCardViews(types);
    RegisterCityViews(types);
    RegisterComputerViews(types);
    RegisterPlayerViews(types);
    RegisterShopViews(types);
    RegisterEventViews(types);
    RegisterGraphUtilsTypes(types);
    RegisterXGUITypes(types);
}

} // namespace nightlatch
