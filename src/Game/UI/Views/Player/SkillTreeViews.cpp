/*
 * Shows the skills of a tree and the panel that teaches them. An element view picks one of its
 * authored levels by the player's level in that category and binds it as its model, so what it
 * displays describes that level. A tap hands the level to the details view, which works out
 * whether it can be learned and, on its own click, asks ITrade to learn it. LearnedSkillSignal
 * sends the elements back to Refresh, where they move on to the next level.
 */
#include "Game/UI/Views/Player/SkillTreeViews.h"

#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/PlayerSignals.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "GraphUtils/Macro/Macros.h"

namespace nightlatch {

void SkillTreeElementView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(skillTemplates, detailsView));
    d.runtime(NAMED(IsCurrentlySelected));
    d.computed<&SkillTreeElementView::CurrentSkillTemplate>();
    d.computed<&SkillTreeElementView::SkillLongText>();
    d.computed<&SkillTreeElementView::SkillIcon>();
    d.computed<&SkillTreeElementView::RequiredSkillPoints>();
    d.computed<&SkillTreeElementView::PlayerCurrentSkillLevel>();
    d.computed<&SkillTreeElementView::IsSkillLearned>();
    d.computed<&SkillTreeElementView::HasRequiredSkill>();
    d.computed<&SkillTreeElementView::IsTooExpensive>();
    d.computed<&SkillTreeElementView::CanLearnNow>();
    d.computed<&SkillTreeElementView::IsLocked>();
    d.operation<&SkillTreeElementView::OnClick>();
    d.on<LearnedSkillSignal, &SkillTreeElementView::Refresh>();
}

void SkillTreeElementView::onStarted()
{
    if (!detailsView)
        detailsView = object().findAbove<SkillTreeDetailsView>();
    View::onStarted();
    // Points decide between IsTooExpensive and CanLearnNow but not which level is shown, so the
    // values are read again without a new search.
    _savegameManager->Player()->skillPoints.onChange(*this, [this](int) { RefreshBinders(*this); });
}

// Takes the first level that starts one above what the player has, or the one whose startLevel
// equals the number of levels. With levels 1, 2 and 3, a player at 1 gets 2; a player at 3 wants
// 4, finds none and keeps 3. The list must be in rising order, as the last level matches whatever
// is wanted and would win if it stood first.
void SkillTreeElementView::Refresh()
{
    // The category comes from the bound model. Before the first binding there is none, so level 1
    // is looked up to find it.
    const int wanted = Model() ? _savegameManager->Player()->GetSkillLevel(Model()->Category()) + 1 : 1;
    _currentSkillTemplate = nullptr;
    for (const TemplateReference<SkillTemplate>& each : skillTemplates) {
        const ModelPtr<SkillTemplate> level = each.Model();
        if (level && (level->startLevel == wanted || level->startLevel == int(skillTemplates.size()))) {
            _currentSkillTemplate = level;
            break;
        }
    }
    // The level is the same, but the points or the learned state may not be, so the binders still
    // run.
    if (_currentSkillTemplate == Model())
        return void(RefreshBinders(*this));
    const bool isFirst = !Model();
    Bind(_currentSkillTemplate);
    if (isFirst)
        Refresh(); // only now is the player's level in it known
}

void SkillTreeElementView::OnClick()
{
    if (!_currentSkillTemplate)
        return _toastManager->Error(LocalizedThing("UI.info_already_maximum_skill_level"));
    if (!detailsView)
        return;
    // The skill goes in before the panel is switched on, because onEnabled switches it off again
    // when no model is bound. RefreshSelected compares the elements with that model, so it follows
    // the binding.
    detailsView->Bind(_currentSkillTemplate);
    detailsView->object().setActive(true);
    detailsView->RefreshSelected();
}

std::string SkillTreeElementView::SkillLongText() const
{
    const ModelPtr<SkillTemplate> skill = Model();
    if (!skill)
        return "";
    return LocalizedThing("Skill.in_tree")
        .SetParam("name", skill->BaseSkill()->displayName)
        .SetParam("level", skill->startLevel);
}

SpriteRef SkillTreeElementView::SkillIcon() const
{
    return Model() ? Model()->BaseSkill()->icon : SpriteRef();
}

