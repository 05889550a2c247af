#pragma once

#include "Utils/Engine.h"
#include "engine/core/runtime.h"
#include "engine/core/type.h"

#include <stdexcept>

namespace nightlatch {

/// The one T that runs, for code that nothing can be injected into; none before it came alive and after it ended.
template <class T>
class Current
{
public:
    static T* Get() { return the<Current>().object.get(); }
    /// Throws if there is one already.
    static void Set(T& object)
    {
        Ref<T>& present = the<Current>().object;
        if (present && present != &object)
            throw std::logic_error("There is no need for MULTIPLE " + std::string(idOf<T>()->text) +
                                   ". Check it out before writing any more code...");
        present = &object;
    }

private:
    Ref<T> object;
};

} // namespace nightlatch
