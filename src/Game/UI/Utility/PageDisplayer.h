#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"

namespace nightlatch {

class XButton;
class XSelectable;

/// One page of several, with a dot for each and two buttons that lead around in a circle.
class PageDisplayer final : public ArchitectureBehaviour
{
public:
    /// Within what there is.
    void SetPage(int page);
    void MoveLeft() { SetPage(Page > 0 ? Page - 1 : Count() - 1); }
    void MoveRight() { SetPage(Page < Count() - 1 ? Page + 1 : 0); }
    int Count() const { return int(pages.size()); }

    void describe(Description& d);

protected:
    void onStarted() override;

private:
    std::vector<Ref<Object>> pages;
    Ref<XSelectable> indicator; // of which each dot is a copy
    Ref<XButton> buttonLeft, buttonRight;

    std::vector<Ref<XSelectable>> _indicators;
    int Page = 0;
};

} // namespace nightlatch
