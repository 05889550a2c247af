#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"
#include "engine/scene/object.h"

namespace nightlatch {

/// Shows what designers place and players never see: where one stands on both sides of a door or window, how far and
/// wide people look, where the police go on patrol, where things vanish in a trunk, and whatever has a
/// WireSphereDrawer. G hides and shows it all.
class Marks : public Owner
{
public:
    Marks();

private:
    void Update();
    /// To be filled; none while the mark of that kind looks so already.
    Object* New(Object& of, const std::string& kind, const std::string& look = "");

    std::vector<Ref<Object>> _marks;
    bool _areShown = true;
};

} // namespace nightlatch
