/*
 * Tells the engine which fields the city's models have, and holds the few methods that work on
 * them. Each describe() sorts its fields by where their values come from: authored in content,
 * saved, set at runtime, or computed from others. ContentCompiler depends on this sorting, as it
 * refuses content that sets a field not listed as authored. Computed values are derived from the
 * properties they depend on, and random choices are drawn from the shared Random.
 */
#include "Data/World/AudioModel.h"
#include "Data/World/City.h"
#include "Data/World/HackingLevel.h"
#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Data/World/Noise.h"
#include "Data/World/Openable.h"
#include "Data/World/Trap.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"

namespace nightlatch {

void City::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(displayName, sceneAsset, premiumEstatePassReference, requiredPassCount));
    d.saved(NAMED(fame, fameTimer));
    d.computed<&City::fameLevel, &City::fameRank>();
}

ReadOnlyProperty<float> City::fameLevel() const
{
    // The cast comes before the division, since whole numbers would give 0 for any fame from 0 to
    // 99. A fame of 50 gives 0.5; nothing is clamped here, so 120 would give 1.2.
    return derive([](int fame) { return float(fame) / 100; }, fame);
}

ReadOnlyProperty<FameRank> City::fameRank() const
{
    const auto rankOf = [](int fame) {
        // Both limits are exclusive: 33 is still Unknown, 34 to 66 are Suspicious, and 67 is the
        // first Wanted.
        return fame > 66 ? FameRank::Wanted : fame > 33 ? FameRank::Suspicious : FameRank::Unknown;
    };
    return derive(rankOf, fame);
}

void House::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(displayNumber, description, houseIcon, city, tier, tenants, defaultIntels, minimapIntel,
                     isPremiumEstate, hideFromIntelForum));
}

void NPC::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(type, tenantType, pedestrianType, looks, housePaths, availabilityHours, bedHours, walkSpeed,
                     runSpeed, seeDistance, seeAngle, touchDistance, footstepWalk, footstepRun));
    d.runtime(NAMED(house, alertnessLevel, iconOverride, showOutline, isSeeingPlayer, isSeeingPlayerThrough,
                    isCollidingPlayer, isCollidingPlayerCar, isRunning, shouldLeaveHouse, isHouseTransitioning));
    d.operation<&NPC::GetRandomHousePath>();
}

// Picks one entry of the comma-separated `housePaths`. For "a,b,c" the two commas make three
// entries; a draw of 1 skips one comma, so `start` is 2 and "b" is returned. Spaces around a comma
// stay part of the entry, and an empty text counts as one empty entry.
std::string NPC::GetRandomHousePath() const
{
    const std::string& paths = housePaths.get();
    const auto count = 1 + std::count(paths.begin(), paths.end(), ',');
    std::size_t start = 0;
    for (int skip = the<Random>().below(int(count)); skip > 0; --skip)
        start = paths.find(',', start) + 1;
    // After the last entry no comma is found; the length is then far too large, and substr() stops
    // at the end of the text.
    return paths.substr(start, paths.find(',', start) - start);
}

void Openable::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(displayName, visualPrefab, openingSkill, openNoise, closeNoise, breakNoise, enterNoise, throwNoise,
                     disabled, opened, locked, broken, canBreak, openedAlertable, brokenAlertable, seeThrough));
    d.runtime(NAMED(isDisabled, isOpened, isLocked, isBroken, allowBreak, isOpenedAlertable, isBrokenAlertable,
                    canSeeThrough, npcOpenedAlerted, npcBrokenAlerted));
    d.operation<&Openable::Reset>();
}

void Openable::Reset()
{
    // Each runtime property is set from its authored twin. A new pair of fields needs its own line
    // here, or the property keeps what happened to it in play.
    isDisabled.set(disabled);
    isOpened.set(opened);
    isLocked.set(locked);
    isBroken.set(broken);
    allowBreak.set(canBreak);
    isOpenedAlertable.set(openedAlertable);
    isBrokenAlertable.set(brokenAlertable);
    canSeeThrough.set(seeThrough);
}

void Trap::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(displayName, prefab, type, minimapOnTrap, highlightOnTrap));
    d.saved(NAMED(SpawnpointInfo));
    d.runtime(NAMED(SpawnpointId, SpawnpointSourceHash, IsDiscoveredMinimap, IsDiscoveredHighlight, DisarmOpenable));
    d.computed<&Trap::Template, &Trap::IsDisarmed>();
}

ModelPtr<TrapTemplate> Trap::Template() const
{
    return baseModel.Model().as<TrapTemplate>();
}

ReadOnlyProperty<bool> Trap::IsDisarmed() const
{
    // The openable is looked up once, at the call. The property returned follows that openable's
    // lock, but not a later change of `DisarmOpenable`; a trap without one gets a constant false.
    if (const ModelPtr<Openable> openable = DisarmOpenable.Model())
        return derive([](bool isLocked) { return !isLocked; }, openable->isLocked);
    return Property<bool>(false);
}

void TrapTemplate::describe(Description& d)
{
    Template::describe(d);
    d.authored(NAMED(chance, timeout, intel, noise, disarmSkill));
}

void TrapSpawnInfo::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(trapTemplate, missionActivable, forceDisable));
}

void Noise::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(mode));
    // These four have the same names as the fields of NoiseTemplate, while `mode` has no
    // counterpart there.
    d.saved(NAMED(loudness, suspicious, visibility, sfxList));
    d.operation<&Noise::GetSFX>();
}

ModelPtr<AudioModel> Noise::GetSFX() const
{
    const auto* const sounds = sfxList.List();
    // Both a list that can't be had and an empty one give none, so the draw has at least one sound
    // to choose from.
    return sounds && !sounds->empty() ? the<Random>().pick(*sounds).Model() : nullptr;
}

void NoiseTemplate::describe(Description& d)
{
    Template::describe(d);
    d.authored(NAMED(loudness, suspicious, visibility, sfxList));
}

void AudioModel::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(clip, volume, pitch, oneShotDistance3D, oneShotDelay));
}

void RangeDef::describe(Description& d)
{
    d.authored(NAMED(WidthPercentage, PositionOffset));
}

void GateDefinition::describe(Description& d)
{
    d.authored(NAMED(AcceptedRanges, PerfectRanges, ArrowSpeed));
}

void HackingLevel::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(Gates, CableMaxHealth, Level));
    // Content can't set these three: they belong to the attempt being played, while the gates and
    // limits above are authored.
    d.runtime(NAMED(CurrentGateIndex, BreachPointerValue, PerfectBreachCount));
}

} // namespace nightlatch
