#pragma once

#include "XGUI/Names/XNames.h"
#include "engine/scene/component.h"

namespace nightlatch {

class XButton;
class XFrame;
class XPopup;
class XSelectable;
class XToggle;

/// Gives an element of the interface a name by which code and graphs find it: the tutorial points at "HUD/Backpack", a
/// badge remembers that "HUD/Phone/Missions" has something new. Many elements may share a name, such as the exit button
/// of every frame.
///
///     if (XIdentifier* bag = XIdentifier::Get(XIdentifierNames::HUD_Backpack))
///         bag->find<XButton>()->...
class XIdentifier final : public Component
{
public:
    XIdentifierName identifierName;

    /// Of those with the name the one at `index`, in the order in which they became active; none if there are not so
    /// many. Inactive ones count by the order in which they were made.
    static XIdentifier* Get(const XIdentifierName& name, std::size_t index = 0, bool includeInactive = false);
    /// The list itself: it changes as elements come and go.
    static const std::vector<Ref<XIdentifier>>& GetList(const XIdentifierName& name, bool includeInactive = false);

    /// Of an element; empty if it has none.
    static std::string NameOf(const Object& element);

    // What else the element is; or none.
    nightlatch::XButton* XButton() const;
    nightlatch::XToggle* XToggle() const;
    nightlatch::XSelectable* XSelectable() const;
    nightlatch::XPopup* XPopup() const;
    nightlatch::XFrame* XFrame() const;

    void describe(Description& d);

protected:
    void onCreated() override;
    void onEnabled() override;
    void onDisabled() override;
    void onDestroyed() override;
};

} // namespace nightlatch
