/*
 * Pins down the small utilities by their exact results, edge cases included: logging, version
 * numbers, short ids, a weighted list, text compression, flags and Unix time. Each test stands
 * alone, and the logger's is the one that sets up a Runtime, since it listens to the engine log
 * too. Some results depart from common conventions, such as a pre-release that sorts after its
 * release.
 */
#include "Utils/Flags.h"
#include "Utils/Logger.h"
#include "Utils/OrderedList.h"
#include "Utils/SemVersion.h"
#include "Utils/ShortGuid.h"
#include "Utils/SimpleStringCompressor.h"
#include "Utils/UnixTime.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"

#include <gmock/gmock.h>

using namespace nightlatch;
using testing::ElementsAre;

TEST(Logger, WritesWhatItsChannelsLetThrough)
{
    Runtime runtime;
    Owner listener;
    std::vector<std::string> written, heard;
    the<Log>().written.connect(listener, [&](const LogEntry& entry) { written.push_back(entry.text); });
    Logger::Instance().OnLog.connect(listener,
                                     [&](Channel, Priority, const std::string& text) { heard.push_back(text); });

    Logger::Log(Channel::Architecture, "door {0} of {1}", {"1", "2"});
    Logger::Instance().SetChannels(Channel::Architecture | Channel::SDK);
    // A message with several channels needs all of them on; UI is off here, so it is dropped.
    Logger::Log(Channel::Architecture | Channel::UI, "not all of its channels are on");
    Logger::Log(Channel::SDK, Priority::FatalError, "no store");
    Logger::Instance().ResetChannels();
    Logger::Assert(true, "true");
    Logger::Log(Channel::Animation, Priority::Warning, "has no colour");

    EXPECT_THAT(heard, ElementsAre("<b><color=maroon>[Architecture] </color></b> <color=white>door 1 of 2</color>",
                                   "[SDK] no store",
                                   "<b><color=black>[Animation] </color></b> <color=orange>has no colour</color>"));
    // The missing colour is reported to the engine log just before the message itself and does not
    // reach OnLog, so written has one entry more than heard.
    EXPECT_THAT(written, ElementsAre(heard[0], heard[1], "Please add colour for channel Animation", heard[2]));
}

TEST(SemVersion, HasItsOwnOrder)
{
    // A pre-release comes after its plain version here, since 2 means 2.0.0. Numeric parts compare
    // as numbers, so 2 is before 10, and capitals come before small letters.
    const char* const ascending[] = {"1.2.3",   "1.2.4",   "1.3",       "2",       "2.0.0-2", "2.0.0-10",
                                     "2.0.0-B", "2.0.0-a", "2.0.0-a.1", "2.0.0-b", "2.0.1"};
    for (std::size_t i = 1; i < std::size(ascending); ++i)
        EXPECT_LT(SemVersion::Parse(ascending[i - 1]), SemVersion::Parse(ascending[i])) << ascending[i];

    EXPECT_EQ(SemVersion(1, 0, 0, "", "1"), SemVersion(1, 0, 0, "", "2"));
    const SemVersion one(1, 0, 0, "1"), sameNumber(1, 0, 0, "01");
    EXPECT_EQ(one.CompareTo(sameNumber), 0);
    // The operator is stricter than CompareTo: 1 and 01 compare as equal numbers but differ as
    // text.
    EXPECT_FALSE(one <= sameNumber);
    EXPECT_FALSE(SemVersion() == SemVersion(0, 0, 0));
}

