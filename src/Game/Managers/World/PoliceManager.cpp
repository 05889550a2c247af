/*
 * Runs the police response as a state machine, from the call through arrival, driving and
 * searching to patrol or nothing. A call sets the target and starts a timer; the timer brings the
 * car, the car reports back through PoliceDrivenIn, and policemen are then spawned to search.
 * Later calls redirect whoever is already there. Being caught is tracked apart from that state: it
 * freezes time until one of three choices goes through LetGo. The state lives in a global
 * property, while the car, the target and the policemen belong to this manager, so both sides must
 * be changed in step.
 */
#include "Game/Managers/World/PoliceManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/IPrefabSpawner.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Configurations/NPCConfiguration.h"
#include "Configurations/PoliceConfiguration.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Utility/TimeUtility.h"
#include "Data/Variables/Global.h"
#include "Data/Variables/Saved.h"
#include "Data/World/City.h"
#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Database/LocalizedThing.h"
#include "Game/Interfaces/Heist/HeistLoot.h"
#include "Game/Interfaces/Heist/ISummaryManager.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "Game/Interfaces/Services/ILocationManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/Interfaces/World/ICarController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "Game/Interfaces/World/ICityManager.h"
#include "Game/Interfaces/World/IHouseManager.h"
#include "Game/Interfaces/World/INPCController.h"
#include "Game/Interfaces/World/INPCManager.h"
#include "Game/Interfaces/World/IPoliceCarController.h"
#include "Game/Managers/World/NPCManager.h"
#include "Game/Map/Nearest.h"
#include "Game/Map/PoliceCarSpawnpoint.h"
#include "Game/Map/PolicePatrolArea.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/enums.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/navigation/surface.h"
#include "engine/scene/object.h"

#include <stdexcept>

namespace nightlatch {

namespace {

constexpr float NearPlayer = 20; // metres within which policemen on foot turn to another house by themselves

// The state is global and not a member, so it would outlast this manager if Dispose did not set it
// back to None.
const Property<PoliceState>& state()
{
    return Global().PoliceState;
}

} // namespace

void PoliceManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::City));
    d.on<&PoliceManager::OnCallPolice>();
    d.on<CaughtByPoliceSignal, &PoliceManager::OnCaught>();
    d.runtime(NAMED(_constantSeeingPlayer, _isPlayerCaught, _bail, _lastSeenPlayerPosition, _lastSeenPlayerTime));
    d.operation<&PoliceManager::UpdateLastSeenPlayerPosition>();
    d.operation<&PoliceManager::PlayerUsedOutOfJailCard>();
    d.operation<&PoliceManager::PlayerPaidBail>();
    d.operation<&PoliceManager::PlayerGoToJail>();
    d.computed<&PoliceManager::ActivePolicemans, &PoliceManager::ActiveCar, &PoliceManager::TargetHouse,
               &PoliceManager::CallingNPC, &PoliceManager::Bail, &PoliceManager::LastSeenPlayerPosition,
               &PoliceManager::LastSeenPlayerTime, &PoliceManager::ConstantSeeingPlayer,
               &PoliceManager::IsPlayerCaught>();
    d.operation<&PoliceManager::TriggerConstantSeeingPlayer, &PoliceManager::ClearConstantSeeingPlayer,
                &PoliceManager::RetreatPoliceCar, &PoliceManager::PoliceDrivenIn, &PoliceManager::PoliceDrivenOut,
                &PoliceManager::GetPatrolArea>();
}

