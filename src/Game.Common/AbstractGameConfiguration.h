#pragma once

#include "Utils/Engine.h"
#include "engine/core/types.h"

namespace nightlatch {

/// Values by which designers tune one part of the game. Each class has one object, filled from
/// content/configurations/CLASS.json; what that file does not say, or all if there is none, keeps the value of the
/// class. Anything wrong in it ends the start of the program, with file and line. List each class in the table of
/// types; it can then be injected everywhere.
class AbstractGameConfiguration : public Owner
{
public:
    /// For code that nothing can be injected into.
    template <class T>
    static T& GetInstance()
    {
        return static_cast<T&>(GetInstance(classOf<T>()));
    }
    static AbstractGameConfiguration& GetInstance(const Class& type);
};

} // namespace nightlatch
