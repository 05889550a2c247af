/*
 * Provides model classes that use the different kinds of fields, and a fixture that starts a
 * runtime with empty tables. Tool, PowerTool and Sound are plain models, while ToolTemplate
 * describes how a Tool is made. The describe methods sort the fields into authored, saved and
 * runtime ones, and loading, saving and the content compiler go by that. A test derived from the
 * fixture finds its classes registered, and reads what was logged from a list.
 */
#pragma once

#include <filesystem>
#include <gmock/gmock.h>

#include "Database/AssetReferences.h"
#include "Database/Attributes.h"
#include "Database/DB.h"
#include "Database/LocalizedThing.h"
#include "Utils/Marks.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/core/values.h"

/// A few models as a game has them, and a running program around them.
namespace nightlatch {

enum class ToolKind : std::uint8_t { None, Crowbar, Lockpick };

class Sound;

class Tool : public Model
{
public:
    LocalizedThing displayName;
    SpriteRef icon;
    Property<ToolKind> kind;
    ModelReference<Sound> sound;
    std::vector<int> levels;
    Property<std::string> note = Property<std::string>::none();

    Property<int> price;
    Property<int> count = 1;
    PropertyList<Vec3i> places;
    std::map<ToolKind, Property<std::int64_t>> uses;

    Property<bool> isShown = true;
    PropertyList<int> cache = PropertyList<int>::none();

    void describe(Description& d)
    {
        Model::describe(d);
        // Authored fields are what designers may write. The content compiler refuses the saved and
        // runtime ones below, for instance "price" and "isShown".
        d.authored(NAMED(displayName, icon, kind, sound, levels, note));
        d.saved(NAMED(price));
        d.saved(NAMED(count)).mark(CustomName{"amount"});
        d.saved(NAMED(places, uses));
        d.runtime(NAMED(isShown, cache));
    }
};

class PowerTool : public Tool
{
public:
    Property<float> charge;
    void describe(Description& d)
    {
        // The base describes its fields first; without this call a PowerTool would lose those of
        // Tool.
        Tool::describe(d);
        d.saved(NAMED(charge));
    }
};

class Sound : public Model
{
public:
    float volume = 1;
    void describe(Description& d)
    {
        Model::describe(d);
        d.authored(NAMED(volume));
    }
};

class ToolTemplate : public Template<Tool>
{
public:
    Property<int> startPrice;
    ListTemplateReference<ToolTemplate> spares;
    void describe(Description& d)
    {
        Template::describe(d);
        // A new model gets this value in its price: a startPrice of 30 makes a Tool with price 30.
        d.authored(NAMED(startPrice)).mark(Transfer{"price"});
        d.authored(NAMED(spares));
    }
};

// The tables that content is compiled into. The dynamic one is missing because it holds the models
// of the running game.
inline std::vector<ModelDatabase*> authoredTables()
{
    return {&DB::Static(), &DB::Templates(), &DB::DataLists()};
}

class Database : public testing::Test
{
protected:
    Database()
    {
        types.add<Tool, PowerTool, Sound, ToolTemplate>();
        the<Log>().shown = LogLevel(3);
        // Keeps the texts in the order they were logged, so log.back() is the latest.
        the<Log>().written.connect(owner, [this](const LogEntry& entry) { log.push_back(entry.text); });
        for (ModelDatabase* table : authoredTables())
            table->InitializeEmpty();
        DB::Dynamic().InitializeEmpty();
    }

    ~Database() override { std::filesystem::remove_all(folder); }

    template <class T>
    ModelPtr<T> make(const char* name)
    {
        const ModelPtr<T> model = Model::Create<T>();
        model->name.set(name);
        return model;
    }

    const std::string folder = testing::TempDir() + "database_test." + std::to_string(getpid());
    // Stands before owner and types, so it is there when the<Types>() is asked for and outlives
    // the connections of owner.
    engine::Runtime runtime;
    Owner owner;
    std::vector<std::string> log;
    Types& types = the<Types>();
};

} // namespace nightlatch
