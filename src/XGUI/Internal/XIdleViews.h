#pragma once

#include "Utils/Engine.h"
#include "engine/core/task.h"
#include "engine/scene/object.h"

namespace nightlatch {

class XInternalDatabase;

/// Tooltips or nametags that are not in use. They are used again until the state ends.
template <class View>
class XIdleViews : public Owner
{
public:
    /// The last that was returned of the kind, or a new one.
    Task<Ref<View>> Get(const XInternalDatabase& kinds, std::string name);
    void Return(const std::string& name, View& view);

private:
    std::unordered_map<std::string, std::vector<Ref<View>>> _pools;
};

} // namespace nightlatch
