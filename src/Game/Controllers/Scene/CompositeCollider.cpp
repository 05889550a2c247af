/*
 * Passes trigger and enabled state on to a list of colliders, so that they act as one. The list is
 * either authored or gathered from the object when it is created. Writing reaches each collider
 * that still exists, while questions about the group are answered by the first one.
 */
#include "Game/Controllers/Scene/CompositeCollider.h"

namespace nightlatch {

void CompositeCollider::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(colliders));
    d.computed<&CompositeCollider::isTrigger, &CompositeCollider::GetRaycastCenter>();
    d.operation<&CompositeCollider::setTrigger, &CompositeCollider::SetAllHereAndChildren,
                &CompositeCollider::SetAllHere>();
}

void CompositeCollider::onCreated()
{
    // An authored list is left as it is; gathering is only for an empty one.
    if (colliders.empty())
        SetAllHereAndChildren();
}

void CompositeCollider::setTrigger(bool isTrigger)
{
    for (const Ref<Collider>& collider : colliders)
        if (collider)
            collider->setTrigger(isTrigger);
}

Vec3 CompositeCollider::GetRaycastCenter() const
{
    // Falls back to the object's own position when the list is empty or its first collider is
    // gone.
    return !colliders.empty() && colliders[0] ? colliders[0]->bounds().center() : object().position();
}

void CompositeCollider::SetAllHereAndChildren()
{
    // Only the references are dropped. Colliders that are not found again keep their last state
    // and no longer follow this component.
    colliders.clear();
    for (Collider* const collider : object().allBelow<Collider>())
        colliders.emplace_back(collider);
}

void CompositeCollider::SetAllHere()
{
    colliders.clear();
    for (const auto& component : object().components())
        if (auto* const collider = dynamic_cast<Collider*>(component.get()))
            colliders.emplace_back(collider);
}

void CompositeCollider::Switch(bool isOn)
{
    for (const Ref<Collider>& collider : colliders)
        if (collider)
            collider->setEnabled(isOn);
}

} // namespace nightlatch
