/*
 * Compiles the JSON files of the content into the database tables that the game ships with. Every
 * file is read first and its models are made empty, with ids and names; then their fields are
 * filled, then the finished models check themselves, and at last the tables are saved. Problems
 * are gathered with file and line instead of stopping at the first, and any of them keeps the
 * tables from being written. The compiler works on the tables of DB itself, so models find each
 * other there while they are filled.
 */
#include "Database/ContentCompiler.h"

#include "Database/DB.h"
#include "Database/StoredTypes.h"
#include "engine/core/content.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"

#include <algorithm>
#include <filesystem>

namespace nightlatch {

namespace {

constexpr std::string_view listsOf = "List of ";

class Compiler
{
public:
    std::vector<std::string> errors;

    Compiler()
    {
        // The tables are shared with the rest of the program, so they are emptied of what they may
        // hold before models are added.
        for (ModelDatabase* table : tables())
            table->InitializeEmpty();
    }

    // All models are made before the first one is filled, so that they can refer to each other.
    void makeModels(const std::string& file, const Value& root)
    {
        const auto* sections = root.as<Value::Map>();
        if (!sections)
            return fail(file, root, "expected { \"CLASS\": { \"MODEL\": { ... } } }");
        for (const auto& [section, models] : *sections) {
            const Class* const type = findClass(section);
            if (!type)
                fail(file, models, "no class of models is called \"" + section + '"');
            else if (!models.as<Value::Map>())
                fail(file, models, "expected the models of the class " + section + " with their names");
            else
                for (const auto& [key, fields] : *models.as<Value::Map>())
                    makeModel(file, *type, key, fields);
        }
    }

    void fillModels()
    {
        // The try is inside the loop: a bad field ends the reading of its own model, and the
        // others are still read and reported.
        for (const Source& source : sources)
            try {
                // This only notes errors and doesn't throw, so the reading below goes on and may
                // report more about the same model.
                checkFields(source);
                readFields(source.model.get(), source.fields, source.file, source.key, {}, the<ContentChecks>().value);
                // A template needs a model to start from, which can be told only after its fields
                // are read.
                const auto* const made = dynamic_cast<const ITemplate*>(source.model.get());
                if (made && !made->SourceModel().DefaultModel())
                    fail(source.file, source.fields, source.key + " has no baseModel");
            } catch (const std::invalid_argument& error) {
                errors.push_back(error.what());
            }
    }

    void checkModels()
    {
        for (const Source& source : sources)
            try {
                source.model->CheckContent();
            } catch (const std::invalid_argument& error) {
                fail(source.file, source.fields, source.key + ": " + error.what());
            }
    }

    void write(const std::string& target) const
    {
        for (const ModelDatabase* table : tables())
            table->SaveDirect(target);
    }

private:
    // What the first pass leaves for the later ones. `fields` keeps its line numbers for the
    // messages.
    struct Source
    {
        ModelPtr<Model> model;
        std::string file, key;
        Value fields;
    };

    static std::vector<Static*> tables() { return {&DB::Static(), &DB::Templates(), &DB::DataLists()}; }

    void fail(const std::string& file, const Value& at, const std::string& what)
    {
        errors.push_back(file + ':' + std::to_string(at.line) + ": " + what);
    }

    // A section is either the name of a class or "List of " with the name of the class its items
    // refer to. "List of Reward" is cut to "Reward" and matches the DataList whose element refers
    // to a type ending in "::Reward"; the colons keep a class such as DailyReward from matching.
    // Lists of plain values can't be named this way.
    static const Class* findClass(std::string_view section)
    {
        const bool isList = section.starts_with(listsOf);
        if (isList)
            section.remove_prefix(listsOf.size());
        for (const Class* type : the<StoredTypes>().models())
            if (!isList && type->name == section)
                return type;
            else if (isList && type->name.starts_with("DataList<")) {
                const Type& element = *type->field("list")->type->element;
                if (element.kind == Kind::Reference && element.target()->text.ends_with("::" + std::string(section)))
                    return type;
            }
        return nullptr;
    }