TEST(SemVersion, ReadsLeniently)
{
    // Missing, empty or too large numbers after the first become 0, and a stray character or a
    // fourth number is dropped.
    const std::pair<const char*, const char*> cases[] = {
        {"10.20.30-rc.1+build.5", "10.20.30-rc.1+build.5"},
        {"1", "1.0.0"},
        {"1..3", "1.0.3"},
        {"1.2.3.4", "1.2.3"},
        {"1.2-beta", "1.2.0-beta"},
        {"1.2x", "1.2.0"},
        {"1.2.3+b", "1.2.3+b"},
        {"1.99999999999", "1.0.0"},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(SemVersion::Parse(text).ToString(), expected) << text;
    // The first number has to start the text and fit, so 99999999999 fails here, while a second
    // number of that size became 0 above.
    for (const char* wrong : {"", "x.1", "v1.2", "-1", "99999999999"})
        EXPECT_FALSE(SemVersion::TryParse(wrong)) << wrong;
}

TEST(ShortGuid, HasAShortAndALongText)
{
    EXPECT_EQ(ShortGuid().Value(), std::string(22, 'A'));
    const ShortGuid id("c9a646d3-9c61-4cb7-bfcd-ee2522c8f633");
    EXPECT_EQ(id.Value(), "00amyWGct0y_ze4lIsj2Mw");
    EXPECT_EQ(ShortGuid(id.Value()), id);
    const ShortGuid random = ShortGuid::NewGuid();
    EXPECT_EQ(ShortGuid(random.Value()), random);
    EXPECT_FALSE(random == ShortGuid::NewGuid());

    EXPECT_EQ(ShortGuid(""), ShortGuid());
    EXPECT_THROW(ShortGuid("?"), std::invalid_argument);
    EXPECT_THROW(ShortGuid::Decode(std::string(21, 'A')), std::invalid_argument);
    EXPECT_FALSE(ShortGuid::TryParse(std::string(21, 'A') + "?"));
}

TEST(OrderedList, PutsANewValueInFrontOfTheFirstEqualWeightItMeets)
{
    OrderedList<char> list;
    list.Add('c', 5);
    list.Add('a', 1);
    list.Add('b', 3);
    EXPECT_THAT(std::vector<char>(list.begin(), list.end()), ElementsAre('a', 'b', 'c'));

    OrderedList<char> equal;
    for (const char c : {'A', 'B', 'C', 'D', 'E'})
        equal.Add(c, 0);
    // With equal weights a new value goes in front of the middle element, so the list grows as A,
    // BA, CBA, CDBA, CEDBA.
    EXPECT_THAT(std::vector<char>(equal.begin(), equal.end()), ElementsAre('C', 'E', 'D', 'B', 'A'));
    equal.Add('A', 7);
    EXPECT_TRUE(equal.Remove('A'));
    EXPECT_FALSE(equal.Remove('A'));
    EXPECT_EQ(equal.PopFirst(), 'C');
    // One Remove was enough although A was added twice; that left C, E, D and B, and taking C
    // leaves three.
    EXPECT_EQ(equal.Count(), 3u);
}

TEST(SimpleStringCompressor, GivesPlainCharacters)
{
    const std::string text = "Zamknięte drzwi. " + std::string(1000, 'a');
    const std::string packed = SimpleStringCompressor::Compress(text);
    EXPECT_LT(packed.size(), 100u);
    EXPECT_EQ(SimpleStringCompressor::Decompress(packed), text);
    EXPECT_EQ(SimpleStringCompressor::Decompress(SimpleStringCompressor::Compress("")), "");
    // A fixed packed text catches a change of format that the round trips above would miss, as
    // they pack and unpack with the same code.
    EXPECT_EQ(SimpleStringCompressor::Decompress(
                  "H4sIAAAAAAACA4tiSGTIZchmyGPIZJBkLGFIZVBgSGEoYqhiKAeKKDDY3hC8CwB74y1EJAAAAA=="),
              "Zamknięte drzwi 🔑");
    EXPECT_THROW(SimpleStringCompressor::Decompress("abcd"), std::runtime_error);
}

enum class Side { None = 0, Left = 1, Right = 2, All = 3 };
constexpr Side operator|(Side a, Side b)
{
    return Side(int(a) | int(b));
}

TEST(Flags, SelectedItems)
{
    EXPECT_TRUE(Contains(Channel::Lua | Channel::AI, Channel::AI));
    EXPECT_FALSE(Contains(Channel::Lua | Channel::AI, Channel::AI | Channel::UI));
    EXPECT_THAT(GetAllSelectedItems(Channel::Lua | Channel::AI), ElementsAre(Channel::Lua, Channel::AI));
    // None is listed as well, since a value of 0 has no bit that could be missing.
    EXPECT_THAT(GetAllSelectedItems(Side::All), ElementsAre(Side::None, Side::Left, Side::Right, Side::All));
}

TEST(UnixTime, CountsFromTheEpoch)
{
    EXPECT_EQ(UnixTime::FromUnixTime(0, false), DateTime::of(1970, 1, 1));
    const DateTime date = UnixTime::FromUnixTime(1999, false, true);
    EXPECT_EQ(UnixTime::ToUnixTime(date), 1);
    EXPECT_EQ(UnixTime::ToUnixTime(date, true), 1999);
    // 1999 ms less 3 s is -1.001 s, which is cut towards zero to -1 and not rounded down to -2.
    EXPECT_EQ(UnixTime::ToUnixTime(date - TimeSpan::seconds(3)), -1);
    EXPECT_EQ(UnixTime::ToUnixTime(UnixTime::FromUnixTime(1'750'000'000, true)), 1'750'000'000);
}
