/*
 * Loads shipped content with the real engine and game types and checks that what it refers to
 * exists. The fixture's constructor reads the database and installs the checks that loading then
 * runs on values and components. Problems are gathered as texts in a set and compared with an
 * empty one at the end, so a single run shows them together. What objects refer to is remembered
 * on the way, and missions and objectives are held against it afterwards.
 */
#include <gmock/gmock.h>

#include "BehaviourTree/BehaviourTree.h"
#include "Binder/Binder.h"
#include "Binder/BinderChecks.h"
#include "Configurations/StringNameDatabase.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/GameOverride.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Data/World/Openable.h"
#include "Data/World/Trap.h"
#include "Database/ContentChecks.h"
#include "Database/DB.h"
#include "Database/Found.h"
#include "Game/Interfaces/World/IHouseController.h"
#include "Game/Map/NPCPath.h"
#include "Game/Start/GameTypes.h"
#include "XGUI/Internal/XInternalDatabases.h"
#include "engine/animation/animation.h"
#include "engine/audio/audio.h"
#include "engine/core/content.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/graph/graph.h"
#include "engine/input/actions.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/scenery.h"
#include "engine/scene/object_template.h"
#include "engine/scene/scenes.h"
#include "engine/stage/stage.h"
#include "engine/ui/styles.h"
#include "engine/ui/text.h"

#include <filesystem>
#include <regex>
#include <set>

using namespace nightlatch;

namespace {

/// Builds all scenes and templates, and gathers what is wrong with them.
struct Objects : testing::Test
{
    Objects()
    {
        registerEngineTypes(the<Types>());
        RegisterGameTypes(the<Types>());
        const Task<bool> loaded = DB::Initialize();
        // No frame loop runs in a test, so the work has to be pushed on by hand until the task is
        // done.
        while (!loaded.isDone())
            the<Workers>().finish();
        EXPECT_TRUE(loaded.get());
        DB::Dynamic().InitializeEmpty();
        const auto checkValue = [this](const Type& type, const void* value) {
            CheckReferences(type, value);
            CheckWindowNames(type, value);
            // The value comes without a type, so the cast is right only after this comparison of
            // addresses.
            if (&type == &typeOf<StringName>)
                StringNameDatabase::Check(*static_cast<const StringName*>(value));
            // Comes last: a value whose check has thrown does not count as placed.
            remember(type, value);
        };
        the<ContentChecks>() = {checkValue, check};
    }

    // The try spans the whole body, so a broken file ends only its own build. The pattern is
    // greedy and drops all before the last place: "/ui/a.json:3: /ui/b.json:7: bad" becomes
    // "/ui/b.json:7: bad". A template used by many files is thus reported once, as the set keeps
    // equal texts only once.
    void build(const std::string& path, const Value& content)
    try {
        // A list is a scene, and a map with one of the three keys below is a template. Other JSON
        // in these folders is passed over.
        if (const auto* const scene = content.as<Value::List>()) {
            Value::List asleep; // so that nobody in it misses the rest of the game
            for (const Value& object : *scene) {
                Value::Map entries = object.map();
                // An entry that is already there is removed first, so that "active" occurs once
                // and is false.
                std::erase_if(entries, [](const auto& entry) { return entry.first == "active"; });
                entries.emplace_back("active", false);
                asleep.emplace_back(std::move(entries));
            }
            the<Scenes>().loadNow(path, asleep);
        } else if (content.find("components") || content.find("children") || content.find("template"))
            ObjectTemplate::load(path);
    } catch (const std::exception& error) {
        // A wrong template is wrong wherever it is used: the last place is its own.
        wrong.insert(std::regex_replace(error.what(), std::regex(".*: (/[^ ]*\\.json:\\d+: )"), "$1"));
    }

    template <class Kind>
    void readAll(const char* folder)
    {
        const std::filesystem::path content = the<Folders>().shipped;
        // All loads are started before the first is waited for, so they can run side by side.
        std::vector<Task<Asset<Kind>>> loads;
        for (const auto& file : std::filesystem::recursive_directory_iterator(content / folder))
            if (file.path().extension() == ".json")
                loads.push_back(loadAsset<Kind>(file.path().lexically_relative(content).replace_extension()));
        // Without this a folder that has no JSON would pass as faultless.
        EXPECT_FALSE(loads.empty()) << folder;
        for (const Task<Asset<Kind>>& load : loads)
            try {
                while (!load.isDone())
                    the<Workers>().finish();
                // Called for its exception only: a load that failed throws here, and the others
                // are still looked at.
                load.get();
            } catch (const std::exception& error) {
                wrong.insert(error.what());
            }
    }

    /// What would only show once somebody sees it.
    static void check(const Owner& component)
    {
        const auto* const binder = dynamic_cast<const Binder*>(&component);
        // A disabled binder is not held to its source.
        if (binder && binder->isEnabled())
            CheckSource(*binder);
        else if (const auto* const house = dynamic_cast<const IHouseController*>(&component))
            checkWays(*house);
        else if (const auto* const text = dynamic_cast<const Text*>(&component)) {
            if (!the<Styles>().texts.contains(text->style))
                throw std::invalid_argument("there is no text style " + text->style);
        } else if (const auto* const thing = dynamic_cast<const MeshRenderer*>(&component))
            for (const Part& part : thing->parts) {
                // The results are dropped; these calls matter only because they throw if the
                // catalogue lacks the shape or material.
                thing->shapeOf(part, the<Scenery>().tableau.catalogue);
                thing->materialOf(part, the<Scenery>().tableau.catalogue);
            }
    }

