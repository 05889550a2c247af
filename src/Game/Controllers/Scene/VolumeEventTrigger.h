#pragma once

#include "Utils/Engine.h"
#include "engine/physics/collider.h"
#include "engine/scene/authored_event.h"

namespace nightlatch {

/// Tells designers' events who comes into a volume, stays and leaves. It needs a collider, and makes it a trigger.
class VolumeEventTrigger final : public Component
{
public:
    Ref<Collider> m_Collider; // without one, that of the object
    AuthoredEventOf<Collider*> TriggerEnter, TriggerStay, TriggerExit;

    void describe(Description& d)
    {
        Component::describe(d);
        d.authored(NAMED(m_Collider, TriggerEnter, TriggerStay, TriggerExit));
    }

protected:
    void onCreated() override;
    void onTriggerEntered(Collider& other) override { TriggerEnter.invoke(&other); }
    void onTriggerStayed(Collider& other) override { TriggerStay.invoke(&other); }
    void onTriggerLeft(Collider& other) override { TriggerExit.invoke(&other); }
};

} // namespace nightlatch
