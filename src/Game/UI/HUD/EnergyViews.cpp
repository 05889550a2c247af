/*
 * Shows how much Agility energy is left as a bar, and makes the pictures of a single energy unit
 * pulse when there is too little. The bar takes both energy and cap from the manager whenever it
 * is redrawn: at the start, on a change of energy and after a learned skill. The icon keeps its
 * running tweens in a list, which also tells whether it is pulsing already.
 */
#include "Game/UI/HUD/EnergyViews.h"

#include "Data/Signals/PlayerSignals.h"
#include "Game/Interfaces/Player/IEnergyManager.h"
#include "engine/ui/motions.h"

namespace nightlatch {

void AgilityEnergyUpdater::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(fill, bg));
    d.on<LearnedSkillSignal, &AgilityEnergyUpdater::Refresh>(); // he has room for more
}

void AgilityEnergyUpdater::onStarted()
{
    if (_energyManager)
        _energyManager->GetEnergyLeft(SkillCategory::Agility).onChange(*this, [this](int energy) {
            UpdateFill(energy);
        });
    Refresh();
}

void AgilityEnergyUpdater::Refresh()
{
    UpdateFill(_energyManager ? _energyManager->GetEnergyLeft(SkillCategory::Agility).get() : 0);
}

void AgilityEnergyUpdater::UpdateFill(int energy)
{
    // Asked anew each time, because the cap can change while the energy stays: 3 of 5 fills 0.6, 3
    // of 6 only 0.5. Without a manager it is 0, which the next line must not divide by.
    const int cap = _energyManager ? _energyManager->GetEnergyCap(SkillCategory::Agility) : 0;
    fill->fillAmount = cap > 0 ? float(energy) / float(cap) : 0;
    fill->setEnabled(energy > 0);
    bg->setEnabled(energy > 0);
}

void EnergyIconView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(activeCircle, highlightedCircle, inactiveCircle, disabledCircle, activeFrame, normalFrame,
                     inactiveFrame, disabledFrame));
    d.runtime(NAMED(IsAvailable));
    d.operation<&EnergyIconView::NoEnergyIndication>();
    d.operation<&EnergyIconView::Reset>();
}

void EnergyIconView::NoEnergyIndication()
{
    if (!sequences.empty())
        return;
    Object& circles = *activeCircle->object().parent();
    circles.setActive(true);
    // Each starts invisible and fades in, so all of them pulse in step.
    for (Image* const image : circles.allBelow<Image>(true)) {
        image->color.a = 0;
        sequences.push_back(
            tween(*this, toAlpha(*image, 1), 0.5f, {.pace = Pace::Real, .loops = endless, .isBackAndForth = true}));
    }
}

void EnergyIconView::Reset()
{
    for (Tween& sequence : sequences)
        sequence.kill();
    // Only an empty list lets NoEnergyIndication() start again.
    sequences.clear();
    for (const Ref<Image>& image : {activeCircle, activeFrame, inactiveCircle})
        if (image)
            image->color.a = 1;
}

} // namespace nightlatch