    /// Whoever lives there finds those that he walks at home.
    static void checkWays(const IHouseController& controller)
    {
        const ModelPtr<House> house = controller.House();
        // A controller without a house gets an empty list, so the loop has no turn.
        for (const ModelPtr<NPC>& tenant : house ? Found(house->tenants) : std::vector<ModelPtr<NPC>>()) {
            // The ids are separated by commas: "a,b" looks for "a" and then "b", and an empty text
            // for nothing. Spaces are not trimmed, so they would count as part of an id.
            std::istringstream ids(tenant->housePaths.get());
            for (std::string id; std::getline(ids, id, ',');)
                if (std::ranges::none_of(controller.object().allBelow<NPCPath>(),
                                         [&](const NPCPath* path) { return path->Id() == id; }))
                    throw std::invalid_argument("no NPCPath is called " + id + ", where " + tenant->name.get() +
                                                " walks");
        }
    }

    void remember(const Type& type, const void* value)
    {
        // Only references that can be written as text are kept, since checkPlaces() compares
        // texts.
        if (type.kind == Kind::Reference && type.toText)
            placed.insert(type.toText(value));
    }

    /// What a job is about has to stand somewhere.
    template <class Places>
    void checkPlaces(const Model& job, const Places& places)
    {
        // The key has to look like the text of a reference: a place with the id 12 is looked up as
        // "#12". Call this only after everything has been built, or places that are still to come
        // are reported as missing.
        for (const auto& place : Found(places))
            if (!placed.contains('#' + place->Id()))
                wrong.insert(job.name.get() + ": " + place->name.get() + " is in no house");
    }

    // Members are built before the constructor's body, which needs the services of the runtime
    // from its first line on.
    engine::Runtime runtime;
    std::set<std::string> wrong, placed; // models that objects name, or that are put there by others
};

} // namespace

TEST_F(Objects, NameOnlyWhatIsThere)
{
    namespace fs = std::filesystem;
    const fs::path content = the<Folders>().shipped;
    // Building comes first because it fills the set of placed things that the checks further down
    // read.
    for (const char* const folder : {"characters", "minigames", "places", "props", "things", "ui", "scenes"})
        for (const auto& file : fs::recursive_directory_iterator(content / folder))
            if (file.path().extension() == ".json" &&
                file.path().stem() != "demo_controls") // has the viewer's own card
                build(file.path().lexically_relative(content).replace_extension(), readJson(file.path()));
    // Overrides can put things into the world too, so their references are added before places are
    // checked.
    for (const ModelPtr<GameOverrideTemplate>& change : DB::Templates().Get<GameOverrideTemplate>())
        visitValues(change.get(), FieldKind::Authored,
                    [this](const Type& type, const void* value) { remember(type, value); });
    for (const ModelPtr<MissionObjective>& objective : DB::Static().GetModels<MissionObjective>()) {
        checkPlaces(*objective, objective->spawnpoints);
        checkPlaces(*objective, objective->openables);
    }
    for (const ModelPtr<MissionNew>& mission : DB::Static().GetModels<MissionNew>())
        checkPlaces(*mission, mission->spawnTraps);
    EXPECT_THAT(wrong, testing::IsEmpty());
}

TEST_F(Objects, ActAndSoundAsFilesSayThatCanBeRead)
{
    readAll<Graph>("graphs");
    readAll<Graph>("macros");
    readAll<Tolvex::BehaviourTree>("behaviours");
    readAll<Animation>("animations");
    readAll<AudioClip>("sounds");
    EXPECT_THAT(wrong, testing::IsEmpty());
    // The actions are one file with a loader of their own, so they are read here and not by
    // readAll().
    EXPECT_NO_THROW(the<Actions>().load(*loadAssetNow<Value>("input/actions"), "input/actions"));
}

TEST(Houses, ShowNothingThatLooksLikeLootAndIsNone)
{
    namespace fs = std::filesystem;
    const Runtime runtime;
    // A std::function, because a lambda held by auto could not call itself by name. It gathers the
    // templates of an object and of its children at every depth.
    const std::function<void(const Value&, std::set<std::string>&)> collect = [&](const Value& object, auto& looks) {
        if (const Value* const look = object.find("template"))
            looks.insert(look->text());
        if (const Value* const children = object.find("children"))
            for (const Value& child : children->list())
                collect(child, looks);
    };
    const auto looksIn = [&](const char* folder) {
        // A set is sorted, which set_intersection() below relies on. {a, b} and {b, c} would give
        // {b}, a look that is used both for an item and in an interior.
        std::set<std::string> looks;
        for (const auto& file : fs::directory_iterator(the<Folders>().shipped + "/" + folder))
            collect(readJson(file.path()), looks);
        return looks;
    };
    std::vector<std::string> both;
    std::ranges::set_intersection(looksIn("things/items"), looksIn("places/interiors"), std::back_inserter(both));
    EXPECT_THAT(both, testing::IsEmpty()) << "an ItemSpawnpoint makes them loot";
}
