/*
 * Follows the police from a call through the drive and the search to the patrol, and checks what
 * becomes of a player who is caught. Signals and direct calls go into the PoliceManager. What
 * comes out is read from the global PoliceState, from the last order a fake car wrote down and
 * from the log of a fake loot manager. Time matters: a car only comes once the configured arrival
 * time has passed, so the tests wait for it.
 */
#include "FakeRules.h"

#include "Configurations/PoliceConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Variables/Global.h"
#include "Data/Variables/Saved.h"
#include "Data/World/House.h"
#include "Game/Interfaces/Heist/HeistLoot.h"
#include "Game/Interfaces/Services/ILocationManager.h"
#include "Game/Interfaces/World/IPoliceCarController.h"
#include "Game/Managers/World/CarManager.h"
#include "Game/Managers/World/PoliceManager.h"
#include "Game/Map/PoliceCarSpawnpoint.h"

using namespace nightlatch;

namespace {

// Drives nowhere but writes its last order into way, where the tests read it.
struct FakePoliceCar final : Component, IPoliceCarController
{
    Object& object() const override { return Component::object(); }
    void WarpTo(Vec3 position) override { object().setPosition(position); }
    // The comma notes the order first and then returns true, which accepts the drive.
    bool DriveTo(const House& house) override { return way = "to " + house.displayNumber.get(), true; }
    void DriveTo(const NPC&) override { way = "to the caller"; }
    void DriveTo(Vec3) override { way = "to where he was seen"; }
    void StartPatrol() override { way = "around"; }
    // Appended, while the other orders overwrite. "around, blindly" therefore proves that the
    // patrol began first and looking away came after it.
    void LookAway() override { way += ", blindly"; }
    Object& GetPolicemanAnchor(const NPC&) override { return object(); }
    void MarkReadyToLeave(const NPC&, bool) override {}
    void describe(Description& d) { Component::describe(d); }
    std::string way;
};

// Plays the managers of stolen items, stolen money and destroyed things as well as the location
// manager. One Clear() overrides that of all three loot interfaces, so losing everything logs
// "lost " three times. Keeping everything logs "kept " three times, and the shared log also shows
// that going home comes last.
struct FakeLoot final : Owner, IStolenItemsManager, IStolenMoneyManager, IDestroyedItemsManager, ILocationManager
{
    PropertyList<ModelPtr<Item>> items;
    Property<int> amount;
    std::string log;

    const PropertyList<ModelPtr<Item>>& Items() const override { return items; }
    const ReadOnlyProperty<int>& Amount() const override { return amount; }
    void Add(Item&) override {}
    void Remove(Item&) override {}
    void Clear() override { log += "lost "; }
    void ApplyStolen() override { log += "kept "; }
    void ApplyDestroyed() override { log += "kept "; }
    void GoToHideout() override { log += "home"; }
    void GoToPawnShop() override {}
    void GoToTutorial() override {}
    void GoToCity() override {}
    void GoToCity(const City&) override {}
    void describe(Description&) {}
};

struct Police : TownWithPeople
{
    // Members are made before the constructor's body runs, so these fakes are on offer by the time
    // the managers start there.
    FakeHouses* houses = &offer<FakeHouses>();
    FakeSummary* summary = &offer<FakeSummary>();
    FakeLoot* loot = &offer<FakeLoot>();
    FakePlayer* player = &Object::create("Player").add<FakePlayer>();
    PoliceManager* police;
    ModelPtr<House> villa = make<House>("Villa"), cabin = make<House>("Cabin");

