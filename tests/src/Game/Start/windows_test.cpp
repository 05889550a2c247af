/*
 * Checks the prefabs of the windows as content: what the databases list must have the component of
 * its kind, and controls must be large enough to touch. The fixture registers the types and
 * gathers the names of the canvases, and the tests then walk the databases. A new frame or popup
 * is therefore covered by both tests as soon as it has its entry.
 */
#include "Game/Start/GameTypes.h"
#include "XGUI/Internal/XInternalDatabases.h"
#include "XGUI/Nametags/XNametag.h"
#include "XGUI/Tooltips/XTooltip.h"
#include "XGUI/Windows/XFrame.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/XCanvas.h"
#include "engine/core/runtime.h"
#include "engine/scene/object_template.h"
#include "engine/stage/stage.h"
#include "engine/ui/controls.h"
#include "engine/ui/interface.h"

#include <gmock/gmock.h>

using namespace nightlatch;

namespace {

struct GameWindows : testing::Test
{
    Runtime runtime;
    std::vector<XCanvasName> canvases{{}}; // frames name none

    GameWindows()
    {
        registerEngineTypes(the<Types>());
        RegisterGameTypes(the<Types>());
        for (const XCanvas* const canvas : ObjectTemplate::load("ui/windows/canvases")->object().allBelow<XCanvas>())
            canvases.push_back(canvas->canvasName);
    }

    // Checks one kind of window. The database must not be empty, or the loop would pass without
    // having looked at anything.
    template <class View, class Database>
    void Check()
    {
        EXPECT_THAT(canvases, testing::Contains(the<Database>().targetCanvas));
        EXPECT_FALSE(the<Database>().Entries.empty());
        for (const auto& [name, prefab] : the<Database>().Entries) {
            const Object& object = ObjectTemplate::load(prefab)->object();
            EXPECT_TRUE(object.find<View>()) << name << ": " << prefab;
        }
    }
};

TEST_F(GameWindows, AreWhatTheirNamesPromise)
{
    Check<XFrame, XFrameInternalDatabase>();
    Check<XPopup, XPopupInternalDatabase>();
    Check<XTooltip, XTooltipInternalDatabase>();
    Check<XNametag, XNametagInternalDatabase>();
}

/// What a finger reaches of a control: all that catches it, and is not part of another one.
void Reach(const Object& object, Vec2& low, Vec2& high)
{
    const Graphic* const graphic = object.find<Graphic>();
    const RectTransform* const place = object.find<RectTransform>();
    if (place && graphic && graphic->catchesPointer) {
        const auto corners = place->worldCorners();
        // The box can only grow. It comes in turned inside out, and the first graphic that catches
        // the pointer replaces both corners.
        low = {std::min(low.x, corners[0].x), std::min(low.y, corners[0].y)};
        high = {std::max(high.x, corners[2].x), std::max(high.y, corners[2].y)};
    }
    // A child with a click handler is left out with all that is below it, since a touch there
    // belongs to that control.
    for (const auto& below : object.children())
        if (!below->find<PointerClickHandler>())
            Reach(*below, low, high);
}

TEST_F(GameWindows, HaveNothingTooSmallForAThumb)
{
    constexpr float Thumb = 88; // 9 mm on a phone of 6 inches
    std::vector<std::string> prefabs{"ui/hud", "ui/hud_at_home"};
    for (const auto& [name, prefab] : the<XFrameInternalDatabase>().Entries)
        prefabs.push_back(prefab);
    for (const auto& [name, prefab] : the<XPopupInternalDatabase>().Entries)
        prefabs.push_back(prefab);
    for (const std::string& prefab : prefabs) {
        Object& canvas = Object::create("Canvas");
        canvas.add<Canvas>();
        Object& window = ObjectTemplate::load(prefab)->instantiate(&canvas);
        const auto elements = window.allBelow<RectTransform>();
        // Held by Refs in a list of their own and tested before use, because switching one on may
        // destroy another.
        for (const Ref<RectTransform>& element : std::vector<Ref<RectTransform>>(elements.begin(), elements.end()))
            if (element)
                element->object().setActive(true);
        // Sizes can be measured only after the layout has settled with all the parts switched on.
        the<Interface>().settle();
        for (PointerClickHandler* const control : window.allBelow<PointerClickHandler>()) {
            const Object& object = dynamic_cast<Component&>(*control).object();
            Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
            Reach(object, low, high);
            // Nothing caught the pointer, so low is still 1e9 and high -1e9, and there is no size
            // to judge.
            if (low.x >= high.x) // it waits for its first use
                continue;
            // The shorter side decides: 200 by 60 fails. Half a unit is left for rounding, so 87.5
            // passes.
            EXPECT_GE(std::min(high.x - low.x, high.y - low.y), Thumb - 0.5f) << prefab << ": " << object.name;
        }
        canvas.destroyNow();
    }
}

} // namespace
