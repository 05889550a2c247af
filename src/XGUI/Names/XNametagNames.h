#pragma once

#include "XGUI/Names/XNames.h"

/// The kinds of labels that float over things of the world.
namespace nightlatch::XNametagNames {

inline constexpr XNametagName::Constant FloatingText{"Floating Text"};
inline constexpr XNametagName::Constant IndicatorNametag{"Indicator Nametag"};

} // namespace nightlatch::XNametagNames
