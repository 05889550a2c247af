/*
 * Implements the minimap interface by storing blips without drawing them. Create makes and owns
 * each blip and returns a reference, which stays valid until DestroyBlip or ClearBlips deletes it.
 */
#pragma once

#include "Game/Interfaces/World/IMinimapController.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace nightlatch {

/// Keeps the markers of a scene without a minimap, so that whoever marks something need not care whether anybody sees
/// it.
class UnseenMinimap final : public Owner, public IMinimapController
{
public:
    ITextBlip& CreateTextBlip() override { return Create<ITextBlip>(); }
    IIconBlip& CreateIconBlip() override { return Create<IIconBlip>(); }
    IConeBlip& CreateConeBlip() override { return Create<IConeBlip>(); }
    IAreaBlip& CreateAreaBlip() override { return Create<IAreaBlip>(); }
    void DestroyBlip(IBlip& blip) override
    {
        // Casts across to the other base of the same object, since the list holds Owner pointers.
        // A blip that is no Owner gives null, which matches no entry.
        const Owner* const doomed = dynamic_cast<Owner*>(&blip);
        std::erase_if(_blips, [doomed](const auto& each) { return each.get() == doomed; });
    }
    void ClearBlips() override { _blips.clear(); }
    void MoveToBack(IBlip&) override {}
    void BringToFront(IBlip&) override {}

private:
    template <class Blip>
    Blip& Create()
    {
        // Joins Owner to the requested interface, so that one list can own blips of all four
        // kinds.
        struct Unseen final : Owner, Blip
        {
        };
        auto blip = std::make_unique<Unseen>();
        // Taken before the pointer is moved away; the blip itself stays put on the heap when the
        // vector grows.
        Blip& created = *blip;
        _blips.push_back(std::move(blip));
        return created;
    }
    std::vector<std::unique_ptr<Owner>> _blips;
};

} // namespace nightlatch