Task<> PoliceManager::Initialize()
{
    // Constant sight ends as soon as the player is in no house or the police are not searching. It
    // starts by itself only on Hard, and only in the house the police were sent to; in a
    // neighbouring house nothing changes.
    const auto watch = [this] {
        const ModelPtr<House> house = _houseManager->EnteredHouse().get();
        if (!house || state().get() != PoliceState::Searching)
            ClearConstantSeeingPlayer();
        else if (house == _targetHouse.get() && Global().AIDifficulty.get() == AIDifficulty::Hard)
            TriggerConstantSeeingPlayer();
    };
    // Both have to be watched, because the player may enter during a search or already be inside
    // when one begins.
    _houseManager->EnteredHouse().onAnyChange(_disposables, watch);
    state().onAnyChange(_disposables, watch);
    // The rank is cast straight to the enum, so a rank of 2 becomes the enumerator with value 2,
    // and the two scales must stay aligned. Without a city the difficulty is left as it was.
    if (const ModelPtr<City> city = _cityManager ? _cityManager->CurrentCity() : nullptr)
        Global().AIDifficulty.set(AIDifficulty(city->fameRank().get())); // the better known, the harder
    return doneTask();
}

void PoliceManager::Dispose()
{
    // The subscriptions and the timer go first, so that neither the watcher nor a late arrival
    // acts on the reset below. LetGo releases the time freeze if the player is still caught when
    // the city is left.
    _disposables.clear();
    _arrivalTimer.clear();
    LetGo();
    state().set(PoliceState::None);
}

// --------------------------------------------------------------------------------------------- where the player is

Vec3 PoliceManager::PlayerPosition() const
{
    // An occupied car comes first, then the player on foot. With neither, the last known position
    // is returned, so UpdateLastSeenPlayerPosition keeps the old place and renews only the time.
    const Ref<ICarController>& car = _carManager->OccupiedCar().get();
    if (car)
        return car->object().position();
    return _playerController ? _playerController->GetGroundPosition() : _lastSeenPlayerPosition.get();
}

void PoliceManager::UpdateLastSeenPlayerPosition()
{
    _lastSeenPlayerPosition.set(PlayerPosition());
    _lastSeenPlayerTime.set(float(the<Frame>().time()));
    Report(AnalyticsEnums::NPCInteraction, textOf(NPCInteractionEvent::NPCReportPositionToPolice));
}

/// Only in a house: nothing would ever end it in the street.
void PoliceManager::TriggerConstantSeeingPlayer()
{
    if (state().get() == PoliceState::Searching && _houseManager->EnteredHouse().get())
        _constantSeeingPlayer.set(true);
}

// ------------------------------------------------------------------------------------------------------- they come

void PoliceManager::OnCallPolice(const CallPoliceSignal& signal)
{
    const bool isTutorial = !Saved().HasFinishedTutorial5Part.get();
    const bool isOnTheCase = state().get() != PoliceState::None || isTutorial;
    // A second call for the same house is dropped before anything is updated, even the last seen
    // position. A call from the street has no house and is never taken for a repeat.
    if (signal.toHouse && signal.toHouse == _targetHouse.get() && isOnTheCase)
        return;
    // Set before the state is looked at: a call that comes in while the police are only Called
    // starts no new timer, but the car will drive to this newer target once it arrives.
    _targetHouse.set(signal.toHouse);
    _callingNPC.set(signal.callingNPC);
    UpdateLastSeenPlayerPosition();

    std::string label = signal.toHouse ? signal.toHouse->displayNumber.get() : "STREET";
    // In the tutorial only the report is sent: no state change, timer, toast or entry in the
    // summary. House 12 is reported as "12_TUTORIAL", the street as "STREET_TUTORIAL".
    if (isTutorial) {
        label += "_TUTORIAL"; // which has its own answer
    } else {
        switch (state().get()) {
        case PoliceState::None:
            state().set(PoliceState::Called);
            the<Frame>().after(_policeConfiguration->ArrivalTime, _arrivalTimer, [this] { PoliceArrived(); });
            break;
        case PoliceState::Driving:
        case PoliceState::Searching:
        case PoliceState::Patrol:
            SendPoliceToCrimeScene();
            break;
        case PoliceState::Called:
        case PoliceState::Leaving:
            // Leaves the whole method, so an earlier call is not announced, counted or reported a
            // second time.
            return;
        }
        Warn("police_on_way");
        _summaryManager->RegisterPoliceCalled();
    }
    Report(AnalyticsEnums::NPCInteraction, textOf(NPCInteractionEvent::NPCCallForPolice), label);
}

