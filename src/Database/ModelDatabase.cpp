#include "Database/ModelDatabase.h"

#include "Database/FileDatabaseProvider.h"
#include "Database/ObjectStream.h"
#include "Database/StoredTypes.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"

#include <algorithm>
#include <stdexcept>

namespace nightlatch {

namespace {

// References hold the models that they have found, and models may point at each other: whoever leaves a table for good
// lets go of what its fields found.
void letGo(const Type& type, const void* at)
{
    switch (type.kind) {
    case Kind::Reference:
        if (type.shared) // no mere pointer
            static_cast<const IModelReference*>(at)->letGo();
        break;
    case Kind::List:
    case Kind::Map:
    case Kind::Observable:
        if (type.element->kind >= Kind::Record)
            type.each(at, [&](const void*, const void* element) { letGo(*type.element, element); });
        break;
    default:
        break;
    }
}

const std::vector<Model*> noModels;

constexpr FieldKind allButRuntime = FieldKind::Authored | FieldKind::Saved;

} // namespace

void ModelDatabase::letGo(const Model& model)
{
    const Class& type = model.GetClass();
    const auto* start = static_cast<const char*>(dynamic_cast<const void*>(&model));
    for (const Field& field : type.fields)
        if (!field.compute)
            nightlatch::letGo(*field.type, start + field.offset);
}

ModelDatabase::~ModelDatabase()
{
    clear();
}

std::string ModelDatabase::ClassName() const
{
    const std::string& name = idOfClass(typeid(*this))->text;
    return name.substr(name.rfind(':') + 1);
}

void ModelDatabase::requireLoaded() const
{
    if (!isLoaded)
        throw std::logic_error("Make sure to load database BEFORE accessing it = Database." + ClassName());
}

const std::vector<Model*>& ModelDatabase::modelsOf(TypeId type) const
{
    requireLoaded();
    for (const auto& [each, models] : Models)
        if (each == type)
            return models;
    return noModels;
}

std::vector<Model*>& ModelDatabase::listOf(const Model& model)
{
    const TypeId type = model.GetClass().id;
    for (auto& [each, models] : Models)
        if (each == type)
            return models;
    return Models.emplace_back(type, std::vector<Model*>()).second;
}

std::vector<ModelPtr<Model>> ModelDatabase::GetModels(const Class& type) const
{
    const auto& models = modelsOf(type.id);
    return {models.begin(), models.end()};
}

std::vector<ModelPtr<Model>> ModelDatabase::GetModels() const
{
    requireLoaded();
    std::vector<ModelPtr<Model>> result;
    result.reserve(ModelDictionary.size());
    for (const auto& [type, models] : Models)
        result.insert(result.end(), models.begin(), models.end());
    return result;
}

ModelPtr<Model> ModelDatabase::GetModelByGuid(const std::string& id) const
{
    requireLoaded();
    const auto found = ModelDictionary.find(id);
    return found == ModelDictionary.end() ? nullptr : found->second;
}

bool ModelDatabase::IsModelRegistered(const Model& model) const
{
    return ModelDictionary.contains(model.Id());
}

void ModelDatabase::AddModel(ModelPtr<Model> model)
{
    if (!model)
        return;
    auto& list = listOf(*model);
    ModelPtr<Model>& place = ModelDictionary[model->Id()];
    if (place.get() == model.get())
        return;
    if (place) {
        auto& former = listOf(*place);
        const auto at = std::find(former.begin(), former.end(), place.get());
        if (&former == &list)
            *at = model.get();
        else {
            former.erase(at);
            list.push_back(model.get());
        }
        letGo(*place);
    } else
        list.push_back(model.get());
    place = std::move(model);
}

void ModelDatabase::remove(const Model& model)
{
    const auto found = ModelDictionary.find(model.Id());
    if (found == ModelDictionary.end())
        return;
    std::erase(listOf(*found->second), found->second.get());
    ModelDictionary.erase(found);
}

void ModelDatabase::clear()
{
    Models.clear();
    const auto models = std::exchange(ModelDictionary, {});
    for (const auto& [id, model] : models)
        letGo(*model);
}

void ModelDatabase::InitializeEmpty()
{
    clear();
    isLoaded = true;
}

std::string ModelDatabase::PathIn(const std::string& folder) const
{
    return folder + '/' + DatabaseName() + DbExtension;
}

Task<bool> ModelDatabase::LoadDirect()
{
    const std::string path = PathIn(DbPath());
    if (!fileExists(path)) {
        logError("Unable to find path: " + path);
        co_return false;
    }
    try {
        const Bytes bytes = co_await readFile(*this, path);
        LoadFromList(ReadModels(bytes, allButRuntime));
        co_return true;
    } catch (const std::runtime_error& error) {
        logError("Unable to load " + path + ": " + error.what());
        co_return false;
    }
}

bool ModelDatabase::LoadSync()
{
    const std::string path = PathIn(DbPath());
    try {
        LoadFromList(ReadModels(readFileNow(path), allButRuntime));
        return true;
    } catch (const std::runtime_error& error) {
        logError("Unable to load " + path + ": " + error.what());
        return false;
    }
}

void ModelDatabase::SaveDirect(const std::string& folder) const
{
    replaceFile(PathIn(folder), WriteModels(ToList(), allButRuntime));
}

bool ModelDatabase::LoadDirect(std::span<const std::uint8_t> rawData, FetchType type)
{
    try {
        ProcessDataDirect(ReadModels(rawData, allButRuntime), type);
        return true;
    } catch (const std::runtime_error& error) {
        logError(std::string("Unable to load models into ") + DatabaseName() + ": " + error.what());
        return false;
    }
}

bool ModelDatabase::LoadDirect(std::istream& stream, FetchType type)
{
    return LoadDirect(ReadAll(stream), type);
}

void ModelDatabase::LoadFromList(const std::vector<ModelPtr<Model>>& models)
{
    clear();
    ProcessDataDirect(models, FetchType::Append);
}

void ModelDatabase::ProcessDataDirect(const std::vector<ModelPtr<Model>>& models, FetchType type)
{
    for (const ModelPtr<Model>& model : models)
        if (type == FetchType::Replace || !IsModelRegistered(*model))
            AddModel(model);
    isLoaded = true;
}

std::vector<ModelPtr<Model>> ModelDatabase::ToList() const
{
    std::vector<ModelPtr<Model>> result;
    result.reserve(ModelDictionary.size());
    for (const auto& [type, models] : Models)
        for (Model* model : models)
            if (!model->isTemporal)
                result.emplace_back(model);
    return result;
}

TableForm ModelDatabase::ToDict() const
{
    const ModelProcessor processor(RowFields());
    TableForm table;
    for (const ModelPtr<Model>& model : ToList())
        table[model->GetClass().name].push_back(processor.ToDictionary(*model));
    return table;
}

bool ModelDatabase::ProcessData(const TableForm& table, FetchType type)
{
    const ModelProcessor processor(RowFields());
    const std::vector<const Class*> types = the<StoredTypes>().models();
    bool areKnown = true;
    for (const auto& [name, rows] : table) {
        const auto found = std::ranges::find(types, name, &Class::name);
        if (found == types.end()) {
            logError("There is no class " + name);
            areKnown = false;
            continue;
        }
        const Class* const rowType = *found;
        std::vector<ModelPtr<Model>> models;
        for (const ModelProcessor::Row& row : rows)
            if (const ModelPtr<Model> model = processor.Deserialize(row, *rowType))
                models.push_back(model);
        const bool wasLoaded = std::exchange(isLoaded, true);
        if (type == FetchType::Replace)
            for (const ModelPtr<Model>& model : GetModels(*rowType)) {
                remove(*model);
                letGo(*model);
            }
        ProcessDataDirect(models, type);
        isLoaded = wasLoaded; // rows are an addition: the table itself may still be to come
    }
    return areKnown;
}

Task<bool> ModelDatabase::Load(std::string dbName)
{
    FileDatabaseProvider provider;
    const Task<std::optional<TableForm>> load = provider.Load(DbPath() + '/' + dbName + DbExtension);
    const std::optional<TableForm> rows = co_await load;
    if (!rows) {
        logError("Unable to load database: " + ClassName());
        co_return false;
    }
    InitializeEmpty();
    co_return ProcessData(*rows, FetchType::Append);
}

bool ModelDatabase::Load(std::span<const std::uint8_t> rawData, FetchType type)
{
    try {
        return ProcessData(FileDatabaseProvider::Deserialize(rawData), type);
    } catch (const std::exception& error) {
        logError(std::string("Unable to load rows into ") + DatabaseName() + ": " + error.what());
        return false;
    }
}

bool ModelDatabase::Load(std::istream& stream, FetchType type)
{
    return Load(ReadAll(stream), type);
}

bool ModelDatabase::FetchFromStream(std::istream& stream, FetchType type)
{
    return ProcessData(FileDatabaseProvider::LoadFromStream(stream), type);
}

} // namespace nightlatch
