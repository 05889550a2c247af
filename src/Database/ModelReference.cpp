/*
 * Resolves references to models by id, remembers what was found and tells listeners when the
 * target changes. The state behind a reference is created on first use and holds the id, the model
 * once found, the model last told and the listeners. DefaultModel looks the id up when it is first
 * needed, so a reference can be read before its target is loaded. SetDefaultModel checks the type
 * and then sets id and model together, while setKey turns a written name into an id.
 */
#include "Database/ModelReference.h"

#include "Database/DB.h"
#include "engine/core/content.h"
#include "engine/core/log.h"

#include <stdexcept>

namespace nightlatch {

namespace {

// Id() returns a reference, so one without state needs a string that outlives the call.
const std::string noId;

// None is of no type, so callers need no separate test for a missing model.
bool isA(const ModelPtr<Model>& model, TypeId type)
{
    return model && model->GetClass().view(type);
}

// "nightlatch::Item" -> "Item"
std::string shortNameOf(TypeId type)
{
    // The loop also reaches names inside template arguments; 12 is the length of "nightlatch::".
    std::string name = type->text;
    for (auto at = name.find("nightlatch::"); at != name.npos; at = name.find("nightlatch::"))
        name.erase(at, 12);
    return name;
}

std::string_view classNameOf(const ModelPtr<Model>& model)
{
    return model ? std::string_view(model->GetClass().name) : "";
}

} // namespace

const std::string& IModelReference::Id() const
{
    return state ? state->id : noId;
}

void showTarget(const IModelReference& reference, Value& value)
{
    // Showing a reference is enough to start its lookup.
    showTarget(reference.DefaultModel(), value);
}

void showList(const Type& type, const void* list, Value& value)
{
    value = liveValue(type, list);
}

bool setTarget(IModelReference& reference, const Value& value)
{
    ModelPtr<Model> model;
    if (!setTarget(model, value))
        return false;
    // Throws when the model is of the wrong class, whereas a value that is no model gives false
    // and changes nothing.
    reference.SetDefaultModel(model);
    return true;
}

void IModelReference::SetId(std::string id)
{
    if (!state)
        state = std::make_shared<State>();
    // Changes the id alone. DefaultModel answers with a model found earlier before it looks at the
    // id.
    state->id = std::move(id);
}

ModelPtr<Model> IModelReference::DefaultModel() const
{
    if (!state)
        return nullptr;
    if (state->model || state->id.empty())
        return state->model;
    // A miss leaves the model none, so the next call searches again and may find what has been
    // loaded since. The local copy keeps the result steady while listeners run.
    const ModelPtr<Model> model = state->model = find();
    if (model && !state->changed.isEmpty())
        tell(model);
    return model;
}

ModelPtr<Model> IModelReference::find() const
{
    // Needs a state; DefaultModel has made sure of it.
    const std::string& id = state->id;
    const TypeId type = aim->type();
    if (aim->table != ReferenceTable::Any) {
        const bool isList = aim->table == ReferenceTable::DataLists;
        // There is no IsLoaded test on this path, so the table must be loaded by now.
        const auto model = isList ? DB::DataLists().GetModelByGuid(id) : DB::Templates().GetModelByGuid(id);
        if (isA(model, type))
            return model;
        const std::string what = isList ? "Data List" : "Template";
        if (model)
            logError(what + " has wrong type = " + std::string(classNameOf(model)) + " != " + shortNameOf(type));
        else
            logError("Unable to find " + what + " with id = " + id);
        return nullptr;
    }
    // A model with this id in the dynamic table ends the search. If its type is wrong, the answer
    // is none, without a log entry or a look at the other tables.
    if (DB::Dynamic().IsLoaded())
        if (const auto model = DB::Dynamic().GetModelByGuid(id))
            return isA(model, type) ? model : nullptr;
    ModelPtr<Model> model;
    if (DB::Static().IsLoaded())
        model = DB::Static().GetModelByGuid(id);
    // A static model of the wrong type does not end the search; the templates may have a fitting
    // one.
    if (!isA(model, type) && DB::Templates().IsLoaded())
        model = DB::Templates().GetModelByGuid(id);
    if (isA(model, type))
        return model;
    logError("Unable to find model by guid or model has wrong type: " + id +
             " Model = " + std::string(classNameOf(model)));
    return nullptr;
}

void IModelReference::SetDefaultModel(const ModelPtr<Model>& model)
{
    if (model && !isA(model, aim->type()))
        throw std::invalid_argument("a " + model->GetClass().name + " is no " + shortNameOf(aim->type()));
    set(model);
}

void IModelReference::set(const ModelPtr<Model>& model)
{
    if (!state)
        state = std::make_shared<State>();
    // Refused before anything is written, so the former id and model stay and nobody is told.
    if (model && model->Id() == ShortGuid().Value()) {
        logError("Provided model doesn't have any guid. Check it out!");
        return;
    }
    // Id and model are both in place before listeners hear of it, so they can read the reference.
    state->id = model ? model->Id() : "";
    state->model = model;
    tell(model);
}

void IModelReference::tell(const ModelPtr<Model>& model) const
{
    // Pointers are equal when their ids are, so another object with the same id is not announced.
    if (state->told == model)
        return;
    // A listener may drop the reference, so the state is held until raise returns. The model is
    // marked as told first, which stops a nested call for the same one.
    const auto keep = state;
    keep->told = model;
    keep->changed.raise(model);
}

void IModelReference::observeModel(const Owner& owner, std::function<void(const ModelPtr<Model>&)> callback) const
{
    // The callback may destroy the reference or the owner. The state is held here, and life is
    // asked again before connecting.
    const auto keep = state;
    const Life life = owner.life();
    const ModelPtr<Model> model = DefaultModel();
    // Set before the callback, so this model is not announced a second time later.
    if (keep)
        keep->told = model;
    // The callback runs once at once, also with none. A reference without state gets this one call
    // and is not connected.
    callback(model);
    if (keep && life)
        keep->changed.connect(owner, std::move(callback));
}

std::shared_ptr<IModelReference::State> IModelReference::copyOfState() const
{
    if (!state)
        return nullptr;
    // Listeners and the last told model stay behind, so the copy announces nothing to those who
    // watch the first.
    const auto copy = std::make_shared<State>();
    copy->id = state->id;
    copy->model = state->model;
    return copy;
}

void IModelReference::setKey(std::string_view key)
{
    // After '#' stands the id itself: "#abc" gives "abc", with no lookup or check.
    if (key.starts_with('#')) {
        SetId(std::string(key.substr(1)));
        return;
    }
    const nightlatch::Static& first = aim->table == ReferenceTable::Templates   ? DB::Templates()
                                      : aim->table == ReferenceTable::DataLists ? DB::DataLists()
                                                                                : DB::Static();
    std::string id = first.IdOfKey(key);
    // A name can be checked only against a loaded table; before that its id is taken as it is.
    if (first.IsLoaded()) {
        ModelPtr<Model> model = first.GetModelByGuid(id);
        // The id is replaced as well, because each table makes its own from the key.
        if (!model && aim->table == ReferenceTable::Any && DB::Templates().IsLoaded())
            model = DB::Templates().GetModelByGuid(id = DB::Templates().IdOfKey(key));
        if (!isA(model, aim->type()))
            throw std::invalid_argument((model
                                             ? '"' + std::string(key) + "\" is a " + model->GetClass().name + ", not a "
                                             : "no model is called \"" + std::string(key) + "\", expected a ") +
                                        shortNameOf(aim->type()));
    }
    SetId(std::move(id));
}

void IModelReference::letGo() const
{
    // The id stays, so the next use looks the model up again. Without this, models that refer to
    // each other would keep each other alive.
    if (state)
        state->model = state->told = nullptr;
}

bool IModelReference::IsInstanceOf(const Model& other) const
{
    const ModelPtr<Model> target = DefaultModel();
    return target && target->IsSameBaseModel(other);
}

bool IModelReference::IsInstanceOf(const IModelReference& other) const
{
    const ModelPtr<Model> model = other.DefaultModel();
    return model && IsInstanceOf(*model);
}

bool operator==(const IModelReference& a, const IModelReference& b)
{
    // Compares ids without looking anything up, so references to models that are not loaded can be
    // compared too.
    return a.Id() == b.Id();
}

bool operator==(const IModelReference& a, const Model& b)
{
    return a.Id() == b.Id();
}

} // namespace nightlatch
