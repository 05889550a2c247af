#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"

namespace nightlatch {

class XIdentifier;

/// What views and controls have in common: a name of their own in the interface.
class XBaseBehaviour : public Component
{
public:
    /// The one on the same object if none is named.
    Ref<XIdentifier> SelfIdentifier;
    /// Its name, for signals; empty without one.
    std::string IdentifierName() const;

    void describe(Description& d);

protected:
    void onCreated() override; // overrides call it
};

} // namespace nightlatch
