#pragma once

#include "Data/Interactions/InteractionEnums.h"
#include "Data/Items/ItemEnums.h"
#include "Database/LocalizedThing.h"
#include "Database/ModelReference.h"

#include <functional>
#include <optional>

namespace nightlatch {

class SkillTemplate;

/// What an item weighs and brings.
struct ValueInfo
{
    ItemWeightType weight = ItemWeightType::None;
    int experience = 0;
    int price = 0;

    bool operator==(const ValueInfo&) const = default;
};

/// What the player must know and have before he can do something.
struct SkillRequirement
{
    TemplateReference<SkillTemplate> skill = nullptr;
    bool skillRequirementMet = false;
    bool usableItemRequirementMet = false;   // the item that the skill uses up
    bool requiredItemRequirementMet = false; // the one without which it is no use
    LocalizedThing learnText = "Interaction.learn_to_unlock";
    LocalizedThing getText = "Interaction.get_to_interact";

    bool operator==(const SkillRequirement&) const = default;
};

/// The prompt for the thing that the player looks at: an icon, what can be done, and the name of the thing.
///
///     return InteractionInfo::Enabled(InteractionIcon::Open, InteractionName::TapToOpen, door.displayName)
///         .WithEnabled(!isJammed);
struct InteractionInfo
{
    InteractionState state = InteractionState::None;
    InteractionIcon icon = InteractionIcon::None;
    LocalizedThing description; // what can be done
    LocalizedThing caption;     // the thing, or empty
    std::optional<SkillRequirement> skillRequirement;
    std::optional<ValueInfo> valueInfo;
    std::function<void()> onHideInfo; // called when another prompt takes its place
    std::function<void()> onRefused;  // called for a tap while it is disabled, and says why; or none

    static InteractionInfo Enabled(InteractionIcon icon, LocalizedThing description, LocalizedThing caption = {});
    static InteractionInfo Disabled(InteractionIcon icon, LocalizedThing description, LocalizedThing caption = {});

    // Each changes this info.
    InteractionInfo& WithEnabled(bool enabled);
    InteractionInfo& MakeEnabled() { return WithEnabled(true); }
    InteractionInfo& MakeDisabled() { return WithEnabled(false); }
    InteractionInfo& WithIcon(InteractionIcon icon);
    InteractionInfo& WithDescription(LocalizedThing description);
    InteractionInfo& WithCaption(LocalizedThing caption);
    InteractionInfo& WithSkillRequirement(SkillRequirement requirement);
    InteractionInfo& WithValueInfo(ValueInfo info);
    // Dropped when the owner ends before.
    InteractionInfo& OnHideInfo(const Owner& owner, std::function<void()> callback);
    InteractionInfo& OnRefused(const Owner& owner, std::function<void()> callback);

    void describe(Description& d);

    /// Whether both look the same.
    bool operator==(const InteractionInfo& other) const;
};

} // namespace nightlatch