// Brings the car in at the spawnpoint farthest from the player. With places 30 and 80 metres away,
// the one at 80 is taken.
void PoliceManager::PoliceArrived()
{
    const Vec3 player = PlayerPosition();
    const PoliceCarSpawnpoint* farthest = nullptr;
    // Below any real distance, so the first place is accepted even if the player stands right on
    // it.
    float distance = -1;
    for (const PoliceCarSpawnpoint* const place : _carSpawnpoints)
        if (const float itsDistance = length(place->object().position() - player); itsDistance > distance)
            farthest = place, distance = itsDistance;
    // Back to None, so that the next call can start from the beginning. This serves a scene
    // without spawnpoints, a failed spawn and a prefab that holds no police car.
    const auto giveUp = [this] {
        logWarning("The police car cannot come");
        _targetHouse.set(nullptr);
        state().set(PoliceState::None);
    };
    if (!farthest)
        return giveUp();

    // The spawn may finish later, so the place is captured by value and the state is checked again
    // inside.
    const auto arrive = [this, giveUp, position = farthest->object().position(),
                         rotation = farthest->object().rotation()](Object& object) {
        if (state().get() != PoliceState::Called)
            return object.destroy(); // called off
        auto* const car = object.find<IPoliceCarController>();
        if (!car) {
            object.destroy(); // rather than leave it in the street
            return giveUp();
        }
        // The car must be known and the state must be Driving before SendPoliceToCrimeScene runs:
        // it refuses Called, and DriveToCrimeScene without a car falls back to None.
        _activeCar.set(car);
        object.setRotation(rotation);
        car->WarpTo(position);
        state().set(PoliceState::Driving);
        SendPoliceToCrimeScene();
    };
    _prefabSpawner->Spawn(_disposables, _policeConfiguration->PoliceCar.guid, arrive, nullptr, giveUp);
    Warn("police_arrived");
    Report(AnalyticsEnums::NPCInteraction, textOf(NPCInteractionEvent::PoliceArrival));
}

bool PoliceManager::AreSearchingNear() const
{
    const Vec3 player = PlayerPosition();
    return std::any_of(_activePolicemans.begin(), _activePolicemans.end(), [&](const ModelPtr<NPC>& policeman) {
        const INPCController* const controller = _npcManager->GetController(*policeman);
        // One policeman closer than 20 metres is enough; at exactly 20 he no longer counts, and
        // one without a controller is ignored.
        return controller && length(controller->object().position() - player) < NearPlayer;
    });
}

void PoliceManager::SendPoliceToCrimeScene()
{
    if (!IsState({PoliceState::Driving, PoliceState::Patrol, PoliceState::Searching}))
        return;
    // Policemen near the player turn to the new target on foot, and the state stays Searching. If
    // all of them are too far away they are removed, and the car drives again and brings new ones
    // when it arrives.
    if (state().get() == PoliceState::Searching) {
        if (AreSearchingNear()) {
            const auto policemans = _activePolicemans.items();
            for (const ModelPtr<NPC>& policeman : policemans) {
                // The new house is set before the behaviour is bound again, so the behaviour
                // starts with the right target.
                policeman->house.SetModel(_targetHouse.get());
                if (INPCController* const controller = _npcManager->GetController(*policeman))
                    controller->BindBehaviour(NPCBehaviour::Policeman);
            }
            return;
        }
        RemovePolicemans();
    }
    state().set(PoliceState::Driving);
    DriveToCrimeScene();
}