    void makeModel(const std::string& file, const Class& type, const std::string& key, const Value& fields)
    {
        Static& table = type.name.starts_with("DataList<") ? DB::DataLists()
                        : type.view(idOf<ITemplate>())     ? DB::Templates()
                                                           : DB::Static();
        const ModelPtr<Model> model = Model::Create(type);
        // The id depends on the table and the key but not on the class. A Trap and an Openable
        // that are both called "gate" therefore clash, as both belong to Static.
        model->SetId(table.IdOfKey(key));
        model->name.set(key);
        // emplace() leaves an earlier entry as it was, so the message can name the place of the
        // first model. The second one gets neither into the table nor into `sources`.
        const auto [place, isNew] = places.emplace(model->Id(), file + ':' + std::to_string(fields.line));
        if (!isNew)
            return fail(file, fields, '"' + key + "\" is there already: " + place->second);
        table.AddModel(model);
        Value content = fields;
        // The short form [a, b] is turned into {"list": [a, b]}, so that lists are filled like any
        // other model.
        if (fields.as<Value::List>()) // a list needs no more than its items
            content = Value::Map{{"list", fields}};
        else if (fields.as<Value::Map>())
            content = withListsApart(file, type, key, *fields.as<Value::Map>());
        // A value built here doesn't have the line of the text it came from, which later messages
        // need.
        content.line = fields.line;
        sources.push_back({model, file, key, std::move(content)});
    }

    // A field may hold the items themselves in place of the key of a list: they become a list of its own.
    Value withListsApart(const std::string& file, const Class& type, const std::string& key, Value::Map fields)
    {
        for (auto& [name, value] : fields)
            if (const Class* const list = value.as<Value::List>() ? listOf(type.field(name)) : nullptr) {
                // All lists share one table, so the class is part of the key: "Noise
                // creak.sfxList" and "NoiseTemplate creak.sfxList" stay apart even if both models
                // are called "creak".
                const std::string listKey = type.name + ' ' + key + '.' + name;
                makeModel(file, *list, listKey, value);
                const auto line = value.line;
                // The items are replaced by the key of their new list, which is then read as an
                // ordinary reference. The assignment would lose the line, so it is put back
                // afterwards.
                value = listKey;
                value.line = line;
            }
        return fields;
    }

    /// The class of the lists that a field refers to, or none.
    static const Class* listOf(const Field* field)
    {
        // `field` is null for a name the class doesn't have; such a value is left as it is.
        if (field && field->type->kind == Kind::Reference)
            for (const Class* type : the<StoredTypes>().models())
                if (type->id == field->type->target() && type->name.starts_with("DataList<"))
                    return type;
        return nullptr;
    }

    void checkFields(const Source& source)
    {
        if (const auto* fields = source.fields.as<Value::Map>())
            for (const auto& [name, value] : *fields) {
                const Field* const field = source.model->GetClass().field(name);
                // Saved, runtime and computed fields are refused. A name that belongs to no field
                // is passed over here.
                if (field && !(field->kind & FieldKind::Authored))
                    fail(source.file, value, source.key + '.' + name + ": is written by the game itself");
            }
    }

    std::vector<Source> sources;
    std::map<std::string, std::string> places; // by id
};

} // namespace

std::vector<std::string> CompileContent(const std::string& source, const std::string& target)
{
    Compiler compiler;
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(source))
        if (entry.path().extension() == ".json")
            files.push_back(entry.path());
    // A directory is walked in no fixed order. Sorting gives the same models, messages and "first"
    // of two duplicates on each run.
    std::ranges::sort(files);
    for (const std::string& file : files)
        try {
            // A file that can't be read is noted, and the next one is still tried.
            compiler.makeModels(file, readJson(file));
        } catch (const std::exception& error) {
            compiler.errors.push_back(error.what());
        }
    compiler.fillModels();
    // After an error a model may be only partly filled, and its own check would then complain
    // about things that follow from the first mistake.
    if (compiler.errors.empty())
        compiler.checkModels();
    // With errors nothing is saved, so `target` keeps what it had; an empty result tells the
    // caller that the tables were written.
    if (compiler.errors.empty())
        compiler.write(target);
    return compiler.errors;
}

} // namespace nightlatch
