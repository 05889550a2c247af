#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"
#include "engine/scene/component.h"

#include <vector>

namespace nightlatch {

/// A coil made of parts in a row, its children, that can be pressed flat.
class AnimatedSpring final : public Component
{
public:
    float Level() const { return _level; }
    /// 0 is flat, 1 as long as it was authored; it can be stretched beyond that.
    void SetLevel(float level);

    /// Finds the parts anew, as they stand, and how each lies when the spring is flat. One named "Bone" is none.
    void BuildEntries();

    void describe(Description& d);

protected:
    void onCreated() override;

private:
    struct Entry
    {
        Ref<Object> bone, next;
        float height = 0; // along the spring
        Quat maxRotation, minRotation;
    };
    std::vector<Entry> entries;
    float _level = 1;
};

} // namespace nightlatch
