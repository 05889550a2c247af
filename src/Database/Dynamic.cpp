/*
 * Makes the player's models out of base models and completes them again after a save was read. A
 * new model gets its base's class, a reference to the base and its authored fields. A save is read
 * for its saved fields only, so LoadDirect finds the authored source of each model through
 * SourceOf and copies the rest from there. Models outside the table are remembered in the list
 * detached, whose references become empty when a model dies, so that the destructor can let go of
 * those still alive.
 */
#include "Database/Dynamic.h"

#include "Database/Attributes.h"
#include "Database/DB.h"
#include "Database/ObjectStream.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"

#include <set>

#include <stdexcept>

namespace nightlatch {

Dynamic::~Dynamic()
{
    // Models of no table that point at each other keep each other alive.
    clear();
    // Letting go of one model may end others further down the list, so each reference is tested
    // only when its turn comes.
    for (const Ref<Model>& model : detached)
        if (model)
            letGo(*model);
}

std::string Dynamic::DbPath() const
{
    return the<Folders>().player;
}

// The common part of InstantiateModel and MakeDetached. The result is in no table yet; the caller
// decides where it goes.
static ModelPtr<Model> MakeFrom(Model& baseModel)
{
    const ModelPtr<Model> model = Model::Create(baseModel.GetClass());
    model->baseModel = ModelReference<Model>(baseModel);
    Dynamic::CopyStatic(baseModel, *model);
    return model;
}

ModelPtr<Model> Dynamic::InstantiateModel(Model& baseModel, const std::string& guid)
{
    const ModelPtr<Model> model = MakeFrom(baseModel);
    // The id is set before the model enters the table, where it is looked up by id. An empty guid
    // keeps the id that the new model has.
    if (!guid.empty())
        model->SetId(guid);
    AddModel(model);
    return model;
}

ModelPtr<Model> Dynamic::MakeDetached(Model& baseModel)
{
    const ModelPtr<Model> model = MakeFrom(baseModel);
    model->isTemporal = true;
    RememberDetached(*model);
    return model;
}

void Dynamic::RememberDetached(Model& model)
{
    // Dead references are dropped on each addition, so the list does not grow with models that are
    // long gone.
    std::erase_if(detached, [](const Ref<Model>& each) { return !each; });
    detached.push_back(&model);
}

ModelPtr<Model> Dynamic::FindUnique(const Model& baseModel) const
{
    // Compares the ids of the bases and skips models without isUnique. One made by plain
    // Instantiate is therefore not found, and Unique makes another beside it.
    for (Model* model : modelsOf(baseModel.GetClass().id))
        if (model->isUnique && model->baseModel.Id() == baseModel.Id())
            return model;
    return nullptr;
}

bool Dynamic::LoadDirect(std::span<const std::uint8_t> rawData, FetchType type)
{
    // What was just read has the runtime fields of its constructor already.
    const std::vector<ModelPtr<Model>> former = IsLoaded() ? GetModels() : std::vector<ModelPtr<Model>>();
    try {
        ProcessDataDirect(ReadModels(rawData, FieldKind::Saved), type);
    } catch (const std::runtime_error& error) {
        logError(std::string("Unable to load the player's models: ") + error.what());
        return false;
    }
    // Only for former models that are still the very object under their id; ids that are gone or
    // now lead to another object are passed over.
    for (const ModelPtr<Model>& model : former)
        if (GetModelByGuid(model->Id()).get() == model.get())
            InitializeRuntime(*model);
    // Goes over the whole table, not only what was read. A model without a source keeps the
    // authored fields it has, unless its class is marked Indispensable and another source is
    // found.
    for (const ModelPtr<Model>& model : GetModels()) {
        ModelPtr<Model> source = SourceOf(*model);
        if (!source && model->GetClass().mark<Indispensable>())
            source = FindAnotherSource(*model);
        if (source)
            CopyStatic(*source, *model);
    }
    return true;
}

ModelPtr<Model> Dynamic::FindAnotherSource(Model& model)
{
    const bool wasMade = !model.baseModel.isNone() && !model.baseModel.Id().empty();
    // While the static table is not loaded, a base model may merely seem unknown, so the reference
    // is left alone. A model that never had a base is left alone too.
    if (!wasMade || !DB::Static().IsLoaded())
        return nullptr;
    const auto known = DB::Static().GetModels(model.GetClass());
    if (known.empty())
        return nullptr;
    logError("Nobody knows the player's " + model.GetClass().name +
             " any more. It is now the first one that there is: " + known.front()->name.get());
    model.baseModel.SetModel(known.front());
    return known.front();
}

// The authored model at the end of the chain: through base models, and through templates to what they are made from.
ModelPtr<Model> Dynamic::SourceOf(const Model& model)
{
    std::set<const Model*> visited{&model}; // damaged data may go round in a circle
    ModelPtr<Model> source;
    // For a model whose base is template T, made from A, next is T, then A, and A is the result if
    // it has no base. If A led back to T, the insert would fail and the loop would end, still with
    // A. From a template the way goes on through SourceModel, not through its own base.
    for (ModelPtr<Model> next = model.baseModel.DefaultModel(); next && visited.insert(next.get()).second;) {
        source = next;
        const auto* const made = dynamic_cast<const ITemplate*>(next.get());
        next = made ? made->SourceModel().DefaultModel() : next->baseModel.DefaultModel();
    }
    return source;
}

void Dynamic::CopyStatic(const Model& source, Model& target)
{
    // A target of a less derived class than the source has no place for its fields; then nothing
    // is copied.
    if (target.GetClass().view(source.GetClass().id))
        copyFields(&source, &target, FieldKind::Authored);
    else
        logError("A " + target.GetClass().name + " cannot take the fields of a " + source.GetClass().name, target.Id());
}

void Dynamic::CopyDynamic(const Model& source, Model& target)
{
    copyFields(&source, &target, FieldKind::Saved);
    const Described copied(&target);
    // After the plain copy some values are still shared by both models. Calling separate gives the
    // target its own; done before the copy, it would be undone by it.
    for (const Field& field : copied.type.fields)
        if (field.kind == FieldKind::Saved && field.type->separate)
            field.type->separate(copied.at(field.offset));
}

void Dynamic::InitializeRuntime(Model& target)
{
    // The copy below would reset the mark to the constructor's value, so it is held aside. Losing
    // it would turn a temporal model into a saved one.
    const bool isTemporal = target.isTemporal;
    const ModelPtr<Model> fresh = Model::Create(target.GetClass());
    copyFields(fresh.get(), &target, FieldKind::Runtime);
    target.isTemporal = isTemporal;
}

bool Dynamic::SetTemporal(Model& model, bool isTemporal) const
{
    // The conditions are tried in order, and nullptr, the only success, means that the mark really
    // changes. Asking for the state that a model already has is an error.
    const char* const error = !IsModelRegistered(model)
                                  ? "This model is not registered. Did you use IntantiateTemporal?"
                              : model.isTemporal != isTemporal ? nullptr
                              : isTemporal                     ? "This model is already temporal. WTH?"
                                                               : "This model is not temporal. WTH?";
    if (error)
        logError(error, model.name.get());
    else
        model.isTemporal = isTemporal;
    return !error;
}

void Dynamic::Delete(const Model& model)
{
    if (!IsModelRegistered(model))
        return;
    // This pointer keeps the model alive until the end, even if the table held it last. It is
    // remembered as detached because others may still hold it.
    const ModelPtr<Model> registered = GetModelByGuid(model.Id());
    RememberDetached(*registered);
    remove(*registered);
}

} // namespace nightlatch
