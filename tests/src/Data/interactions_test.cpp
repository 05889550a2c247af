/*
 * Checks the data that interactions hand around: the info shown to the player, the signal telling
 * what happened, and the defaults of signals built without arguments. An info is built by chained
 * calls and tells its listeners when it is hidden; a signal carries a model and a typed context
 * through the bus to whoever subscribed.
 */
#include "TestData.h"

#include "Architecture/Signal/SignalBus.h"
#include "Data/Interactions/InteractionInfo.h"
#include "Data/Interactions/InteractionName.h"
#include "Data/Items/Item.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/Signals/PlayerSignals.h"

using namespace nightlatch;

TEST(InteractionInfo, IsPutTogetherStepByStep)
{
    EXPECT_EQ(InteractionInfo().state, InteractionState::None);
    auto info =
        InteractionInfo::Enabled(InteractionIcon::Open, InteractionName::TapToOpen, LocalizedThing::MakeCustom("Safe"));
    EXPECT_EQ(info.state, InteractionState::Enabled);
    EXPECT_EQ(info.description.key, "tap_to_open");
    // A copy to compare with, because the With calls change the info in place and return that same
    // object, as the address check shows.
    const InteractionInfo before = info;
    EXPECT_EQ(&info.WithEnabled(false).WithValueInfo({ItemWeightType::HeavyWeight, 5, 100}), &info);
    EXPECT_EQ(info.state, InteractionState::Disabled);
    EXPECT_EQ(info.caption.Custom(), "Safe");
    EXPECT_FALSE(info == before);

    int hidden = 0;
    {
        // The handler lives as long as its owner. It runs once inside this block, and the call
        // after it finds the door destroyed and adds nothing.
        Owner door;
        info.OnHideInfo(door, [&] { ++hidden; });
        info.onHideInfo();
    }
    info.onHideInfo();
    EXPECT_EQ(hidden, 1) << "the door is no more";
}

TEST_F(Data, AnInteractionTellsWhatExactlyHappened)
{
    const auto vase = make<Item>("vase");
    SignalBus bus;
    // Outlives the fired signal, so the context must still be usable in the copy once Fire has
    // returned.
    InteractionSignal heard;
    bus.Subscribe<InteractionSignal>(owner, [&](const InteractionSignal& signal) { heard = signal; });
    bus.Fire(InteractionSignal(StringName("shelf"), InteractionType::Item, vase,
                               ItemInteractionContext(ItemInteractionType::Replace, nullptr, vase)));

    ASSERT_TRUE(heard.Context) << "it can be kept";
    EXPECT_EQ(heard.Context.get()->GetInteractionType(), "Replace");
    EXPECT_EQ(heard.Context.as<ItemInteractionContext>()->RelatedIten, vase);
    // Asking for another kind of context gives null instead of a wrong cast.
    EXPECT_FALSE(heard.Context.as<CarInteractionContext>());
    EXPECT_EQ(heard.Data.as<Item>(), vase);
    // Goes through the registered types, so a new context with a name that does not fit fails here
    // without a change to the test.
    for (const Class* const context : types.allOf<IInteractionContext>())
        EXPECT_THAT(context->name, testing::EndsWith("InteractionContext")) << "as graphs call it";
}

TEST(Signals, StartWithTheirDefaults)
{
    EXPECT_EQ(PlayerInteractorStateChange().Key, "default");
    EXPECT_EQ(GiveRewardsSignal().origin, "");
    EXPECT_FALSE(WindowItemSelectedSignal().IsSelected());
}
