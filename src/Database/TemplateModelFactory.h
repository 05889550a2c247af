#pragma once

#include "Database/DB.h"

namespace nightlatch {

/// Makes models from any template that it knows.
class ITemplateModelFactory
{
public:
    virtual ~ITemplateModelFactory() = default;
    /// An empty id stands for a new one. Throws std::bad_cast for a template that it does not know.
    virtual ModelPtr<Model> Create(ITemplate& sourceTemplate, const std::string& guid = "") = 0;
    virtual TypeId TemplateType() const = 0;
};

/// Makes the player's models from templates of one class:
///
///     class SkillFactory : public TemplateModelFactory<SkillTemplate, Skill>
///     {
///     protected:
///         void Initialize(SkillTemplate& sourceTemplate, Skill& runtimeModel) override { ... }
///     };
///
/// Listed in its module's RegisterTypes(), there is one of it, and services have it injected: Inject<SkillFactory>.
///
/// A new model is made from the template's base model. Then it takes the template's fields that are marked Transfer,
/// and the factory finishes it. Without a base model that throws std::logic_error and makes nothing.
template <class TTemplate, class TModel>
class TemplateModelFactory : public Owner, public ITemplateModelFactory
{
public:
    std::vector<ModelPtr<TTemplate>> Templates() const { return DB::Templates().Get<TTemplate>(); }

    void describe(Description& d)
    {
        d.operation<method<ModelPtr<TModel>(TTemplate&)>(&TemplateModelFactory::Create),
                    &TemplateModelFactory::Temporal, &TemplateModelFactory::Runtime, &TemplateModelFactory::Unique>();
    }

    /// A new model, which is saved.
    ModelPtr<TModel> Create(TTemplate& sourceTemplate) { return Create(sourceTemplate, ""); }
    /// An empty id stands for a new one.
    ModelPtr<TModel> Create(TTemplate& sourceTemplate, const std::string& guid)
    {
        return InitializeModel(sourceTemplate, ModelExtensions::Instantiate(*BaseOf(sourceTemplate), guid));
    }
    /// A new model that is not saved.
    ModelPtr<TModel> Temporal(TTemplate& sourceTemplate)
    {
        return InitializeModel(sourceTemplate, ModelExtensions::InstantiateTemporal(*BaseOf(sourceTemplate)));
    }
    /// One that enters no table: it lives as long as somebody holds it.
    ModelPtr<TModel> Detached(TTemplate& sourceTemplate)
    {
        return InitializeModel(sourceTemplate, ModelExtensions::Detached(*BaseOf(sourceTemplate)));
    }
    /// The only model of the template's base model, made if there is none yet.
    ModelPtr<TModel> Runtime(TTemplate& sourceTemplate)
    {
        const ModelPtr<TModel> base = BaseOf(sourceTemplate);
        if (const ModelPtr<TModel> model = DB::Dynamic().GetUniqueModelFromBaseModel(*base))
            return model;
        return InitializeModel(sourceTemplate, ModelExtensions::Runtime(*base));
    }
    /// The only saved model of the template itself, made if there is none yet. Its base model is the template.
    ModelPtr<TModel> Unique(TTemplate& sourceTemplate)
    {
        for (const ModelPtr<TModel>& model : DB::Dynamic().GetModels<TModel>())
            if (!model->isTemporal && model->Model::baseModel == sourceTemplate)
                return model;
        const ModelPtr<TModel> model = ModelExtensions::Runtime(*BaseOf(sourceTemplate));
        model->Model::baseModel.SetModel(&sourceTemplate);
        return InitializeModel(sourceTemplate, model);
    }

    ModelPtr<Model> Create(ITemplate& sourceTemplate, const std::string& guid) override
    {
        return Create(dynamic_cast<TTemplate&>(sourceTemplate), guid);
    }
    TypeId TemplateType() const override { return idOf<TTemplate>(); }

protected:
    /// The rules that a plain copy cannot express.
    virtual void Initialize(TTemplate& sourceTemplate, TModel& runtimeModel) = 0;

private:
    static ModelPtr<TModel> BaseOf(const TTemplate& sourceTemplate)
    {
        const ModelPtr<TModel> base = sourceTemplate.baseModel.Model();
        if (!base)
            throw std::logic_error("Template " + sourceTemplate.name.get() + " has null baseModel. Fix that!");
        return base;
    }
    ModelPtr<TModel> InitializeModel(TTemplate& sourceTemplate, ModelPtr<TModel> model)
    {
        ApplyTransferAttributes(sourceTemplate, *model);
        Initialize(sourceTemplate, *model);
        return model;
    }
};

/// Copies the fields marked Transfer. What does not fit is logged and left out.
void ApplyTransferAttributes(const Model& sourceTemplate, Model& model);

/// Finds the factory for a template of which only the base class is known: the<TemplateFactoryManager>().
class TemplateFactoryManager
{
public:
    /// It takes the place of an earlier one for the same class of templates.
    void Add(ITemplateModelFactory& factory) { factories[factory.TemplateType()] = &factory; }
    void Remove(const ITemplateModelFactory& factory) { factories.erase(factory.TemplateType()); }
    /// The one for exactly the template's class, or none.
    ITemplateModelFactory* GetFactory(const ITemplate& sourceTemplate) const;

private:
    std::unordered_map<TypeId, ITemplateModelFactory*> factories;
};

} // namespace nightlatch