// Tries the targets from the most exact to the least: the house, the caller, the place where the
// player was last seen. DriveTo for a house can answer false, and only then is the next one tried.
void PoliceManager::DriveToCrimeScene()
{
    const Ref<IPoliceCarController> car = _activeCar.get();
    const ModelPtr<House> house = _targetHouse.get();
    const ModelPtr<NPC> caller = _callingNPC.get();
    if (!car) {
        logError("The police have lost their car");
        state().set(PoliceState::None);
    } else if (house && car->DriveTo(*house)) {
        return;
    } else if (caller) {
        car->DriveTo(*caller);
    } else {
        // A camera in the street, or a house with all its places taken: where the player was seen has to do.
        if (house)
            logWarning("No npc or house anchor assigned in police manager!");
        car->DriveTo(_lastSeenPlayerPosition.get());
    }
}

// ---------------------------------------------------------------------------------------------- they search, and go

void PoliceManager::PoliceDrivenIn(const std::vector<Vec3>& policemanPositions)
{
    if (!IsState({PoliceState::Driving}))
        return;
    // Checked before anyone is spawned, so an empty list leaves the state at Driving.
    if (policemanPositions.empty())
        throw std::invalid_argument("No policeman spawnpoints?");
    for (const Vec3 position : policemanPositions)
        SpawnPoliceman(position);
    // Set last, so that whoever watches the state finds the policemen already in place.
    state().set(PoliceState::Searching);
}

void PoliceManager::SpawnPoliceman(Vec3 position)
{
    // Falls back to the given position if no walkable spot is found.
    position = nearestWalkable(position).value_or(position); // another car may stand beside his
    const ModelPtr<NPC> policeman = MakeTemporaryNPC(*_npcConfiguration->PolicemanBaseModel, _targetHouse.get());
    INPCController& controller = _npcManager->Spawn(*policeman, _npcConfiguration->VisualPoliceman, position);
    controller.BindBehaviour(NPCBehaviour::Policeman);
    controller.Sensor().ScanInteractables = false;
    // A temporary NPC exists only while somebody holds him, and this list does so for as long as
    // he is on duty.
    _activePolicemans.add(policeman);
}

void PoliceManager::RemovePolicemans()
{
    const auto policemans = _activePolicemans.items();
    // Clean finds each controller by its model, so the models must still be held here; the list is
    // emptied afterwards.
    for (const ModelPtr<NPC>& policeman : policemans)
        _npcManager->Clean(*policeman);
    _activePolicemans.clear();
}

void PoliceManager::RetreatPoliceCar()
{
    if (IsState({PoliceState::Searching}))
        CallOff();
}

/// Whatever they are doing.
void PoliceManager::CallOff()
{
    // Covers each stage: the timer if the car has not come yet, the policemen if they are
    // searching, and the patrol if there is a car to send on it.
    _arrivalTimer.clear();
    RemovePolicemans();
    const Ref<IPoliceCarController> car = _activeCar.get();
    state().set(PoliceState::Leaving); // the alert falls
    state().set(car ? PoliceState::Patrol : PoliceState::None);
    // Needed for later calls: on patrol the police still count as on the case, so with the old
    // target kept, a new call from the same house would be ignored.
    _targetHouse.set(nullptr);
    if (!car)
        return;
    car->StartPatrol();
    Warn("police_leaving");
}

void PoliceManager::PoliceDrivenOut()
{
    if (state().get() != PoliceState::Leaving)
        return;
    _activeCar.set(nullptr);
    state().set(PoliceState::None);
}

PolicePatrolArea* PoliceManager::GetPatrolArea(Vec3 position) const
{
    // Areas that contain the position win, the first in the list if they overlap; outside all of
    // them the nearest one is used.
    for (PolicePatrolArea* const area : _patrolAreas)
        if (area->Bounds().contains(position))
            return area;
    return Nearest(_patrolAreas, position);
}

// ------------------------------------------------------------------------------------------------ they catch him

