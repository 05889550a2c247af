/*
 * Gives graphs access to the model database: looking models up, reading or setting one of their
 * properties by name, and saving or loading the whole database. GetModelData::Get does the lookup,
 * and GetModelUnit wraps its answer in a Value. The two property units take such a Value as their
 * model input and find the member by name only when they run. An empty Value stands for no model,
 * and reading a property of it gives an empty Value again.
 */
#include "GraphUtils/Database/DatabaseUnits.h"

#include "Database/DB.h"
#include "engine/core/log.h"
#include "engine/graph/flow.h"

namespace nightlatch {

ModelPtr<Model> GetModelData::Get() const
{
    if (!DB::IsInitialized()) {
        logError("Accessing Database before Initializing.");
        return nullptr;
    }
    const Static& table = isTemplate ? DB::Templates() : DB::Static();
    // "#12" is looked up directly as id "12", while "Crowbar" is first turned into an id by
    // IdOfKey.
    const bool isId = modelGuid.starts_with('#');
    const ModelPtr<Model> found = table.GetModelByGuid(isId ? modelGuid.substr(1) : table.IdOfKey(modelGuid));
    // Templates are handed out as they are, so modelKind has no effect on them.
    if (isTemplate)
        return found;
    switch (modelKind) {
    case ModelKind::Runtime:
        return ModelExtensions::Runtime(*found);
    case ModelKind::NewInstance:
        return ModelExtensions::Instantiate(*found);
    case ModelKind::Static:
        return found;
    case ModelKind::StaticIfNoRuntime:
        // The first dynamic model whose base is the authored one wins. Without an authored model
        // there is no class to search and the answer is null.
        if (found)
            for (const ModelPtr<Model>& model : DB::Dynamic().GetModels(found->GetClass()))
                if (!model->baseModel.isNone() && model->baseModel.Id() == found->Id())
                    return model;
        return found;
    case ModelKind::Temporal:
        return ModelExtensions::InstantiateTemporal(*found);
    }
    return nullptr;
}

Value GetModelUnit::read(Flow&, const ValueOutput&) const
{
    const ModelPtr<Model> model = data.Get();
    return model ? Value::of(*model) : Value();
}

void GetModelUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Get Model"});
    d.authored(NAMED(data.modelGuid, data.modelKind, data.isTemplate));
}

void GetModelPropertyUnit::define(Ports& ports)
{
    ports.add(model, "Model");
    ports.add(value, "Value");
}

Value GetModelPropertyUnit::read(Flow& flow, const ValueOutput&) const
{
    const Value source = flow.read(model);
    return isTrue(source) ? liveMember(objectIn(source), propertyName) : Value();
}

void GetModelPropertyUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Get Model Property Value"});
    d.authored(NAMED(propertyName));
}

void SetModelPropertyUnit::define(Ports& ports)
{
    ActionUnit::define(ports);
    ports.add(model, "Model");
    ports.add(value, "Value");
}

void SetModelPropertyUnit::act(Flow& flow) const
{
    const Described target = objectIn(flow.read(model));
    const Field* const field = target.type.field(propertyName);
    // An unknown property leaves field null, so it is not taken for a list and goes on to
    // setMember. For a list of references the value input is not even read.
    const bool isListReference =
        field && field->type->kind == Kind::Reference && liveMember(target, propertyName).as<Value::List>();
    if (isListReference)
        logError("ListReferences are read only.");
    else
        setMember(target, propertyName, flow.read(value));
}

void SetModelPropertyUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Set Model Property Value"});
    d.authored(NAMED(propertyName));
}

void DatabaseUnit::define(Ports& ports)
{
    WaitUnit::define(ports);
    ports.add(saveName, "Save Name", "Runtime");
}

Task<const ControlOutput*> DatabaseUnit::wait(Flow& flow, const ControlInput&) const
{
    // Kept as a local of the coroutine, so the name stays alive while the task below is awaited.
    const std::string name = flow.read<std::string>(saveName);
    const Task<bool> work = targetAction == DatabaseAction::Save ? DB::Save(name, false) : DB::Load(name);
    try {
        co_await work;
    } catch (const std::runtime_error&) {
        logException("Database Action"); // which goes on all the same
    }
    co_return &exit;
}

void DatabaseUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Database Action"});
    d.authored(NAMED(targetAction));
}

} // namespace nightlatch
