/*
 * Builds a small interface from JSON and sends pointer events to it, without the rest of the game.
 * A test calls Create with its elements, reaches their components by path through At, and acts on
 * them with Tap or Press. Callbacks made by Note append words to a shared log, and TakeLog hands
 * that log over and empties it, so one string comparison checks both what happened and in which
 * order.
 */
#pragma once

#include "Architecture/Signal/SignalBus.h"
#include "XGUI/RegisterTypes.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/building.h"
#include "engine/scene/scenes.h"
#include "engine/ui/components.h"
#include "engine/ui/interface.h"
#include "engine/ui/pointers.h"
#include "engine/ui/rect_transform.h"

#include <gmock/gmock.h>

namespace nightlatch {

/// A canvas with elements, on a screen of 1280 x 720.
struct XGUITest : testing::Test
{
    // First member, so it exists before the constructor body asks for services and before the
    // members of derived fixtures are made.
    Runtime runtime;

    XGUITest()
    {
        registerInterfaceTypes(the<Types>());
        RegisterXGUITypes(the<Types>());
        the<Interface>();
    }
    // Ends the scenes while the runtime member still lives. Members of derived fixtures are
    // already destroyed at this point.
    ~XGUITest() override { the<Scenes>().end(); }

    // Takes one or more JSON objects separated by commas, which become the children of a single
    // Canvas. Settling at the end means that layout can be read directly afterwards.
    void Create(const std::string& elements)
    {
        the<Scenes>().loadNow("test",
                              parseJson("[{ \"name\": \"Canvas\", \"components\": { \"Canvas\": {} }, \"children\": [" +
                                        elements + "] }]"));
        the<Interface>().settle();
    }
    // The path starts below the Canvas. Both the object and its component must exist, because the
    // results of the lookups are dereferenced unchecked.
    template <class T>
    T& At(const std::string& path)
    {
        return *the<Scenes>().findPath("Canvas/" + path)->find<T>();
    }

    /// A finger on the middle of an element: down, up and so a click.
    void Tap(const std::string& path)
    {
        Press(path, PointerEvent::Down);
        Press(path, PointerEvent::Up);
    }
    void Press(const std::string& path, PointerEvent::Kind kind)
    {
        // Earlier changes may have moved the element, so layout is settled before its centre is
        // read.
        the<Interface>().settle();
        const Vec3 place = At<RectTransform>(path).worldCenter();
        the<Pointers>().handle({kind, true, 7, {place.x, place.y}, {}});
    }

    /// What happened, in order.
    std::string log;
    // Keeps the bare pointer, so the text must outlive the callback, as a string literal does. The
    // space added after it separates the entries.
    std::function<void()> Note(const char* text)
    {
        return [this, text] { log += std::string(text) + ' '; };
    }
    std::string TakeLog() { return std::exchange(log, {}); }
};

} // namespace nightlatch
