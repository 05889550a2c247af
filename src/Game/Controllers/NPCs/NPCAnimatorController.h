#pragma once

#include "Game/Interfaces/World/INPCController.h"
#include "engine/scene/component.h"

namespace engine {
class Animator;
}

namespace nightlatch {

class NPCNavigationController;

/// Moves somebody's body as fast as he goes, and plays what he does where he stays.
class NPCAnimatorController final : public Component, public INPCAnimatorController
{
public:
    /// Of a new look, which goes on with what the NPC is doing.
    void BindAnimator(Animator* animator);

    void SetAnimationState(NPCAnimationState state) override;
    void FinishAnimationState() override;
    void ClearAnimationState() override { SetAnimationState(NPCAnimationState::None); }
    NPCAnimationState AnimationState() const { return _recentAnimation; }
    void AnchorTo(const Object& anchor, float seconds) override;

    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;

private:
    void UpdateLocmotion(Animator& animator, const NPCNavigationController& agent) const;

    float locomotionSmoothing = 1; // how far "locomotion" changes in a second
    Ref<NPCNavigationController> _agent;
    Ref<Animator> _animator;
    NPCAnimationState _recentAnimation = NPCAnimationState::None;
};

} // namespace nightlatch
