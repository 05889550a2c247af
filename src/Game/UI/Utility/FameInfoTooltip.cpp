/*
 * Fills a tooltip with the localized status, title and description of a fame rank, using keys
 * built from the rank's own name.
 */
#include "Game/UI/Utility/FameInfoTooltip.h"

#include "Database/LocalizedThing.h"

namespace nightlatch {

void FameInfoTooltip::describe(engine::Description& d)
{
    XTooltipBehaviour::describe(d);
    d.runtime(NAMED(Rank, Status, Title, Description));
}

void FameInfoTooltip::SetFame(FameRank rank)
{
    Rank.set(rank);
    std::string name = textOf(rank);
    // The keys want a small first letter: a rank called Abc reads fame_abc_title.
    name[0] = char(std::tolower(name[0]));
    const auto text = [&](const char* part) { return LocalizedThing("Tooltip", "fame_" + name + part); };
    Status.set(text("_status"));
    Title.set(text("_title"));
    Description.set(text("_desc"));
    RefreshBinders(*this); // a tooltip that comes back has the template's texts again
}

} // namespace nightlatch
