/*
 * Shows how alert an NPC is in two places: as a sign over his head and as a cone blip on the
 * minimap. Both handlers look for an INPCController, connect to onModelBound and then call Follow
 * themselves for a model that is already bound. Follow drops the subscriptions to the previous NPC
 * before it observes the next one. From then on the alertness level picks sprites and colours,
 * while the blip's visibility also depends on the NPC's house and the house the player has
 * entered.
 */
#include "Game/UI/HUD/NPCIndicators.h"

#include "Configurations/SpritesConfiguration.h"
#include "Data/Minimap/IBlip.h"
#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Game/Interfaces/World/IHouseManager.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "Game/Interfaces/World/INPCController.h"
#include "engine/scene/motions.h"
#include "engine/scene/object.h"
#include "engine/sprites/sprite_renderer.h"

namespace nightlatch {

// --------------------------------------------------------------------------------------------------- over his head

void NPCAlertnessIndicatorHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(circleSprite, animationSprites, animationContainer, heardSprite));
}

void NPCAlertnessIndicatorHandler::onStarted()
{
    _spriteRenderer = find<SpriteRenderer>();
    Show(nullptr);
    if (auto* const npc = object().findAbove<INPCController>()) {
        npc->onModelBound.connect(*this, [this](const ModelPtr<NPC>& model) { Follow(model); });
        Follow(npc->Model());
    }
}

void NPCAlertnessIndicatorHandler::Follow(const ModelPtr<NPC>& npc)
{
    // Comes before the null check, so that unbinding also ends the observers; they hold a raw NPC
    // pointer that must not be used after the model is gone.
    _disposables.clear();
    if (!npc)
        return Show(nullptr);
    npc->alertnessLevel.observe(_disposables, [this, npc = npc.get()](NPCAlertnessLevel) { Show(npc); });
    npc->iconOverride.observe(_disposables, [this, npc = npc.get()](NPCIconOverride) { Show(npc); });
}

void NPCAlertnessIndicatorHandler::Show(const NPC* npc)
{
    // Pulses and turns belong to _animations. Clearing it first keeps a second endless tween from
    // working on the same sprite.
    _animations.clear();
    const NPCAlertnessLevel level = npc ? npc->alertnessLevel.get() : NPCAlertnessLevel::None;
    const bool isSure = level == NPCAlertnessLevel::High, isShown = isSure || level == NPCAlertnessLevel::Medium;
    animationContainer->setActive(isSure);
    // A pulse that was cut off leaves the alpha somewhere between 0.3 and 1.
    circleSprite->setAlpha(1);
    if (!isShown) {
        _spriteRenderer->setSprite({});
        return circleSprite->setSprite({});
    }
    const SpritesConfiguration& sprites = *spritesConfiguration;
    // Only Medium and High get this far, and a null npc counts as None, so npc can be dereferenced
    // from here on.
    const bool hasHeard = npc->iconOverride.get() == NPCIconOverride::Loudness;
    _spriteRenderer->setSprite(isSure     ? sprites.alertSprite.Get()
                               : hasHeard ? heardSprite
                                          : sprites.questionMarkSprite.Get());
    circleSprite->setSprite((isSure ? sprites.alertSpriteCircleOrange : sprites.alertSpriteCircleYellow).Get());
    Pulse(*circleSprite);
    if (isSure) {
        for (const Ref<SpriteRenderer>& sprite : animationSprites)
            Pulse(*sprite);
        Rotate();
    }
}

void NPCAlertnessIndicatorHandler::Pulse(SpriteRenderer& sprite)
{
    const auto fade = [&sprite](float alpha) { sprite.setAlpha(alpha); };
    tween(_animations, change(sprite, 1.f, 0.3f, fade), 0.5f, {.loops = endless, .isBackAndForth = true});
}

void NPCAlertnessIndicatorHandler::Rotate()
{
    const auto turn = [this](float angle) { animationContainer->setLocalRotation(Quat::euler({0, 0, angle})); };
    // One round takes 0.5 + 1 + 0.5 + 1 = 3 seconds. It ends at 360 degrees, which looks like the
    // 0 it starts from, so the loop doesn't jump.
    Sequence()
        .append(change(*animationContainer, 0.f, 180.f, turn), 0.5f)
        .pause(1)
        .append(change(*animationContainer, 180.f, 360.f, turn), 0.5f)
        .pause(1)
        .play(_animations, {.loops = endless});
}

// --------------------------------------------------------------------------------------------------- on the minimap

void NPCBlipHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
}

void NPCBlipHandler::onStarted()
{
    controller = find<INPCController>();
    // Without a minimap or a controller _blip stays empty, which is why the other methods test it.
    if (!_minimapManager || !controller)
        return;
    _blip = &_minimapManager->CreateConeBlip();
    _blip->attachedTo = &object();
    if (_houseManager)
        _houseManager->EnteredHouse().observe(*this, [this](const ModelPtr<House>&) { UpdateVisibility(); });
    controller->onModelBound.connect(*this, [this](const ModelPtr<NPC>& model) { Follow(model); });
    Follow(controller->Model());
}

/// Whoever sleeps guards nothing.
void NPCBlipHandler::onUpdate()
{
    if (_blip && controller)
        _blip->isBlind = !controller->Sensor().EnableSeeCone;
}

void NPCBlipHandler::onDisabled()
{
    // The blip is the manager's and not a child of this object, so it has to be switched off by
    // hand; onEnabled works out its visibility anew.
    if (_blip)
        _blip->enabled = false;
}

void NPCBlipHandler::onDestroyed()
{
    if (_blip && _minimapManager)
        _minimapManager->DestroyBlip(*_blip);
}

void NPCBlipHandler::Follow(const ModelPtr<NPC>& npc)
{
    _disposables.clear();
    if (!npc || !_blip)
        return;
    const bool isPoliceman = npc->type.get() == NPCType::Policeman;
    _blip->scale = isPoliceman ? 1.2f : 1;
    npc->alertnessLevel.observe(_disposables, [this, isPoliceman](NPCAlertnessLevel level) {
        if (!_blip)
            return;
        constexpr BlipConeColor colors[] = {BlipConeColor::White, BlipConeColor::Blue, BlipConeColor::Yellow,
                                            BlipConeColor::Red};
        // The level is used as an index, so the list needs an entry for each NPCAlertnessLevel, in
        // the order of its values. A policeman stays blue at any level.
        _blip->color = isPoliceman ? BlipConeColor::Blue : colors[int(level)];
        UpdateVisibility();
    });
    npc->house.observe(_disposables, [this](const ModelPtr<House>&) { UpdateVisibility(); });
}

void NPCBlipHandler::UpdateVisibility()
{
    // The observers outlast a disabling, and without this check a change of level or house would
    // bring the blip back.
    if (!_blip || !isActiveAndEnabled())
        return;
    const ModelPtr<NPC> npc = controller ? controller->Model() : nullptr;
    // A resident of one house is hidden while the player is in another or in none, until his level
    // leaves None. Policemen, NPCs without a house and scenes without a house manager don't count
    // as living elsewhere; nor does a null npc, so the next line doesn't dereference it.
    const bool livesElsewhere = npc && npc->type.get() != NPCType::Policeman && npc->house && _houseManager &&
                                npc->house.Model() != _houseManager->EnteredHouse().get();
    _blip->enabled = !livesElsewhere || npc->alertnessLevel.get() != NPCAlertnessLevel::None;
}

} // namespace nightlatch
