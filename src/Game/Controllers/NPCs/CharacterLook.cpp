/*
 * Repaints a figure by drawing one colour from each list that isn't empty and giving it to the
 * paints of that name in its parts.
 */
#include "Game/Controllers/NPCs/CharacterLook.h"

#include "engine/core/random.h"
#include "engine/core/runtime.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/object.h"

namespace nightlatch {

void CharacterLook::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(skin, hair, coat, trousers));
    d.operation<&CharacterLook::Randomize>();
}

void CharacterLook::Randomize()
{
    const auto parts = object().allBelow<MeshRenderer>(true);
    const auto paint = [&](const char* name, const std::vector<Color32>& colors) {
        if (colors.empty())
            return;
        // Drawn once per name, outside the loop, so that a coat made of several parts comes out in
        // one colour.
        const Color32 color = the<Random>().pick(colors);
        for (MeshRenderer* const part : parts)
            if (const auto found = part->paints.find(name); found != part->paints.end())
                found->second = color;
    };
    paint("skin", skin);
    paint("hair", hair);
    paint("coat", coat);
    paint("trousers", trousers);
    // Left until all four paints are set, so a part with several of them is refreshed once.
    for (MeshRenderer* const part : parts)
        part->refresh();
}

} // namespace nightlatch
