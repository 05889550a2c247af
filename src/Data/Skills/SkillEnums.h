#pragma once

namespace nightlatch {

/// The trees that skills stand in. Some of them also have an energy of their own.
enum class SkillCategory {
    Burglary,
    Hacking,
    Electronics,
    CarStealing,
    JewelryDisassembly,
    Chance,
    Agility,
    SafeCracking,
    Focus,
    Misc,
    NONE = 99,
};

enum class NumberRequirementType { Experience };

} // namespace nightlatch
