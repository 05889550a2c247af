#include "Database/Model.h"

#include "engine/core/value.h"

#include <stdexcept>

namespace nightlatch {

void detail::hold(const Model* model)
{
    if (model)
        ++model->holders;
}

void detail::release(const Model* model)
{
    if (model && --model->holders == 0)
        delete model;
}

bool detail::areSame(const Model* a, const Model* b)
{
    return a == b || (a && b && *a == *b);
}

void detail::throwNoModel()
{
    throw std::logic_error("a model is used that is none");
}

void detail::show(const Model* model, Value& value)
{
    value = model ? Value::of(*model) : Value();
}

// None is a model too.
bool detail::take(const Value& value, const std::type_info& pointerToWanted, Model*& model)
{
    model = value.object<Model>();
    return model ? value.object(idOf(pointerToWanted)) != nullptr : value.isNone() || value.as<Value::Reference>();
}

ModelPtr<Model> Model::Create(const Class& type)
{
    const SeenAs* const view = type.view(idOf<Model>());
    if (!view)
        throw std::invalid_argument(type.name + " is no model");
    return static_cast<Model*>(static_cast<void*>(static_cast<char*>(type.make()) + view->offset));
}

void Model::describeCommon(Description& d)
{
    d.authored(NAMED(name));
    d.runtime(NAMED(isTemporal));
}

void Model::describe(Description& d)
{
    describeCommon(d);
    d.saved(NAMED(isUnique, baseModel));
    d.operation<&Model::IsRuntime, method<bool(const Model&) const>(&Model::IsSameBaseModel)>();
}

const std::string& Model::Id() const
{
    if (id.empty())
        id = ShortGuid::NewGuid().Value();
    return id;
}

const Class& Model::GetClass() const
{
    if (!type)
        type = &classOf(typeid(*this));
    return *type;
}

ITemplate* Model::SourceTemplate() const
{
    return dynamic_cast<ITemplate*>(baseModel.isNone() ? nullptr : baseModel.DefaultModel().get());
}

bool Model::IsSameBaseModel(const Model& other) const
{
    const std::string& id = IsRuntime() ? baseModel.Id() : Id();
    return id == (other.IsRuntime() ? other.baseModel.Id() : other.Id());
}

bool Model::IsSameBaseModel(const IModelReference& other) const
{
    const ModelPtr<Model> model = other.DefaultModel();
    return model && IsSameBaseModel(*model);
}

} // namespace nightlatch
