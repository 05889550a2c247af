#pragma once

#include "Binder/View.h"
#include "Data/Skills/Skill.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IPlayerResourcesManager;
class ISavegameManager;
class IToastsManager;
class ITrade;
class SkillTreeDetailsView;
struct LearnedSkillSignal;

/// A skill in the tree, with the next of its levels that the player can learn, or the last one when he has them all.
class SkillTreeElementView final : public View<SkillTemplate>
{
public:
    void Refresh();
    void OnClick();

    const ModelPtr<SkillTemplate>& CurrentSkillTemplate() const { return _currentSkillTemplate; }
    Property<bool> IsCurrentlySelected;

    std::string SkillLongText() const;
    SpriteRef SkillIcon() const;
    int RequiredSkillPoints() const;
    int PlayerCurrentSkillLevel() const;
    bool IsSkillLearned() const;
    bool HasRequiredSkill() const;
    // What stands below it, one of the four: what it costs, that he can pay it, a lock, or that nothing is left.
    bool IsTooExpensive() const { return IsOpen() && !HasPoints(); }
    bool CanLearnNow() const { return IsOpen() && HasPoints(); }
    bool IsLocked() const { return !IsSkillLearned() && !HasRequiredSkill(); }

    void describe(Description& d);

protected:
    void onStarted() override;
    void OnEnableStarted() override { Refresh(); }

private:
    bool IsOpen() const { return !IsSkillLearned() && HasRequiredSkill(); }
    bool HasPoints() const;

    Inject<ISavegameManager> _savegameManager;
    Inject<IToastsManager> _toastManager;
    Inject<ITrade> _trade;
    std::vector<TemplateReference<SkillTemplate>> skillTemplates; // its levels in order
    Ref<SkillTreeDetailsView> detailsView;                        // the nearest above, if none is authored
    ModelPtr<SkillTemplate> _currentSkillTemplate;
};

/// What a skill is good for, and the button that learns it.
class SkillTreeDetailsView final : public View<SkillTemplate>
{
public:
    void OnClick();
    void RefreshSelected();

    Property<bool> HasRequiredSkillLevel, HasRequiredPoints, CanLearn, IsLearned;
    Property<std::string> RequiredSkillText, SkillName, SkillDescription;
    int RequiredSkillPoints() const; // -1 without a skill
    SpriteRef SkillIcon() const;
    bool IsModelBound() const { return bool(Model()); }

    void describe(Description& d);

protected:
    void ModelBound(const ModelPtr<SkillTemplate>& skill) override;
    void onEnabled() override;
    void onDisabled() override;

private:
    Inject<ISavegameManager> _savegameManager;
    Inject<ITrade> _trade;
    Inject<IPlayerResourcesManager> _resourcesManager;
    Ref<Object> overlayObject; // there as long as this is
    std::vector<Ref<SkillTreeElementView>> skillViews;
};

} // namespace nightlatch
