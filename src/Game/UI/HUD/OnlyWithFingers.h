#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"

namespace nightlatch {

/// Shows its object only to those who play with fingers, or only to all others.
class OnlyWithFingers final : public Component
{
public:
    void describe(Description& d);

protected:
    void onCreated() override;

private:
    bool isOpposite = false;
};

} // namespace nightlatch
