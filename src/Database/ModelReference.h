#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/event.h"
#include "engine/core/property_list.h"
#include "engine/core/type.h"

#include <memory>
#include <string>

namespace nightlatch {

class ITemplate;
template <class T>
class DataList;

/// Where a reference looks for its target.
enum class ReferenceTable : std::uint8_t { Any, Templates, DataLists };

/// What all references to models offer, whatever they point at. A reference keeps the id of its target and finds it in
/// the tables when it is first asked; from then on it holds the model itself, also when that leaves its table.
///
/// It is a handle: copies share id and model, clone() makes an independent one, and one can be none.
class IModelReference
{
public:
    /// Empty for a reference to nothing.
    const std::string& Id() const;
    /// A model that was already found stays.
    void SetId(std::string id);
    /// The model it points at. A missing or wrong one is logged and gives none.
    ModelPtr<Model> DefaultModel() const;
    /// Throws std::invalid_argument for a model of a wrong class.
    void SetDefaultModel(const ModelPtr<Model>& model);

    /// Whether the other was made from the same model as this one's target, or is that model. False when one of them
    /// points at nothing.
    bool IsInstanceOf(const Model& other) const;
    bool IsInstanceOf(const IModelReference& other) const;

    bool IsTemplateReference() const { return aim->table == ReferenceTable::Templates; }

    // For tables and stored forms.
    bool isNone() const { return !state; }
    std::shared_ptr<void> shared() const { return state; }
    void join(std::shared_ptr<void> shared) { state = std::static_pointer_cast<State>(std::move(shared)); }
    /// Forgets the model, but not its id.
    void letGo() const;
    /// Points at the model with this key in the content; "#" and an id stand for that id. Once the tables are loaded, a
    /// key that they lack or a model of a wrong class throws std::invalid_argument.
    void setKey(std::string_view key);

protected:
    struct Aim
    {
        TypeId (*type)();
        ReferenceTable table;
    };
    struct State
    {
        std::string id;
        ModelPtr<Model> model, told;
        Event<const ModelPtr<Model>&> changed;
    };

    IModelReference(const Aim& aim, std::shared_ptr<State> state) : aim(&aim), state(std::move(state)) {}
    void set(const ModelPtr<Model>& model);
    void tell(const ModelPtr<Model>& model) const;
    void observeModel(const Owner& owner, std::function<void(const ModelPtr<Model>&)> callback) const;
    std::shared_ptr<State> copyOfState() const;

    const Aim* aim;
    std::shared_ptr<State> state;

private:
    ModelPtr<Model> find() const;
};

bool operator==(const IModelReference& a, const IModelReference& b);
bool operator==(const IModelReference& a, const Model& b);

/// What the kinds of references have in common.
template <class Self, class T, ReferenceTable table>
class ReferenceTo : public IModelReference
{
public:
    using Target = T;

    ReferenceTo() : IModelReference(aimed, std::make_shared<State>()) {}
    ReferenceTo(std::nullptr_t) : IModelReference(aimed, nullptr) {}
    explicit ReferenceTo(std::string guid) : ReferenceTo() { state->id = std::move(guid); }
    explicit ReferenceTo(const ModelPtr<T>& model) : ReferenceTo() { set(model); }
    explicit ReferenceTo(T& model) : ReferenceTo(ModelPtr<T>(&model)) {}
    static Self none() { return nullptr; }
    Self clone() const
    {
        Self copy = nullptr;
        copy.state = copyOfState();
        return copy;
    }

    ModelPtr<T> Model() const { return ModelPtr<T>::trust(DefaultModel()); }
    /// None makes it point at nothing.
    void SetModel(const ModelPtr<T>& model) { set(model); }

    /// As a pointer to the model. Throws std::logic_error when there is none.
    T* operator->() const { return Model().operator->(); }
    T& operator*() const { return *Model(); }
    explicit operator bool() const { return DefaultModel() != nullptr; }

    /// Calls back now, with the present model, and whenever it is set to a different one, or finds it only later.
    void observe(const Owner& owner, std::function<void(const ModelPtr<T>&)> callback) const
    {
        observeModel(owner, [callback = std::move(callback)](const ModelPtr<nightlatch::Model>& model) {
            callback(static_cast<T*>(model.get()));
        });
    }

private:
    static constexpr Aim aimed{&idOf<T>, table};
};

/// Points at a T of the player's table, else of the static one, else of the templates.
template <class T>
class ModelReference : public ReferenceTo<ModelReference<T>, T, ReferenceTable::Any>
{
public:
    using ReferenceTo<ModelReference<T>, T, ReferenceTable::Any>::ReferenceTo;
};

/// Points at a template.
template <class T>
class TemplateReference : public ReferenceTo<TemplateReference<T>, T, ReferenceTable::Templates>
{
public:
    using ReferenceTo<TemplateReference<T>, T, ReferenceTable::Templates>::ReferenceTo;
    ITemplate* Template() const { return this->Model().get(); }
};

/// Points at an authored list of T.
template <class T>
class ListReference : public ReferenceTo<ListReference<T>, DataList<T>, ReferenceTable::DataLists>
{
public:
    using ReferenceTo<ListReference<T>, DataList<T>, ReferenceTable::DataLists>::ReferenceTo;
    ListReference() { classOf<DataList<T>>(); } // data lists stand in no module's list of types

    /// None when it points at nothing. It lasts as long as this reference does not change.
    const std::vector<T>* List() const
    {
        const auto list = this->Model();
        return list ? &list->list : nullptr;
    }
    /// The list's AsReactiveCollection(), or none.
    PropertyList<T> ReactiveList() const
    {
        const auto list = this->Model();
        return list ? list->AsReactiveCollection() : PropertyList<T>::none();
    }

protected:
    /// The models of the list in its order, with none in the place of one that is not found.
    template <class M>
    std::vector<ModelPtr<M>> models() const
    {
        std::vector<ModelPtr<M>> models;
        for (const T& reference : (*this)->list)
            models.push_back(reference.Model());
        return models;
    }
};

template <class T>
class ListModelReference : public ListReference<ModelReference<T>>
{
public:
    using ListReference<ModelReference<T>>::ListReference;
    ListModelReference(ListReference<ModelReference<T>> other) : ListReference<ModelReference<T>>(std::move(other)) {}
    /// In the order of the list, with none for a model that is not found. Throws std::logic_error when there is no
    /// list.
    std::vector<ModelPtr<T>> ModelsList() const { return this->template models<T>(); }
};

template <class T>
class ListTemplateReference : public ListReference<TemplateReference<T>>
{
public:
    using ListReference<TemplateReference<T>>::ListReference;
    ListTemplateReference(ListReference<TemplateReference<T>> other)
        : ListReference<TemplateReference<T>>(std::move(other))
    {
    }
    std::vector<ModelPtr<T>> ModelsList() const { return this->template models<T>(); } // as above
};

// In content a reference is written as the key of its model.
inline void readShort(IModelReference& reference, std::string_view key)
{
    reference.setKey(key);
}
inline std::string shortOf(const IModelReference& reference)
{
    return '#' + reference.Id();
}
// Graphs see the model itself, and of a list what stands in it.
void showTarget(const IModelReference& reference, Value& value);
bool setTarget(IModelReference& reference, const Value& value);
void showList(const Type& type, const void* list, Value& value);
template <class T>
void showTarget(const ListReference<T>& reference, Value& value)
{
    if (const std::vector<T>* const list = reference.List())
        showList(typeOf<std::vector<T>>, list, value);
}

} // namespace nightlatch