int SkillTreeElementView::RequiredSkillPoints() const
{
    return Model() ? SkillsMacro::RequiredSkillTokens(*Model()) : -1;
}

int SkillTreeElementView::PlayerCurrentSkillLevel() const
{
    return _currentSkillTemplate ? _savegameManager->Player()->GetSkillLevel(_currentSkillTemplate->Category()) : 0;
}

bool SkillTreeElementView::IsSkillLearned() const
{
    return _currentSkillTemplate && _savegameManager->Player()->HasSkill(*_currentSkillTemplate);
}

bool SkillTreeElementView::HasRequiredSkill() const
{
    return !Model() || _trade->KnowsWhatItTakes(*Model());
}

bool SkillTreeElementView::HasPoints() const
{
    return _savegameManager->Player()->skillPoints.get() >= RequiredSkillPoints();
}

// ------------------------------------------------------------------------------------------------------------- details

void SkillTreeDetailsView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(overlayObject, skillViews));
    d.runtime(NAMED(HasRequiredSkillLevel, HasRequiredPoints, CanLearn, IsLearned, RequiredSkillText, SkillName,
                    SkillDescription));
    d.computed<&SkillTreeDetailsView::RequiredSkillPoints>();
    d.computed<&SkillTreeDetailsView::SkillIcon>();
    d.computed<&SkillTreeDetailsView::IsModelBound>();
    d.operation<&SkillTreeDetailsView::OnClick>();
}

void SkillTreeDetailsView::onEnabled()
{
    // Returns before the overlay is touched, so an unbound panel does not bring it up.
    if (!Model())
        return object().setActive(false);
    if (overlayObject)
        overlayObject->setActive(true);
}

void SkillTreeDetailsView::onDisabled()
{
    if (overlayObject)
        overlayObject->setActive(false);
    if (object().isActive())
        object().setActive(false); // the tree opens without it the next time
}

void SkillTreeDetailsView::ModelBound(const ModelPtr<SkillTemplate>& skill)
{
    if (!skill)
        return;
    const ModelPtr<SkillTemplate> required = skill->requiredSkill.Model();
    const bool isMet = _trade->KnowsWhatItTakes(*skill);
    // Holds the answer as of this binding; RefreshSelected reads it here and does not ask again.
    HasRequiredSkillLevel.set(isMet);
    // The required skill is dereferenced when the demand is not met, so KnowsWhatItTakes has to
    // say yes for a skill that requires none.
    RequiredSkillText.set(
        isMet ? "" : std::string(LocalizedThing("UI.skilltree_required").SetParam("value", required->SkillName())));
    SkillName.set(skill->BaseSkill()->displayName);
    SkillDescription.set(skill->BaseSkill()->description);
}

int SkillTreeDetailsView::RequiredSkillPoints() const
{
    return Model() ? SkillsMacro::RequiredSkillTokens(*Model()) : -1;
}

SpriteRef SkillTreeDetailsView::SkillIcon() const
{
    return Model() ? Model()->BaseSkill()->icon : SpriteRef();
}

void SkillTreeDetailsView::RefreshSelected()
{
    for (const Ref<SkillTreeElementView>& view : skillViews)
        if (view)
            view->IsCurrentlySelected.set(view->CurrentSkillTemplate() == Model());
    HasRequiredPoints.set(_resourcesManager->GetSkillTokens() >= RequiredSkillPoints());
    IsLearned.set(Model() && _savegameManager->Player()->HasSkill(*Model()));
    // Built from the values set just above, so it comes after them: with a cost of 2 and 1 token,
    // HasRequiredPoints is false and so is this. Without a skill the cost of -1 passes, but the
    // test of Model() keeps it false.
    CanLearn.set(Model() && HasRequiredSkillLevel.get() && HasRequiredPoints.get() && !IsLearned.get());
}

void SkillTreeDetailsView::OnClick()
{
    // When Learn refuses, the panel stays open as it is.
    if (!Model() || !_trade->Learn(*Model()))
        return;
    RefreshSelected(); // the tree has gone on to the next level
    object().setActive(false);
}

} // namespace nightlatch
