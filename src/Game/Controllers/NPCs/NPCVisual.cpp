/*
 * Puts an NPC's outline and marker anchor on its figure. onStarted finds or makes the outline and
 * applies the state of a model that was bound before; later changes of the model's showOutline
 * arrive through the subscription that Bind makes. ShowOutline copes with a missing outline or
 * model, so Bind may come before the start.
 */
#include "Game/Controllers/NPCs/NPCVisual.h"

#include "Configurations/NPCConfiguration.h"
#include "Data/Variables/Saved.h"
#include "Data/World/NPC.h"
#include "Game/Controllers/NPCs/CharacterLook.h"
#include "engine/animation/animator.h"
#include "engine/render/outline.h"
#include "engine/scene/named.h"

namespace nightlatch {

namespace {

constexpr Vec3 overHead{0, 0.5f, 0}; // from the neck

} // namespace

void NPCVisual::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(characterLook, randomizeCharacterOnStart));
    d.computed<&NPCVisual::Model>();
}

void NPCVisual::onStarted()
{
    if (!characterLook)
        characterLook = find<CharacterLook>();
    if (characterLook && randomizeCharacterOnStart)
        characterLook->Randomize();
    _outline = find<Outline>();
    if (!_outline) {
        _outline = &object().add<Outline>();
        // Only an outline made here gets this fill; one that stood on the figure keeps its own.
        _outline->fill = {0, 0, 0, 0};
    }
    _outline->color = npcConfiguration->OutlineColor;
    ShowOutline();
}

Animator* NPCVisual::GetAnimator() const
{
    return object().findBelow<Animator>();
}

Object& NPCVisual::IndicatorAnchor()
{
    // Made at the first request and then reused. A figure without that head gets it 2 above its
    // own origin.
    if (!_indicatorAnchor) {
        Object* const head = findNamed("Hips/Body/Head", &object()).object;
        _indicatorAnchor = &Object::create("Indicator Anchor", head ? head : &object());
        _indicatorAnchor->setLocalPosition(head ? overHead : Vec3{0, 2, 0});
    }
    return *_indicatorAnchor;
}

void NPCVisual::Bind(const ModelPtr<NPC>& npc)
{
    // Goes first, so that the former model no longer switches this outline.
    _disposables.clear();
    _model = npc;
    if (!_model)
        return;
    if (!Saved().HasFinishedTutorial4Part2Part.get())
        _model->showOutline.set(false);
    _model->showOutline.observe(_disposables, [this](bool) { ShowOutline(); });
}

void NPCVisual::ShowOutline()
{
    if (_outline)
        _outline->setEnabled(_model && _model->showOutline.get());
}

} // namespace nightlatch
