#pragma once

#include "Database/AuthoredTables.h"
#include "Database/Dynamic.h"

namespace nightlatch {

/// All models of the running program, in four tables:
///
///     for (const auto& city : DB::Static().GetModels<City>()) ...
///     const auto bag = DB::Dynamic().Unique(*bagKind);
class DB
{
public:
    static nightlatch::Static& Static();
    static nightlatch::Templates& Templates();
    static nightlatch::DataLists& DataLists();
    /// The player's.
    static nightlatch::Dynamic& Dynamic();
};

/// Making the player's models from any model: the authored one itself, or one that was made from it.
struct ModelExtensions
{
    /// The dynamic fields are copied too if `copyDynamic` says so and the source is the player's.
    template <class T>
    static ModelPtr<T> Instantiate(T& source, bool copyDynamic = false)
    {
        const ModelPtr<T> model = DB::Dynamic().Instantiate(*BaseOf(source));
        if (copyDynamic)
            CopyDynamicFields(source, *model);
        return model;
    }
    template <class T>
    static ModelPtr<T> Instantiate(T& source, const std::string& guid)
    {
        return DB::Dynamic().Instantiate(*BaseOf(source), guid);
    }
    template <class T>
    static ModelPtr<T> InstantiateTemporal(T& source, bool copyDynamic = false)
    {
        const ModelPtr<T> model = Instantiate(source, copyDynamic);
        model->isTemporal = true;
        return model;
    }
    /// The source itself if it is the player's, else the only one made from it.
    template <class T>
    static ModelPtr<T> Runtime(T& source)
    {
        return source.IsRuntime() ? ModelPtr<T>(&source) : DB::Dynamic().Unique(source);
    }
    /// Nothing happens when the source is not the player's.
    static void CopyDynamicFields(const Model& source, Model& output)
    {
        if (source.IsRuntime())
            Dynamic::CopyDynamic(source, output);
    }

private:
    /// Throws std::bad_cast when the base model is no T.
    template <class T>
    static ModelPtr<T> BaseOf(T& source)
    {
        if (!source.IsRuntime())
            return &source;
        return &dynamic_cast<T&>(*source.Model::baseModel);
    }
};

} // namespace nightlatch
