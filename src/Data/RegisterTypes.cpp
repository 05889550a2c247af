#include "Data/RegisterTypes.h"

#include "Data/Intel/ForumUser.h"
#include "Data/Intel/Intel.h"
#include "Data/Items/Item.h"
#include "Data/Items/ItemGroup.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/GameOverride.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "Data/Skills/NumberRequirement.h"
#include "Data/Skills/Skill.h"
#include "Data/World/AudioModel.h"
#include "Data/World/City.h"
#include "Data/World/HackingLevel.h"
#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Data/World/Noise.h"
#include "Data/World/Openable.h"
#include "Data/World/Trap.h"

namespace nightlatch {

void RegisterDataTypes(Types& types)
{
    types.add<Player, PlayerTemplate, Car>();
    types.add<Item, ItemTemplate, ItemChance, ItemSpawnInfo, ItemGroup>();
    types.add<Skill, SkillTemplate, NumberRequirement>();
    types.add<City, House, NPC, Openable, HackingLevel>();
    types.add<Trap, TrapTemplate, TrapSpawnInfo>();
    types.add<Noise, NoiseTemplate, AudioModel>();
    types.add<Intel, ForumUser>();
    types.add<GameOverride, GameOverrideTemplate, GameOverrideGroup, GlobalOverrides>();
}

} // namespace nightlatch
