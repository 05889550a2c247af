#pragma once

#include "Database/ModelReference.h"
#include "Utils/ShortGuid.h"
#include "engine/core/describe.h"
#include "engine/core/property.h"
#include "engine/core/types.h"

/// A model is one thing that outlasts a frame: an item kind as its designer wrote it, the crowbar in the player's bag,
/// a house, a mission, a running timer. Models stand in four tables (Database/DB.h): authored ones in DB::Static(),
/// DB::Templates() and DB::DataLists(), the player's in DB::Dynamic(), which is what a save holds.
///
/// How to write a model class
/// --------------------------
///
///     class Item : public Model
///     {
///     public:
///         LocalizedThing displayName;
///         Property<ItemType> type;
///         TemplateReference<NoiseTemplate> breakNoise; // NoiseTemplate may be a mere declaration
///         Property<int> count = 1;
///         Property<bool> isTrash;
///
///         void describe(Description& d)
///         {
///             Model::describe(d);
///             d.authored(NAMED(displayName, type, breakNoise));
///             d.saved(NAMED(count));
///             d.runtime(NAMED(isTrash));
///         }
///     };
///
/// Name each field once, under the kind that says what becomes of it:
///
///   authored  Written by a designer. A model made from another one shares these fields with it, also after each load.
///             They are not saved, so a corrected price reaches old saves too.
///   saved     Belongs to the single model and lasts with the player's progress.
///   runtime   Made anew: after a load it has the value that the constructor gives.
///
/// Saving, loading, copying, the content files and the compiled tables all follow from that. The names of classes and
/// of authored and saved fields are part of the save format: once players have saves, renaming one needs a migration.
///
/// - The constructor takes no arguments and only sets defaults. An abstract class has a describe() too, but is not
///   listed.
/// - List each concrete class in its module's RegisterTypes(): types.add<Item, House>(). Data lists come by themselves
///   where a field refers to one. One that is only looked up by name is listed as DataList<ModelReference<Item>>.
/// - What changes and is watched is a Property or a PropertyList; the rest are plain values, std::vector and std::map.
/// - Models point at each other by ModelReference, TemplateReference, ListModelReference or ListTemplateReference,
///   never by pointer. Texts are LocalizedThing, pictures SpriteRef or RemoteSpriteRef, sounds AudioClipRef, scenes
///   and object templates AssetReference (Database/LocalizedThing.h, Database/AssetReferences.h).
/// - A Property, PropertyList or reference may start without any object: limit = Property<int>::none(). Content or
///   another model fills it; ask `if (limit)` before using it.
/// - Properties and references are handles: `a.count = b.count` makes both models share one count. Write
///   a.count.set(b.count.get()).
/// - A template, which says how to make models of some kind, derives from Template<Item>. Fields that its models take
///   over are marked: d.authored(NAMED(startLevel)).mark(Transfer{"level"}). See Database/TemplateModelFactory.h.
///
/// How designers write models: content/database/README.md.
namespace nightlatch {

class ITemplate;

class Model : public Owner
{
public:
    static constexpr const char *IdKey = "id", *NameKey = "name";

    Model() = default;
    Model(const Model&) = delete;

    /// A new model of its own. It stands in no table yet.
    template <class T>
    static ModelPtr<T> Create()
    {
        classOf<T>(); // data lists stand in no module's list
        return new T();
    }

    /// The same for a class that is only known at run time.
    static ModelPtr<Model> Create(const Class& type);

    /// What it is called, by designers and for whoever looks it up by name.
    Property<std::string> name;
    /// It lives in the player's table but is left out of saves.
    bool isTemporal = false;
    /// It is the only one of its base model: see DB::Dynamic().Unique().
    bool isUnique = false;
    /// What it was made from; none for an authored model.
    ModelReference<Model> baseModel = nullptr;

    void describe(Description& d);

    /// 22 characters, drawn when they are first asked for.
    const std::string& Id() const;
    /// Throws std::invalid_argument for an id that is none.
    ShortGuid Guid() const { return ShortGuid(Id()); }
    /// Of a model that stands in no table yet. A text that is no id is kept as it is.
    void SetId(std::string id) { this->id = std::move(id); }
    void NewGuid() { id = ShortGuid::NewGuid().Value(); }

    /// Whether it was made from another model.
    bool IsRuntime() const { return !baseModel.isNone() && baseModel; }
    /// The template it was made from, or none.
    ITemplate* SourceTemplate() const;
    /// Whether both were made from the same model; one that was made from none stands for itself.
    bool IsSameBaseModel(const Model& other) const;
    bool IsSameBaseModel(const IModelReference& other) const;

    /// Of its exact class.
    const Class& GetClass() const;

    /// Throws std::invalid_argument for an authored one that makes no sense, such as an event that ends before it
    /// begins. The build asks all of them, once each knows the others.
    virtual void CheckContent() const {}

protected:
    /// For templates, which have a base model of their own.
    void describeCommon(Description& d);

private:
    friend void detail::hold(const Model* model);
    friend void detail::release(const Model* model);
    mutable std::uint32_t holders = 0;
    mutable const Class* type = nullptr;
    mutable std::string id;
};

/// Models with the same id are equal, whatever their classes.
inline bool operator==(const Model& a, const Model& b)
{
    return &a == &b || a.Id() == b.Id();
}

/// A model that says how other models are made.
class ITemplate
{
public:
    virtual ~ITemplate() = default;
    /// The authored model that models are made from.
    virtual const IModelReference& SourceModel() const = 0;
};

template <class T>
class Template : public Model, public ITemplate
{
public:
    /// Not the inherited one, which stays none.
    ModelReference<T> baseModel;

    void describe(Description& d)
    {
        describeCommon(d);
        d.authored(NAMED(baseModel));
    }
    const IModelReference& SourceModel() const override { return baseModel; }
};

/// An authored list of T, mostly references. Found by its name or through a ListReference.
template <class T>
class DataList final : public Model
{
public:
    std::vector<T> list;

    void describe(Description& d)
    {
        describeCommon(d);
        d.authored(NAMED(list));
    }

    /// A copy of the list as it is at the first call. Later changes of either do not reach the other.
    const PropertyList<T>& AsReactiveCollection()
    {
        if (!_reactiveCache)
            _reactiveCache = PropertyList<T>(list);
        return _reactiveCache;
    }

private:
    PropertyList<T> _reactiveCache = PropertyList<T>::none();
};

} // namespace nightlatch
