/*
 * Builds and compares the prompts shown for things in reach. Enabled makes a complete info,
 * Disabled reuses it and flips the state, and the With methods change the info in place and return
 * it so that calls can be chained. Callbacks are tied to the life of an owner before they are
 * stored.
 */
#include "Data/Interactions/InteractionInfo.h"

#include <tuple>

namespace nightlatch {

namespace {

// The life is taken now but tested at each call, so a callback whose owner has ended does nothing.
// The callback must not be empty, since the wrapper calls it unchecked.
std::function<void()> While(const Owner& owner, std::function<void()> callback)
{
    return [life = owner.life(), callback = std::move(callback)] {
        if (life)
            callback();
    };
}

} // namespace

void InteractionInfo::describe(Description& d)
{
    d.runtime(NAMED(state, icon, description, caption));
}

InteractionInfo InteractionInfo::Enabled(InteractionIcon icon, LocalizedThing description, LocalizedThing caption)
{
    InteractionInfo info;
    info.state = InteractionState::Enabled;
    info.icon = icon;
    info.description = std::move(description);
    info.caption = std::move(caption);
    return info;
}

InteractionInfo InteractionInfo::Disabled(InteractionIcon icon, LocalizedThing description, LocalizedThing caption)
{
    // MakeDisabled returns a reference to the temporary, which is copied into the result before
    // the temporary ends.
    return Enabled(icon, std::move(description), std::move(caption)).MakeDisabled();
}

InteractionInfo& InteractionInfo::WithEnabled(bool enabled)
{
    // Passing false does not hide the prompt: even an info in the state None becomes Disabled,
    // which is shown.
    state = enabled ? InteractionState::Enabled : InteractionState::Disabled;
    return *this;
}

InteractionInfo& InteractionInfo::WithIcon(InteractionIcon icon)
{
    this->icon = icon;
    return *this;
}

InteractionInfo& InteractionInfo::WithDescription(LocalizedThing description)
{
    this->description = std::move(description);
    return *this;
}

InteractionInfo& InteractionInfo::WithCaption(LocalizedThing caption)
{
    this->caption = std::move(caption);
    return *this;
}

InteractionInfo& InteractionInfo::WithSkillRequirement(SkillRequirement requirement)
{
    skillRequirement = std::move(requirement);
    return *this;
}

InteractionInfo& InteractionInfo::WithValueInfo(ValueInfo info)
{
    valueInfo = info;
    return *this;
}

InteractionInfo& InteractionInfo::OnHideInfo(const Owner& owner, std::function<void()> callback)
{
    onHideInfo = While(owner, std::move(callback));
    return *this;
}

InteractionInfo& InteractionInfo::OnRefused(const Owner& owner, std::function<void()> callback)
{
    onRefused = While(owner, std::move(callback));
    return *this;
}

bool InteractionInfo::operator==(const InteractionInfo& other) const
{
    const auto looks = [](const InteractionInfo& info) {
        // The callbacks are left out, as two std::function objects cannot be compared. A new field
        // that changes the look must be added here, or prompts that differ only in it will count
        // as equal.
        return std::tie(info.state, info.icon, info.description, info.caption, info.skillRequirement, info.valueInfo);
    };
    return looks(*this) == looks(other);
}

} // namespace nightlatch
