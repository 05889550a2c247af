/*
 * Checks which override fills a slot and how tips become known, active and outdated. Adding or
 * removing override templates makes GameOverrideController rebind the place on its object, and the
 * fake place counts how often that happens. Missions and tips reach the same override manager, so
 * their effect is read from ActiveOverrides.
 */
#include "MissionsTest.h"

#include "Data/Missions/GameOverride.h"
#include "Game/Interfaces/Items/IItemSpawnpoint.h"
#include "Game/Managers/World/GameOverrideController.h"
#include "engine/core/content.h"

using namespace nightlatch;

namespace {

// ------------------------------------------------------------------------------------------------------ overrides

struct FakePlace final : Component, IItemSpawnpoint
{
    Object& object() const override { return Component::object(); }
    const StringName& Id() const override { return id; }
    Vec3i GetHash() const override { return {}; }
    ModelPtr<ItemSpawnInfo> GetSpawnInfo() const override { return info; }
    void BindController(IItemController*) override {}
    // Counts the calls too, so a test can tell an unchanged binding from one that was set again to
    // the same value.
    void Rebind(ItemSpawnInfo& spawnInfo) override { info = &spawnInfo, ++times; }
    void describe(Description& d) { Component::describe(d); }
    StringName id;
    ModelPtr<ItemSpawnInfo> info;
    int times = 0;
};

struct Overrides : MissionRules
{
    Overrides()
    {
        // The member initializers have already made the slot and both templates when this body
        // runs; here they are tied together with orders 5 and 10.
        slot->OverrideSpawnPoint = true;
        const auto fill = [&](const ModelPtr<GameOverrideTemplate>& model, const char* info, int order) {
            model->baseModel.SetModel(slot);
            model->OverrideSpawnInfo.SetModel(find<ItemSpawnInfo>(info));
            model->OverrideOrder = order;
        };
        fill(low, "Kitchen", 5);
        fill(high, "Desk", 10);
    }
    FakePlace& makePlace()
    {
        // Inactive until the slot reference has been read, because the controller needs to know
        // its slot when it wakes up.
        Object& object = Object::create("Place", nullptr, false);
        auto& place = object.add<FakePlace>();
        auto& controller = object.add<GameOverrideController>();
        readFields({&controller, classOf<GameOverrideController>()},
                   Value(Value::Map{{"BaseOverrideModel", '#' + slot->Id()}}), "", "");
        object.setActive(true);
        return place;
    }
    ModelPtr<GameOverride> slot = make<GameOverride>("Slot");
    ModelPtr<GameOverrideTemplate> low = make<GameOverrideTemplate>(), high = make<GameOverrideTemplate>();
};

TEST_F(Overrides, TheHighestOrderIsInTheSlot)
{
    FakePlace& place = makePlace();
    overrides->Add({low});
    overrides->Add({high});
    EXPECT_EQ(place.info->name.get(), "Desk");
    EXPECT_EQ(makePlace().info->name.get(), "Desk"); // one that comes later
    overrides->Remove({high});
    EXPECT_EQ(place.info->name.get(), "Kitchen");
    // The order given here replaces the template's own 10. As 3 is below the 5 of Kitchen, the
    // slot keeps Kitchen and there is no rebind: low, high and the removal of high make three.
    overrides->Add({high}, 3);
    EXPECT_EQ(place.info->name.get(), "Kitchen");
    EXPECT_EQ(place.times, 3);
    overrides->Remove({low, high});
    EXPECT_EQ(place.info->name.get(), "Kitchen"); // the last one stays
    EXPECT_TRUE(overrides->ActiveOverrides().empty());
    begin("The last witness"); // has a house furnished for it
    EXPECT_EQ(overrides->ActiveOverrides().size(), 1u);
    missions->DismissActiveMission();
    EXPECT_TRUE(overrides->ActiveOverrides().empty());
}

// ---------------------------------------------------------------------------------------------------------- intel

TEST_F(MissionRules, TipsAreBoughtKnownAndReplaced)
{
    const auto tip = find<Intel>("Money from cards"), better = make<Intel>();
    EXPECT_FALSE(intels->IsActive(*tip));
    // The static model is refused; a purchase has to name the runtime copy. IsActive, in contrast,
    // accepts the static one.
    EXPECT_THROW(intels->SetIntelPurchased(*tip), std::logic_error);
    const auto known = ModelExtensions::Runtime(*tip);
    EXPECT_EQ(known->state.get(), IntelState::Normal);
    intels->SetIntelPurchased(*known);
    EXPECT_TRUE(intels->IsActive(*tip));
    const auto more = ModelExtensions::Runtime(*find<Intel>("Money from more cards"));
    EXPECT_EQ(more->state.get(), IntelState::Normal) << "whoever knows the one is offered the other";
    EXPECT_FALSE(more->purchased.get());

    // The better tip builds on the first. Both are bought, but after the next Initialize the first
    // is no longer active, as the better one has replaced it.
    better->requiredIntel.SetModel(tip);
    intels->SetIntelPurchased(*ModelExtensions::Runtime(*better));
    EXPECT_TRUE(intels->IsActive(*better));
    intels->Initialize().detach();
    EXPECT_FALSE(intels->IsActive(*tip));

    intels->SetIntelPurchased(*ModelExtensions::Runtime(*find<Intel>("A coat of paint")));
    EXPECT_EQ(overrides->ActiveOverrides().size(), 1u) << "it changes the house";

    EXPECT_NE(intels->GetParametrizedDescription(*tip).find("Banknotes"), std::string::npos);
    const auto diary = find<Intel>("Dear diary");
    // The diary tip belongs to this mission: it is on offer while the mission runs and is archived
    // as soon as it is dismissed.
    begin("Page nine");
    EXPECT_NE(intels->GetParametrizedDescription(*diary).find("Diary"), std::string::npos);
    EXPECT_EQ(ModelExtensions::Runtime(*diary)->state.get(), IntelState::Normal);
    missions->DismissActiveMission();
    EXPECT_EQ(ModelExtensions::Runtime(*diary)->state.get(), IntelState::Archived);
}

} // namespace