    Police()
    {
        villa->displayNumber.set("6");
        cabin->displayNumber.set("1");
        auto& settings = offer<PoliceConfiguration>();
        settings.PoliceCar = AssetReference("police car");
        // The tests wait 10.2 or 11 to get past this.
        settings.ArrivalTime = 10;
        kinds->PolicemanBaseModel.SetModel(make<NPC>("Policeman"));
        kinds->PolicemanBaseModel->type.set(NPCType::Policeman);
        spawner.templates["police car"] = [](Object& object) { object.add<FakePoliceCar>(); };
        // The farthest place is neither the first nor the last, so taking either end of the list
        // would not pass for choosing by distance.
        for (const float far : {30.f, 80.f, 50.f}) {
            auto& place = Object::create("Police comes from here").add<PoliceCarSpawnpoint>();
            place.object().setPosition({far, 0, 0});
            scope.add(&place);
        }
        Saved().HasFinishedTutorial5Part.set(true);
        scope.add(player);
        startAudio();
        start<CarManager>();
        police = &start<PoliceManager>();

        openScreen();
    }
    static PoliceState state() { return Global().PoliceState.get(); }
    // Only to be called while a car is active, as the reference is followed without a check.
    FakePoliceCar& car() const { return dynamic_cast<FakePoliceCar&>(*police->ActiveCar().get()); }
    // A null house stands for a call that comes from no house. The short wait lets the manager
    // react before the caller checks anything.
    void callTo(const ModelPtr<House>& house)
    {
        bus.Fire(CallPoliceSignal(house));
        wait(0.1f);
    }
};

TEST_F(Police, ComeFromAfarSearchAndTakeTheNextCall)
{
    callTo(villa);
    callTo(villa);
    EXPECT_EQ(state(), PoliceState::Called);
    // The second call for the same house neither starts anew nor counts again.
    EXPECT_EQ(summary->policeCalled, 1);
    wait(10.2f);
    ASSERT_EQ(state(), PoliceState::Driving);
    // 80 is the farthest of the three places at 30, 80 and 50.
    EXPECT_EQ(car().object().position(), (Vec3{80, 0, 0}));
    EXPECT_EQ(car().way, "to 6");

    // One policeman gets out for each position handed over, here two.
    police->PoliceDrivenIn({{5, 0, 0}, {21, 0, 0}});
    ASSERT_EQ(state(), PoliceState::Searching);
    ASSERT_EQ(police->ActivePolicemans().size(), 2u);
    const ModelPtr<NPC> first = police->ActivePolicemans()[0];
    EXPECT_EQ(first->house.Model(), villa);

    callTo(cabin); // he is near: they go there by themselves
    EXPECT_EQ(state(), PoliceState::Searching);
    EXPECT_EQ(first->house.Model(), cabin);
    // He is now 45 and 61 away from the spots where the two got out. The same kind of call that
    // only redirected them before now sends them back into the car.
    player->WarpTo({-40, 0, 0});
    callTo(villa);
    EXPECT_EQ(state(), PoliceState::Driving);
    EXPECT_TRUE(police->ActivePolicemans().isEmpty());
    // They have to vanish from the people manager as well, not just from the list of the police.
    EXPECT_TRUE(people->Controllers().isEmpty());
    EXPECT_EQ(car().way, "to 6");

    police->PoliceDrivenIn({{5, 0, 0}});
    bus.Fire(CaughtByPoliceSignal());
    police->PlayerUsedOutOfJailCard(); // for which they leave him alone
    EXPECT_EQ(state(), PoliceState::Patrol);
    EXPECT_EQ(car().way, "around, blindly");
    callTo(nullptr); // a camera in the street
    EXPECT_EQ(state(), PoliceState::Driving);
    EXPECT_EQ(car().way, "to where he was seen");
    // The state is global, so disposing of the manager has to put it back to None.
    police->Dispose();
    EXPECT_EQ(state(), PoliceState::None);
}

TEST_F(Police, KnowWhereHeIsOnlyInHardTimes)
{
    for (const auto difficulty : {AIDifficulty::Medium, AIDifficulty::Hard}) {
        Global().AIDifficulty.set(difficulty);
        // The state is global and still holds what the round before left. The second call has to
        // start from None like the first.
        Global().PoliceState.set(PoliceState::None);
        callTo(villa);
        // Set by hand to skip the wait and the drive, as only the search matters here.
        Global().PoliceState.set(PoliceState::Searching);
        houses->entered.set(villa);
        // In the same house they lose sight of him on Medium and keep it on Hard.
        EXPECT_EQ(police->ConstantSeeingPlayer().get(), difficulty == AIDifficulty::Hard);
        houses->entered.set(nullptr);
        police->TriggerConstantSeeingPlayer(); // seen in the street, where he can get away
        // Outside it makes no difference how hard the game is: even the explicit trigger has no
        // effect.
        EXPECT_FALSE(police->ConstantSeeingPlayer().get());
    }
}

TEST_F(Police, WhoHasACardIsLetGoWhateverTheyAreDoing)
{
    // Gets caught and answers with the card at once, then returns the state that follows directly,
    // with no time in between.
    const auto showCard = [this] {
        bus.Fire(CaughtByPoliceSignal());
        police->PlayerUsedOutOfJailCard();
        return state();
    };
    callTo(villa);
    EXPECT_EQ(showCard(), PoliceState::None) << "they had not left yet";
    // Longer than the arrival time of 10, so a car that was only delayed and not called off would
    // show up here.
    wait(11);
    EXPECT_EQ(state(), PoliceState::None);
    callTo(villa);
    wait(10.2f);
    ASSERT_EQ(state(), PoliceState::Driving);
    // This time the car is already on its way. It isn't called off but goes on patrol without
    // looking for him.
    EXPECT_EQ(showCard(), PoliceState::Patrol);
    EXPECT_EQ(car().way, "around, blindly");
}

TEST_F(Police, WhoIsCaughtAnswersOnce)
{
    const auto isFrozen = [] { return the<Frame>().timeScale == 0; };
    // Fires twice, as two policemen might catch him together. The second signal must not ask again
    // or undo the answer to the first.
    const auto beCaught = [this] {
        bus.Fire(CaughtByPoliceSignal());
        bus.Fire(CaughtByPoliceSignal());
    };
    beCaught();
    EXPECT_TRUE(isFrozen());
    police->PlayerUsedOutOfJailCard();
    EXPECT_FALSE(isFrozen());
    // The card costs nothing: the loot is neither kept for good nor lost, and he isn't sent home.
    EXPECT_EQ(loot->log, "");

    beCaught();
    police->PlayerPaidBail();
    // The bail has already settled it, so this changes neither the log nor the summary.
    police->PlayerGoToJail(); // too late
    EXPECT_EQ(loot->log, "kept kept kept home");
    EXPECT_FALSE(summary->jailed);

    beCaught();
    police->PlayerGoToJail();
    // The log runs on from the bail without a gap, hence "homelost". Only the second half belongs
    // to jail.
    EXPECT_EQ(loot->log, "kept kept kept homelost lost lost home");
    EXPECT_TRUE(summary->jailed);
    EXPECT_FALSE(isFrozen());

    beCaught();
    // The question is still open and time stands still. Disposing has to let time run again, or
    // whatever follows would stay frozen.
    police->Dispose(); // another scene
    EXPECT_FALSE(isFrozen());
}

} // namespace
