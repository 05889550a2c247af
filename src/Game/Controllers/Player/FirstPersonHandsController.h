#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Items/ItemEnums.h"
#include "Data/Player/PlayerEnums.h"
#include "Game/Interfaces/Player/IFirstPersonHandsController.h"
#include "engine/core/inject.h"
#include "engine/core/values.h"
#include "engine/tween/tween.h"

#include <optional>
#include <vector>

namespace engine {
class Animator;
}

namespace nightlatch {

class IItemController;
class IItemManager;
class IPlayerController;
struct InteractionSignal;

/// How far the hands swing along one axis as he stands and as he runs, in metres.
struct BuoyancyValue
{
    float frequency = 0.5f, phase = 0;
    float amplitudeSlow = 0.02f, amplitudeFast = 0.03f, offsetSlow = 0, offsetFast = 0;
    bool abs = false; // swings to one side only

    float At(double time, float speedRatio) const;
    void describe(Description& d);
};

/// Something that is never quite still: to and fro between its place and this one beside it.
class IdleMotion final : public Component
{
public:
    Vec3 way{0, 0.005f, 0};
    float duration = 1.6f;

    void Pause() { _motion.kill(); }
    void Restart();
    void describe(Description& d);

protected:
    void onStarted() override { Restart(); }

private:
    Tween _motion;
};

/// The player's hands before his eyes, and the tool in them. They do what he does with the things around him.
class FirstPersonHandsController final : public ArchitectureBehaviour, public IFirstPersonHandsController
{
public:
    void Hide() override { Slide(*mainParent, false); }
    void Show() override;
    void HideCompletely() override;
    void ShowCompletely() override { ComeBack(0); }

    void SetAnimation(HandAnimation animation);
    void SetAnimation(ToolAnimation animation);
    /// For a moment.
    void PlayOneShotAnimation(HandAnimation animation);
    void PlayOneShotAnimation(ToolAnimation animation);

    void describe(Description& d);

protected:
    void onCreated() override;
    void onEnabled() override;
    void onStarted() override;
    void onUpdate() override;
    void onDisabled() override;

private:
    struct ToolParent
    {
        ToolType tool = ToolType::None;
        Ref<Object> transform;
        void describe(Description& d) { d.authored(NAMED(tool, transform)); }
    };

    void OnInteractionSignal(const InteractionSignal& signal);
    void ApplyAnimation();
    void ComeBack(float delay);
    void Slide(Object& parent, bool isShown);
    void SelectTool(IItemController& controller);
    void HideTool(IItemController& controller);

    Inject<IItemManager> itemManager;
    Inject<IPlayerController> playerController;

    Ref<Object> mainParent, mainToolsParent; // of the hands, and of the tools
    Ref<Animator> leftHand, rightHand, toolAnimator;
    std::vector<ToolParent> toolParents; // where each tool is held
    Ref<Object> buoyancyParent;
    BuoyancyValue buoyancyX, buoyancyY, buoyancyZ;

    HandAnimation currentAnimation = HandAnimation::Idle;
    ToolAnimation currentToolAnimation = ToolAnimation::Idle;
    std::optional<HandAnimation> _handOneShot;
    std::optional<ToolAnimation> _toolOneShot;
    Subscriptions _handOneShotEnd{*this}, _toolOneShotEnd{*this};

    Ref<Object> _toolInHand;
    Vec3 _position, _scale;
};

} // namespace nightlatch
