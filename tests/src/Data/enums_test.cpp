/*
 * Compares chosen members of the enumerations with fixed numbers, so that a member inserted,
 * removed or moved before them makes a test fail.
 */
#include <gtest/gtest.h>

#include "Data/Interactions/InteractionEnums.h"
#include "Data/Items/ItemEnums.h"
#include "Data/LiveOps/LiveOpsEnums.h"
#include "Data/Minimap/IBlip.h"
#include "Data/Missions/MissionEnums.h"
#include "Data/Player/PlayerEnums.h"
#include "Data/Shops/ShopEnums.h"
#include "Data/Skills/SkillEnums.h"
#include "Data/World/NPCEnums.h"
#include "Data/World/WorldEnums.h"

using namespace nightlatch;

/// Saves and content hold these numbers, so nothing may move them. The last member tells about all those before it.
TEST(Enumerations, KeepTheirNumbers)
{
    // If a tool were added in front of this one without numbers of its own, it would become 13 and
    // old saves would mean another tool.
    EXPECT_EQ(int(ToolType::HackingLaptop), 12);
    EXPECT_EQ(int(HandAnimation::ThumbsUp), 14);
    EXPECT_EQ(int(InteractionType::None), 10);
    EXPECT_EQ(int(InteractionIcon::Hide), 17);
    EXPECT_EQ(int(EnviroInteractionEvent::PutInTrunk), 12);
    EXPECT_EQ(int(PedestrianType::Senior), 8);
    EXPECT_EQ(int(HouseTier::Fancy), 5);
    EXPECT_EQ(int(ObjectiveType::DontOpenOpenable), 9);
    EXPECT_EQ(int(SkillCategory::Misc), 9);
    EXPECT_EQ(int(ShopOfferType::Event), 9);
    EXPECT_EQ(int(CounterType::PoliceEscape), 19);
    // Here the name is looked up instead of a number, so textOf has to cover the enumeration up to
    // this member.
    EXPECT_EQ(textOf(BlipIcon::None), "None") << "as far up as that";
}
