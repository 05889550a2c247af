#pragma once

#include "Game/UI/Base/XBaseViewBehaviour.h"

namespace nightlatch {

/// Takes the labels away that have nothing to say.
class GenericTooltipController final : public XTooltipBehaviour
{
public:
    void describe(Description& d) { XTooltipBehaviour::describe(d); }

protected:
    void onLateUpdate() override;
};

} // namespace nightlatch
