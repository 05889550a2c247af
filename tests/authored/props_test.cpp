/*
 * Makes one instance of each prop template and lists those of which nothing could be seen. A
 * template that cannot be loaded ends the test with its exception.
 */
#include <gmock/gmock.h>

#include "Game/Start/GameTypes.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/object_template.h"
#include "engine/scene/scenes.h"
#include "engine/stage/stage.h"

#include <filesystem>

using namespace engine;

TEST(Props, CanBeMadeAndSeen)
{
    const Runtime runtime;
    registerEngineTypes(the<Types>());
    nightlatch::RegisterGameTypes(the<Types>());
    the<Scenes>().loadNow("empty", Value(Value::List()));

    std::vector<std::string> unseen;
    const std::filesystem::path content = the<Folders>().shipped;
    for (const auto& file : std::filesystem::recursive_directory_iterator(content / "props")) {
        if (file.path().extension() != ".json")
            continue;
        const std::string path = std::filesystem::relative(file.path(), content).replace_extension();
        const Object& prop = ObjectTemplate::load(path)->instantiate();
        // The longest side decides, so flat things count: a sheet of 2 by 0 by 2 is seen, a speck
        // of 0.005 each way is not.
        const auto isSeen = [](const MeshRenderer* part) {
            const Vec3 size = part->bounds().size();
            return std::max({size.x, size.y, size.z}) > 0.01f;
        };
        // One visible part is enough. A prop without any mesh is listed too, as none_of() is true
        // for an empty range.
        if (std::ranges::none_of(prop.allBelow<MeshRenderer>(), isSeen))
            unseen.push_back(path);
    }
    EXPECT_THAT(unseen, testing::IsEmpty());
}
