#include "Architecture/States/IPrefabSpawner.h"

namespace nightlatch {

Task<Ref<Object>> IPrefabSpawner::Spawn(std::string prefab, Object* parent)
{
    // If the callbacks are dropped, the last of them takes the completion along, and that cancels the task.
    const auto spawned = std::make_shared<Completion<Ref<Object>>>();
    Spawn(
        dynamic_cast<const Owner&>(*this), std::move(prefab), [spawned](Object& object) { spawned->set(&object); },
        parent, [spawned] { spawned->cancel(); });
    return spawned->task();
}

} // namespace nightlatch
