/*
 * Turns two independent flags, selected and highlighted, into the colour and visibility of one
 * outline. Select, Deselect and SetHighlight store their flag and leave the rest to UpdateOutline,
 * which works from both flags, so they may come in any order.
 */
#include "Game/Controllers/Interactions/OutlineSelectionProvider.h"

#include "Configurations/WorldConfiguration.h"
#include "Game/Controllers/Interactions/ColorFill.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/outline.h"

namespace nightlatch {

void OutlineSelectionProvider::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(outline, colorFill));
    d.computed<&OutlineSelectionProvider::Selected>();
    d.computed<&OutlineSelectionProvider::Highlighted>();
    d.operation<&OutlineSelectionProvider::SetHighlight>();
    d.operation<&OutlineSelectionProvider::AddRenderersToOutlineable>();
}

void OutlineSelectionProvider::FindOutline()
{
    if (!outline)
        outline = object().find<Outline>();
}

void OutlineSelectionProvider::onStarted()
{
    FindOutline();
    // Flags set before the outline was found take effect here.
    UpdateOutline();
}

void OutlineSelectionProvider::Select()
{
    _selected = true;
    UpdateOutline();
}

void OutlineSelectionProvider::Deselect()
{
    _selected = false;
    UpdateOutline();
}

void OutlineSelectionProvider::SetHighlight(bool highlighted)
{
    // Stores the new value and compares the old one, so a repeated call does not start the colour
    // fill again.
    if (std::exchange(_highlighted, highlighted) == highlighted)
        return;
    UpdateOutline();
    if (!colorFill)
        return;
    if (highlighted)
        colorFill->Highlight();
    else
        colorFill->StopHighlight();
}

void OutlineSelectionProvider::UpdateOutline()
{
    if (!outline)
        return;
    // With both flags set the select colour wins; Deselect then brings back the highlight colour.
    if (_selected || _highlighted)
        outline->color = _selected ? worldConfiguration->OutlineColorSelect : worldConfiguration->OutlineColorHighlight;
    outline->setEnabled(_selected || _highlighted);
}

void OutlineSelectionProvider::AddRenderersToOutlineable(const std::vector<Ref<MeshRenderer>>& renderers)
{
    // May be called before onStarted, so it looks for the outline itself.
    FindOutline();
    if (outline)
        outline->add(renderers);
}

} // namespace nightlatch
