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

} // namespace
