/*
 * Shows one page object at a time and marks its dot. At the start it copies the indicator once for
 * each page, connects the buttons that exist and opens the first page. Later moves wrap around at
 * the ends and then go through SetPage, which sets pages and dots together.
 */
#include "Game/UI/Utility/PageDisplayer.h"

#include "XGUI/XButton.h"
#include "engine/scene/object.h"

namespace nightlatch {

void PageDisplayer::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(pages, indicator, buttonLeft, buttonRight));
    d.runtime(NAMED(Page));
    d.operation<&PageDisplayer::SetPage>();
    d.operation<&PageDisplayer::MoveLeft>();
    d.operation<&PageDisplayer::MoveRight>();
}

void PageDisplayer::onStarted()
{
    if (indicator) {
        Object& dot = indicator->object();
        for (int i = 0; i < Count(); ++i)
            _indicators.emplace_back(dot.clone(dot.parent()).find<XSelectable>());
        // Hidden only after the copying; this dot itself stands for no page.
        dot.setActive(false);
    }
    if (buttonLeft)
        buttonLeft->onClick.engineEvent.connect(*this, [this] { MoveLeft(); });
    if (buttonRight)
        buttonRight->onClick.engineEvent.connect(*this, [this] { MoveRight(); });
    SetPage(0);
}

void PageDisplayer::SetPage(int page)
{
    // Of three pages, 7 becomes 2. With no pages the inner result is -1, and the outer max makes
    // it 0.
    Page = std::max(0, std::min(page, Count() - 1));
    for (int i = 0; i < Count(); ++i)
        pages[std::size_t(i)]->setActive(i == Page);
    for (int i = 0; i < int(_indicators.size()); ++i)
        _indicators[std::size_t(i)]->setInteractable(i == Page);
}

} // namespace nightlatch
