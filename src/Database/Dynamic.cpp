#include "Database/Dynamic.h"

#include "engine/core/log.h"

#include <stdexcept>

namespace nightlatch {

Dynamic::~Dynamic()
{
    // Deleted models that point at each other keep each other alive.
    clear();
    for (const Ref<Model>& model : deleted)
        if (model)
            letGo(*model);
}

std::string Dynamic::DbPath() const
{
    return {};
}

ModelPtr<Model> Dynamic::InstantiateModel(Model& baseModel, const std::string& guid)
{
    const Class& type = baseModel.GetClass();
    const ModelPtr<Model> model = Model::Create(type);
    if (!guid.empty())
        model->SetId(guid);
    model->baseModel = ModelReference<Model>(baseModel);
    CopyStatic(baseModel, *model);
    AddModel(model);
    return model;
}

ModelPtr<Model> Dynamic::FindUnique(const Model& baseModel) const
{
    for (Model* model : modelsOf(baseModel.GetClass().id))
        if (model->isUnique && model->baseModel.Id() == baseModel.Id())
            return model;
    return nullptr;
}

void Dynamic::CopyStatic(const Model& source, Model& target)
{
    if (!target.GetClass().view(source.GetClass().id))
        throw std::invalid_argument("a " + target.GetClass().name + " cannot take the fields of a " + source.GetClass().name);
    copyFields(&source, &target, FieldKind::Authored);
}

void Dynamic::CopyDynamic(const Model& source, Model& target)
{
    copyFields(&source, &target, FieldKind::Saved);
    const Described copied(&target);
    for (const Field& field : copied.type.fields)
        if (field.kind == FieldKind::Saved && field.type->separate)
            field.type->separate(copied.at(field.offset));
}

void Dynamic::InitializeRuntime(Model& target)
{
    const bool isTemporal = target.isTemporal;
    const ModelPtr<Model> fresh = Model::Create(target.GetClass());
    copyFields(fresh.get(), &target, FieldKind::Runtime);
    target.isTemporal = isTemporal;
}

ModelPtr<Model> Dynamic::SaveTemporal(Model& temporalModel)
{
    if (!IsModelRegistered(temporalModel)) {
        logError("This model is not registered. Did you use IntantiateTemporal?", temporalModel.name.get());
        return nullptr;
    }
    if (!temporalModel.isTemporal) {
        logError("This model is not temporal. WTH?", temporalModel.name.get());
        return nullptr;
    }
    temporalModel.isTemporal = false;
    return &temporalModel;
}

ModelPtr<Model> Dynamic::MakeTemporal(Model& model)
{
    if (!IsModelRegistered(model)) {
        logError("This model is not registered. Did you use IntantiateTemporal?", model.name.get());
        return nullptr;
    }
    if (model.isTemporal) {
        logError("This model is already temporal. WTH?", model.name.get());
        return nullptr;
    }
    model.isTemporal = true;
    return &model;
}

void Dynamic::Delete(const Model& model)
{
    if (!IsModelRegistered(model))
        return;
    std::erase_if(deleted, [](const Ref<Model>& each) { return !each; });
    const ModelPtr<Model> registered = GetModelByGuid(model.Id());
    deleted.push_back(registered.get());
    remove(*registered);
}

} // namespace nightlatch
