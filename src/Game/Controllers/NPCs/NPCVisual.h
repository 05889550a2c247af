#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Database/ModelPtr.h"
#include "engine/core/inject.h"

namespace engine {
class Animator;
class Outline;
} // namespace engine

namespace nightlatch {

class CharacterLook;
class NPC;
class NPCConfiguration;

/// What somebody looks like. It stands on a figure of content/characters/, and can be exchanged for another one.
class NPCVisual final : public ArchitectureBehaviour
{
public:
    void Bind(const ModelPtr<NPC>& npc);

    ModelPtr<NPC> Model() const { return _model; }
    Animator* GetAnimator() const;                         // or none
    Outline* GetOutline() const { return _outline.get(); } // or none
    /// Over the head, where markers float.
    Object& IndicatorAnchor();

    void describe(Description& d);

protected:
    void onStarted() override;

private:
    void ShowOutline();

    Inject<NPCConfiguration> npcConfiguration;
    Ref<CharacterLook> characterLook; // or the one on the object, or none
    bool randomizeCharacterOnStart = true;
    ModelPtr<NPC> _model;
    Ref<Outline> _outline;
    Ref<Object> _indicatorAnchor;
    Subscriptions _disposables{*this}; // to the model
};

} // namespace nightlatch
