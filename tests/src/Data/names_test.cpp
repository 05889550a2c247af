/*
 * Reads names from content text, writes them back and compares the results with names built in
 * code. The helper expects the text to survive the round trip unchanged, then hands the name over,
 * so a test line checks both the reading and the value.
 */
#include <gtest/gtest.h>

#include "Backend/Store/IAPKey.h"
#include "Data/Utility/StringName.h"
#include "XGUI/Names/XFrameNames.h"
#include "XGUI/Names/XPopupNames.h"
#include "engine/core/content.h"
#include "engine/core/runtime.h"

using namespace nightlatch;

namespace {

/// From content, and written again.
template <class Name>
Name read(const char* text)
{
    Name name;
    readValue(typeOf<Name>, &name, text, "test", "name");
    EXPECT_EQ(writeValue(typeOf<Name>, &name), Value(text));
    return name;
}

} // namespace

TEST(Names, AreTheirTexts)
{
    const Runtime runtime;
    EXPECT_EQ(read<XFrameName>("Main Menu"), XFrameName(XFrameNames::MainMenu));
    EXPECT_FALSE(read<XPopupName>("generic ok") == XPopupName(XPopupNames::GenericOk));
    EXPECT_EQ(read<IAPKey>("diamonds_100").Id(), "diamonds_100");
    IAPKey quoted;
    // The short form is given the text with its quotes still on, and the key has to come out
    // without them.
    readShort(quoted, "\"diamonds_100\"");
    EXPECT_EQ(quoted, IAPKey("diamonds_100"));

    EXPECT_EQ(read<StringName>("shelf"), StringName("shelf"));
    EXPECT_FALSE(read<StringName>("=shelf") == StringName("shelf")) << "a custom name is none of the known ones";
    EXPECT_EQ(read<StringName>("=shelf").Value(), "shelf");
}
