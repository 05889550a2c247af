#pragma once

/// What the player earns and pays with.
namespace nightlatch {

enum class ResourceType { SoftCurrency, HardCurrency, Experience, SkillTokens, OutOfJailCards, None };

enum class RewardType { Item, Resource };

enum class RewardState { Collected, Available, Locked };

} // namespace nightlatch
