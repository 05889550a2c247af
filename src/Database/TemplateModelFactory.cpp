/*
 * Carries marked fields from a template to a model made from it. ApplyTransferAttributes copies
 * values and references; where the source refers to a template but the target does not,
 * UnpackTemplate finds that template's factory through the TemplateFactoryManager and has it
 * create the model. A TemplateModelFactory applies the transfer in turn, so nested templates are
 * unpacked in depth.
 */
#include "Database/TemplateModelFactory.h"

#include "Database/Attributes.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"

#include <stdexcept>

namespace nightlatch {

namespace {

// The model that the referenced template stands for; none if that fails.
ModelPtr<Model> UnpackTemplate(const Field& field, const IModelReference& reference)
{
    const ModelPtr<Model> source = reference.DefaultModel();
    auto* const sourceTemplate = dynamic_cast<ITemplate*>(source.get());
    if (!sourceTemplate)
        return nullptr;
    ITemplateModelFactory* const factory = the<TemplateFactoryManager>().GetFactory(*sourceTemplate);
    if (!factory) {
        logError("There is no factory for a " + source->GetClass().name, source->name.get());
        return nullptr;
    }
    // Without the mark each transfer makes a new model. With it the model is created under the
    // reference's id, by which the next transfer finds it again.
    if (!field.mark<Unique>())
        return factory->Create(*sourceTemplate);
    const ModelPtr<Model> known = DB::Dynamic().GetModelByGuid(reference.Id());
    return known ? known : factory->Create(*sourceTemplate, reference.Id());
}

} // namespace

void ApplyTransferAttributes(const Model& sourceTemplate, Model& model)
{
    const ConstDescribed from(&sourceTemplate);
    const Described to(&model);
    for (const Field& field : from.type.fields)
        for (const Transfer* transfer : field.allMarks<Transfer>()) {
            // An empty CustomName means that the field has the same name on both sides.
            const std::string_view name = *transfer->CustomName ? transfer->CustomName : field.name;
            const Field* const target = to.type.field(name);
            if (!target) {
                logError("Unable to find field: " + std::string(name) + " on model: " + to.type.name);
                continue;
            }
            try {
                if (field.type->kind != Kind::Reference) {
                    ModelProcessor::SetFieldValue(model, *target, ModelProcessor::GetFieldValue(sourceTemplate, field));
                    continue;
                }
                if (target->type->kind != Kind::Reference)
                    throw std::invalid_argument(to.type.name + '.' + std::string(name) + " is no reference");
                const auto& source = *static_cast<const IModelReference*>(from.at(field.offset));
                // A template that refers to nothing leaves the target as it was.
                if (source.isNone())
                    continue;
                auto& reference = *static_cast<IModelReference*>(to.at(target->offset));
                if (source.IsTemplateReference() && !reference.IsTemplateReference())
                    reference.SetDefaultModel(UnpackTemplate(field, source));
                else
                    reference.SetDefaultModel(source.DefaultModel());
            } catch (const std::invalid_argument& error) {
                // Only this one field is left out. Other exceptions, such as the logic_error for a
                // nested template without a base model, reach the caller.
                logError(std::string("Unknown conversion between source and target types. ") + error.what());
            }
        }
}

ITemplateModelFactory* TemplateFactoryManager::GetFactory(const ITemplate& sourceTemplate) const
{
    // Goes by the object's own class, so a factory for one of its base classes is not found.
    const auto found = factories.find(classOfObject(sourceTemplate).id);
    return found == factories.end() ? nullptr : found->second;
}

} // namespace nightlatch
