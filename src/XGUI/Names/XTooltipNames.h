#pragma once

#include "XGUI/Names/XNames.h"

/// The kinds of tooltips.
namespace nightlatch::XTooltipNames {

inline constexpr XTooltipName::Constant FameInfoTooltip{"Fame Info Tooltip"};
inline constexpr XTooltipName::Constant GenericTooltip{"Generic Tooltip"};

} // namespace nightlatch::XTooltipNames