void PoliceManager::OnCaught()
{
    const GameStateManager* const states = GameStateManager::Instance();
    // A second catch must not get through, because it would push another freeze while LetGo pops
    // only one.
    if (_isPlayerCaught.get() || (states && states->IsChangingScene()))
        return;
    // First, because the world must not stand still for a popup that there is not, or that waits for another to close.
    XPopup::Create(*this, XPopupNames::GotCaughtPopup).AddToSeparateQueue();
    _isPlayerCaught.set(true);
    // Paired with PopFreeze in LetGo, with _isPlayerCaught marking that a freeze is pending.
    TimeUtility::PushFreeze();
    _bail.set(_configProvider->Get<int>(ConfigKeys::PoliceCoughtCost));
    Report(AnalyticsEnums::NPCInteraction, textOf(NPCInteractionEvent::PoliceGotCaught));
    _audioManager->PlayOneShot(AudioChannel::SFX, _policeConfiguration->PoliceGotCaught.Model());
}

// Ends the catch and tells whether there was one. The three choices below stop on false, so when
// two of them arrive for the same catch, only the first takes effect.
bool PoliceManager::LetGo()
{
    if (!_isPlayerCaught.get())
        return false;
    TimeUtility::PopFreeze();
    _isPlayerCaught.set(false);
    return true;
}

// The player stays in the city and the loot lists are not touched; only the police are called off.
void PoliceManager::PlayerUsedOutOfJailCard()
{
    if (!LetGo())
        return;
    CallOff();
    // CallOff leaves _activeCar set, so the car can still be reached here.
    if (const Ref<IPoliceCarController> car = _activeCar.get())
        car->LookAway(); // he has paid for it
    Report(AnalyticsEnums::LiftBan, "UsedOutOfJailCard");
    _audioManager->PlayOneShot(AudioChannel::SFX, _policeConfiguration->PoliceOutOfJail.Model());
}

// The heist counts: stolen items, money and destroyed things are applied before the player goes to
// the hideout. PlayerGoToJail clears the same three lists instead.
void PoliceManager::PlayerPaidBail()
{
    if (!LetGo())
        return;
    Global().PlayerState.set(PlayerState::Normal);
    _stolenItemsManager->ApplyStolen();
    _stolenMoneyManager->ApplyStolen();
    _destroyedItemsManager->ApplyDestroyed();
    Report(AnalyticsEnums::LiftBan, "PaidBail");
    _locationManager->GoToHideout();
}

void PoliceManager::PlayerGoToJail()
{
    if (!LetGo())
        return;
    Global().PlayerState.set(PlayerState::Normal);
    // Fired while the three lists are still filled; they are cleared right after.
    _signalBus->Fire(PlayerGoingToJailSignal());
    _stolenItemsManager->Clear();
    _stolenMoneyManager->Clear();
    _destroyedItemsManager->Clear();
    _summaryManager->SetJailed();
    Report(AnalyticsEnums::LiftBan, "GoToJail");
    if (const GameStateManager* const states = GameStateManager::Instance(); _analytics && states)
        _analytics->Report(EventTypes::Progress, {{"status", AnalyticsProgressionStatus::Fail},
                                                  {"type", "scene"},
                                                  {"sub_type", states->CurrentSceneAsset()}});
    _locationManager->GoToHideout();
}

// -------------------------------------------------------------------------------------------------------- telling

bool PoliceManager::IsState(std::initializer_list<PoliceState> allowed) const
{
    if (std::find(allowed.begin(), allowed.end(), state().get()) != allowed.end())
        return true;
    logError("Invalid state police: " + textOf(state().get()));
    return false;
}

void PoliceManager::Warn(const char* toastKey) const
{
    _toastsManager->Warning(LocalizedThing("Toasts", toastKey));
}

// Does nothing without analytics. The second value is added only if there is one: a call from
// house 12 sends the event and "12", while an arrival sends the event alone.
void PoliceManager::Report(const char* event, std::string what, std::string more) const
{
    if (!_analytics)
        return;
    std::vector<Parameter> parameters{{ParametersName::StringValue1, std::move(what)}};
    if (!more.empty())
        parameters.push_back({ParametersName::StringValue2, std::move(more)});
    _analytics->Custom(event, parameters);
}

} // namespace nightlatch
