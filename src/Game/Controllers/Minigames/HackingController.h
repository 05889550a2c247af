#pragma once

#include "Game/Controllers/Minigames/OpenableMinigameController.h"
#include "engine/core/property.h"

namespace nightlatch {

class HackingLevel;
class HackingView;
class XButton;
enum class HackingSignalType;
struct GateDefinition;
struct RangeDef;

/// An electronic lock. A pointer runs to and fro over one gate after the other, and has to be stopped in the right
/// place. Each miss harms the cable and leads back to the first gate.
class HackingController final : public OpenableMinigameController
{
public:
    Minigame MinigameType() const override { return Minigame::Hacking; }
    std::string NormalCategoryName() const;
    std::string PremiumCategoryName() const;

    // What the player does.
    void OnTryBreachGate();
    void OnGateOverride(); // passes the gate at once
    void OpenCablesOffers() { ShowOffers(NormalCategoryName()); }
    void OpenOverrideOffers() { ShowOffers(PremiumCategoryName()); }

    void describe(Description& d);

protected:
    void onStarted() override;
    void ModelBound() override;
    void MicroUpdate() override;

private:
    const GateDefinition* CurrentGate() const;
    bool AcceptsInput() const { return CurrentLevel && !duringAnimation && IsPlayed(); }
    void MoveBreachPointer(const GateDefinition& gate);
    bool IsValueWithinRange(const std::vector<RangeDef>& ranges) const;
    void ShowCable();

    void HandleGatePassed(bool isPerfect);
    void NextGate(bool wasPerfect);
    void HandleGateFailed();
    void FireHackingSignal(HackingSignalType type);

    Ref<XButton> breachButton;
    Ref<HackingView> view;
    float baseArrowSpeed = 1;
    float breachErrorMargin = 0.05f; // by which a range is larger than it looks, on both sides

    Property<int> CableCount, OverrideCount;
    ModelPtr<HackingLevel> CurrentLevel;
    int rightLeftFlip = 1;
    float lastMove = 0; // of the pointer
    bool duringAnimation = false;
};

} // namespace nightlatch
