#pragma once

#include "Database/ModelDatabase.h"

namespace nightlatch {

/// What designers wrote: filled once when the program starts, then refreshed from downloaded bundles, and only read
/// after that. These models are shared by everybody.
class Static : public ModelDatabase
{
public:
    /// What the name of downloaded content holds that belongs here.
    static constexpr const char* RemotePrefix = "static_";
    const char* DatabaseName() const override { return "Static"; }
    std::string DbPath() const override;

    /// The id of the model that the content calls so, for ever the same.
    std::string IdOfKey(std::string_view key) const;

    /// The first one of exactly this class that is called so, whatever the case; none before the table is loaded.
    ModelPtr<Model> GetModelByName(const Class& type, std::string_view modelName) const;
    template <class T>
    ModelPtr<T> GetModelByName(std::string_view modelName) const
    {
        return static_cast<T*>(GetModelByName(classOf<T>(), modelName).get());
    }
};

/// Says how the player's models are made.
class Templates : public Static
{
public:
    static constexpr const char* RemotePrefix = "templates_";
    const char* DatabaseName() const override { return "Templates"; }

    template <class T>
    std::vector<ModelPtr<T>> Get() const
    {
        return GetModels<T>();
    }
};

/// Named lists, each a DataList<T>: GetByName<ModelReference<Reward>>("Daily rewards").
class DataLists : public Static
{
public:
    static constexpr const char* RemotePrefix = "datalists_";
    const char* DatabaseName() const override { return "DataLists"; }

    template <class T>
    ModelPtr<DataList<T>> GetByName(std::string_view listName) const
    {
        return GetModelByName<DataList<T>>(listName);
    }
    template <class T>
    std::vector<ModelPtr<DataList<T>>> GetLists() const
    {
        return GetModels<DataList<T>>();
    }
};

} // namespace nightlatch
