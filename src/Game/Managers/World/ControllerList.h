#pragma once

#include "engine/core/owner.h"
#include "engine/core/property_list.h"

namespace nightlatch {

/// For a manager whose controllers come and go with the scene, each saying so itself.
template <class TManager, class TController>
class ControllerList : public TManager
{
public:
    void RegisterController(TController& controller) override
    {
        if (!_controllers.contains(&controller))
            _controllers.add(&controller);
    }
    void UnregisterController(TController& controller) override { _controllers.remove(&controller); }

protected:
    template <class Fits>
    std::vector<TController*> FindAll(Fits fits) const
    {
        std::vector<TController*> found;
        for (const Ref<TController>& controller : _controllers)
            if (controller && fits(*controller))
                found.push_back(controller.get());
        return found;
    }
    /// The first controller that fits, or none.
    template <class Fits>
    TController* Find(Fits fits) const
    {
        for (const Ref<TController>& controller : _controllers)
            if (controller && fits(*controller))
                return controller.get();
        return nullptr;
    }

    PropertyList<Ref<TController>> _controllers;
};

} // namespace nightlatch
