/*
 * Pulses the fill of an Outline between two configured colours. Highlight clears the outline and
 * starts LerpColor, which fades, rests, flips colorState and calls itself again until
 * StopHighlight kills the pulse.
 */
#include "Game/Controllers/Interactions/ColorFill.h"

#include "Configurations/WorldConfiguration.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/outline.h"

namespace nightlatch {

void ColorFill::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(outline, tutorialIndicator3D));
    d.operation<&ColorFill::Highlight>();
    d.operation<&ColorFill::ForceHighglight>();
    d.operation<&ColorFill::StopHighlight>();
    d.operation<&ColorFill::AddRenderersToOutlineable>();
}

void ColorFill::FindOutline()
{
    if (!outline)
        outline = object().findBelow<Outline>();
}

void ColorFill::Highlight()
{
    FindOutline();
    _forceOutline = false;
    if (outline) {
        outline->setEnabled(true);
        outline->color = outline->fill = {0, 0, 0, 0};
        LerpColor();
    }
    if (tutorialIndicator3D)
        tutorialIndicator3D->setActive(true);
}

void ColorFill::ForceHighglight()
{
    Highlight();
    // Set after Highlight, which resets it. The first round has begun by then, so the flag first
    // counts in the second.
    _forceOutline = true;
}

void ColorFill::StopHighlight()
{
    _forceOutline = false;
    _pulse.kill();
    // Only the fill is cleared; the outline stays enabled.
    if (outline)
        outline->fill = {0, 0, 0, 0};
    if (tutorialIndicator3D)
        tutorialIndicator3D->setActive(false);
}

void ColorFill::AddRenderersToOutlineable(const std::vector<Ref<MeshRenderer>>& renderers)
{
    FindOutline();
    if (outline)
        outline->add(renderers);
}

void ColorFill::LerpColor()
{
    if (!outline)
        return;
    if (_forceOutline)
        outline->setEnabled(true);
    const WorldConfiguration& world = *worldConfiguration;
    const Color to = colorState ? world.OutlineFillLowColorHighlight : world.OutlineFillHighColorHighlight;
    // One half fades and the other rests. A configured 0 is raised to 0.1, so each half lasts 0.05
    // and the endless rounds keep some length.
    const float half = std::max(world.OutlineFillTransitionTime, 0.1f) / 2;
    auto fill = change(
        *outline, [shown = outline] { return shown->fill; }, [shown = outline](Color color) { shown->fill = color; },
        to);
    // A repeated Highlight must not leave two pulses writing the same fill.
    _pulse.kill();
    _pulse = Sequence()
                 .append(std::move(fill), half, world.OutlineFillEaseIn)
                 .pause(half)
                 .call([this] {
                     colorState = !colorState;
                     LerpColor();
                 })
                 .play(*this);
}

} // namespace nightlatch
