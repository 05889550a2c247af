#pragma once

#include "Database/ModelDatabase.h"

namespace nightlatch {

/// What belongs to the player: all models of the save, and temporal ones, which live only while the program runs. The
/// only table that the game changes.
class Dynamic : public ModelDatabase
{
public:
    const char* DatabaseName() const override { return "Runtime"; }
    std::string DbPath() const override;
    FieldKind RowFields() const override { return FieldKind::Saved; }

    // Making models from others. The new one is of the same class, points at its base model and shares its authored
    // fields; the rest has the values that the constructor gives. All of them enter the table.
    template <class T>
    ModelPtr<T> Instantiate(T& baseModel)
    {
        return static_cast<T*>(InstantiateModel(baseModel).get());
    }
    /// With an id that is given.
    template <class T>
    ModelPtr<T> Instantiate(T& baseModel, const std::string& guid)
    {
        return static_cast<T*>(InstantiateModel(baseModel, guid).get());
    }
    template <class T>
    ModelPtr<T> InstantiateTemporal(T& baseModel)
    {
        const ModelPtr<T> model = Instantiate(baseModel);
        model->isTemporal = true;
        return model;
    }
    /// The only one of its base model, made when it is first asked for.
    template <class T>
    ModelPtr<T> Unique(T& baseModel)
    {
        if (const ModelPtr<T> model = GetUniqueModelFromBaseModel(baseModel))
            return model;
        const ModelPtr<T> model = Instantiate(baseModel);
        model->isUnique = true;
        return model;
    }
    /// The same, but none when there is none yet.
    template <class T>
    ModelPtr<T> GetUniqueModelFromBaseModel(const T& baseModel) const
    {
        return static_cast<T*>(FindUnique(baseModel).get());
    }
    ModelPtr<Model> InstantiateModel(Model& baseModel, const std::string& guid = "");
    /// One that enters no table: it lives as long as somebody holds it.
    template <class T>
    ModelPtr<T> Detached(T& baseModel)
    {
        return static_cast<T*>(MakeDetached(baseModel).get());
    }

    // Copying fields of one kind. The models must be of one class, or the target's derived from the source's.
    /// They share these afterwards.
    static void CopyStatic(const Model& source, Model& target);
    /// Each gets its own.
    static void CopyDynamic(const Model& source, Model& target);
    /// The authored model from which it was made, through all that stands between them; or none.
    static ModelPtr<Model> SourceOf(const Model& model);
    /// Back to what the constructor gives. What is temporal stays so.
    static void InitializeRuntime(Model& target);

    // Marks. Both log an error and return none if nothing changes.
    /// From now on it is saved.
    template <class T>
    ModelPtr<T> SaveTemporal(T& temporalModel)
    {
        return SetTemporal(temporalModel, false) ? &temporalModel : nullptr;
    }
    /// From now on it is not saved.
    template <class T>
    ModelPtr<T> MakeTemporal(T& model)
    {
        return SetTemporal(model, true) ? &model : nullptr;
    }

    /// Takes it out of the table. Whoever holds it or a reference that has found it may go on using it.
    void Delete(const Model& model);
    template <class T>
    void ClearTable()
    {
        for (const auto& model : GetModels<T>())
            Delete(*model);
    }

    void ClearAllTables() { clear(); }

    ~Dynamic() override;

    /// Afterwards all models have their authored fields from their base models again, and fresh runtime fields.
    bool LoadDirect(std::span<const std::uint8_t> rawData, FetchType type) override;
    using ModelDatabase::LoadDirect;

private:
    static ModelPtr<Model> FindAnotherSource(Model& model);
    bool SetTemporal(Model& model, bool isTemporal) const;
    ModelPtr<Model> FindUnique(const Model& baseModel) const;
    ModelPtr<Model> MakeDetached(Model& baseModel);
    void RememberDetached(Model& model);
    std::vector<Ref<Model>> detached;
};

} // namespace nightlatch
