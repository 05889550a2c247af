#pragma once

#include "Database/ModelReference.h"
#include "engine/graph/unit.h"

/// Models in graphs.
namespace nightlatch {

/// Which model a graph gets for an authored one.
enum class ModelKind {
    Runtime,           // the player's only one, made when it is first asked for
    NewInstance,       // a new one each time
    Static,            // the authored one itself
    StaticIfNoRuntime, // the player's first one, else the authored one
    Temporal,          // a new one each time, which is not saved
};

struct GetModelData
{
    std::string modelGuid; // the key that the content gives it, or # and its id
    ModelKind modelKind = ModelKind::Runtime;
    bool isTemplate = false;

    /// None if there is no such model; only the kinds that make a new one throw then.
    ModelPtr<Model> Get() const;
};

/// { "Get Model": "Crowbar", "modelKind": "Static" }
class GetModelUnit final : public Unit
{
public:
    GetModelData data;
    ValueOutput model;

    void define(Ports& ports) override { ports.add(model, "Model"); }
    Value read(Flow& flow, const ValueOutput&) const override;
    void describe(Description& d);
};

/// { "Get Model Property Value": "price", "Model": "{Input.Item}" }: the same as {Input.Item.price}, but none for no
/// model.
class GetModelPropertyUnit final : public Unit
{
public:
    std::string propertyName;
    ValueInput model;
    ValueOutput value;

    void define(Ports& ports) override;
    Value read(Flow& flow, const ValueOutput&) const override;
    void describe(Description& d);
};

/// { "Set Model Property Value": "level", "Model": "{skill}", "Value": 2 }
class SetModelPropertyUnit final : public ActionUnit
{
public:
    std::string propertyName;
    ValueInput model, value;

    void define(Ports& ports) override;
    void act(Flow& flow) const override;
    void describe(Description& d);
};

enum class DatabaseAction { Save, Load };

/// { "Database Action": "Save", "Save Name": "DefaultSavegame" }: goes on once that is done or has failed.
class DatabaseUnit final : public WaitUnit
{
public:
    DatabaseAction targetAction = DatabaseAction::Save;
    ValueInput saveName;

    void define(Ports& ports) override;
    Task<const ControlOutput*> wait(Flow& flow, const ControlInput&) const override;
    void describe(Description& d);
};

} // namespace nightlatch
