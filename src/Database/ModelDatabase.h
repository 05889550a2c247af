#pragma once

#include "Database/ModelProcessor.h"
#include "engine/core/task.h"

#include <span>
#include <unordered_map>

namespace nightlatch {

/// How loaded models join those of a table: Append drops one whose id is there already, Replace puts it in that one's
/// place. Models that the loaded data does not mention stay.
enum class FetchType : std::int32_t { Append, Replace };

/// A table of models. It owns them, finds them by id, and lists them by their exact class: asking for a base class
/// gives none of the derived ones. Lists are copies in the order in which the models came, so models may be added and
/// deleted while one is walked.
class ModelDatabase : public Owner
{
public:
    static constexpr const char* DbExtension = ".bin";

    ~ModelDatabase() override;

    /// Which fields its rows have.
    virtual FieldKind RowFields() const { return FieldKind::Authored; }
    /// Its file is called so too, and stands in the folder DbPath().
    virtual const char* DatabaseName() const = 0;
    virtual std::string DbPath() const = 0;

    // Looking up. These throw std::logic_error before the table is loaded.
    bool IsLoaded() const { return isLoaded; }
    template <class T>
    std::vector<ModelPtr<T>> GetModels() const
    {
        std::vector<ModelPtr<T>> result;
        const auto& models = modelsOf(idOf<T>());
        result.reserve(models.size());
        for (Model* model : models)
            result.emplace_back(static_cast<T*>(model));
        return result;
    }
    std::vector<ModelPtr<Model>> GetModels(const Class& type) const;
    std::vector<ModelPtr<Model>> GetModels() const;
    /// None when it is not there.
    ModelPtr<Model> GetModelByGuid(const std::string& id) const;
    /// None also when it is no T.
    template <class T>
    ModelPtr<T> GetModelByGuid(const std::string& id) const
    {
        return GetModelByGuid(id).as<T>();
    }
    bool IsModelRegistered(const Model& model) const;

    // Changing.
    /// Takes the place of a model with the same id.
    void AddModel(ModelPtr<Model> model);
    template <class T>
    ModelPtr<T> Insert(ModelPtr<T> model)
    {
        AddModel(model);
        return model;
    }
    /// Empties the table and marks it as loaded.
    void InitializeEmpty();

    // Loading and saving whole models. A failure is logged and gives false, and the table stays as it is.
    /// Reads the table's file in the place of all that it holds.
    Task<bool> LoadDirect();
    /// The same at once, for tools.
    bool LoadSync();
    /// Writes the table's file, but into a folder of one's choice.
    void SaveDirect(const std::string& folder) const;
    virtual bool LoadDirect(std::span<const std::uint8_t> rawData, FetchType type);
    bool LoadDirect(std::istream& stream, FetchType type);
    void LoadFromList(const std::vector<ModelPtr<Model>>& models);
    void ProcessDataDirect(const std::vector<ModelPtr<Model>>& models, FetchType type);
    /// All but the temporal ones.
    std::vector<ModelPtr<Model>> ToList() const;

    // The same as rows, by class: see Database/ModelProcessor.h.
    TableForm ToDict() const;
    /// Replace puts the rows of a class in the place of all its models. Rows of an unknown class are logged and left
    /// out, and then it answers false.
    bool ProcessData(const TableForm& table, FetchType type);
    /// Reads a file of rows, which stands beside the table's own, in the place of all that it holds.
    Task<bool> Load(std::string dbName);
    bool Load(std::span<const std::uint8_t> rawData, FetchType type);
    bool Load(std::istream& stream, FetchType type);
    /// The same, but throws std::runtime_error for what is no table.
    bool FetchFromStream(std::istream& stream, FetchType type);

protected:
    /// Nothing when there are none.
    const std::vector<Model*>& modelsOf(TypeId type) const;
    void remove(const Model& model);
    void clear();
    /// Drops the models that its references have found.
    static void letGo(const Model& model);

private:
    std::string ClassName() const;
    std::string PathIn(const std::string& folder) const;
    void requireLoaded() const;
    std::vector<Model*>& listOf(const Model& model);

    bool isLoaded = false;
    std::unordered_map<std::string, ModelPtr<Model>> ModelDictionary;
    /// By exact class, in the order in which the classes came.
    std::vector<std::pair<TypeId, std::vector<Model*>>> Models;
};

} // namespace nightlatch
