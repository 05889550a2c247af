/*
 * Declares the pointer service, which stores nothing and reads the input anew at each call. The
 * interface position is the screen position sent through the conversion, so the two cannot drift
 * apart.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game.Common/Interfaces/IPointerMonitor.h"

namespace nightlatch {

class PointerMonitor final : public Owner, public IPointerMonitor, public ILifetime
{
public:
    Vec2 PointerScreenPosition() const override;
    Vec2 PointerUIPosition() const override { return ConvertScreenToUIPosition(PointerScreenPosition()); }
    Vec2 UIResolution() const override;
    Vec2 ConvertScreenToUIPosition(Vec2 position) const override;
    Vec2 ConvertUIToScreenPosition(Vec2 position) const override;

    Task<> Initialize() override { return doneTask(); }
    void Dispose() override {}
    void describe(Description& d);
};

} // namespace nightlatch
