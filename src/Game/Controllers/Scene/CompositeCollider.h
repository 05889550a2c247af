#pragma once

#include "Utils/Engine.h"
#include "engine/physics/collider.h"

namespace nightlatch {

/// Several colliders that are switched as one.
class CompositeCollider final : public Component
{
public:
    std::vector<Ref<Collider>> colliders; // without any, those of the object and below it

    bool isTrigger() const { return !colliders.empty() && colliders[0] && colliders[0]->isTrigger(); }
    void setTrigger(bool isTrigger);
    /// Where others aim at.
    Vec3 GetRaycastCenter() const;

    void SetAllHereAndChildren();
    void SetAllHere();

    void describe(Description& d);

protected:
    void onCreated() override;
    void onEnabled() override { Switch(true); }
    void onDisabled() override { Switch(false); }

private:
    void Switch(bool isOn);
};

} // namespace nightlatch
