#pragma once

#include "Utils/Engine.h"
#include "engine/scene/object.h"

namespace nightlatch {

/// Which of these components, of which some may be gone, is the nearest; none when there is none.
template <class List>
auto* Nearest(const List& things, Vec3 position)
{
    decltype(&**std::begin(things)) nearest = nullptr;
    float distance = 0;
    for (const auto& thing : things) {
        const float itsDistance = thing ? length(thing->object().position() - position) : 0;
        if (thing && (!nearest || itsDistance < distance))
            nearest = &*thing, distance = itsDistance;
    }
    return nearest;
}

} // namespace nightlatch
