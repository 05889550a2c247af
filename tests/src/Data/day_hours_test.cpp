/*
 * Checks opening hours: reading them from short text, asking whether a moment lies inside and how
 * long that stays so, writing them back, and storing them as JSON in a row.
 */
#include "Data/World/DayHours.h"
#include "Data/World/NPC.h"
#include "Database/ModelProcessor.h"
#include "TestData.h"

using namespace nightlatch;

TEST(DayHours, TellWhetherAndForHowLong)
{
    DayHours hours;
    readShort(hours, "08:00-12:00, 14:00 - 18:00");
    // A span includes its start but not its end: at 08:00 four hours are left until 12:00, while
    // at 12:00 it is two hours until 14:00. After the last span the wait runs over midnight, so
    // 18:00 gives 14 hours until 08:00.
    const struct
    {
        int hour, minute;
        bool contains;
        TimeSpan left;
    } cases[] = {
        {7, 0, false, TimeSpan::hours(1)},   {8, 0, true, TimeSpan::hours(4)},
        {12, 0, false, TimeSpan::hours(2)},  {13, 59, false, TimeSpan::minutes(1)},
        {18, 0, false, TimeSpan::hours(14)}, {23, 30, false, TimeSpan::hours(8.5)},
    };
    for (const auto& [hour, minute, contains, left] : cases) {
        const DateTime now = DateTime::of(2026, 5, 1, hour, minute);
        EXPECT_EQ(hours.Check(now).contains, contains) << hour;
        EXPECT_EQ(hours.Check(now).leftToChange, left) << hour;
        // Without spans nothing changes, and a whole day is given as the time left.
        EXPECT_FALSE(DayHours().Check(now).contains);
        EXPECT_EQ(DayHours().Check(now).leftToChange, TimeSpan::days(1));
    }
}

TEST(DayHours, AreWrittenAsTheyAreSaid)
{
    for (const char* text : {"", "22:00-24:00", "08:00-12:00, 14:05-18:00"}) {
        DayHours hours;
        readShort(hours, text);
        EXPECT_EQ(shortOf(hours), text);
    }
    // 24:00 is a valid end, but one minute later is not, and text left over after a good span is
    // refused as well.
    for (const char* wrong :
         {"8", "08:00", "08:00-", "08:60-10:00", "08:00-24:01", "-1:00-02:00", "08:00-09:00;", "08:00-09:00, x"}) {
        DayHours hours;
        EXPECT_THROW(readShort(hours, wrong), std::invalid_argument) << wrong;
    }
}

TEST_F(Data, HoursStandInRowsAsJson)
{
    const ModelPtr<NPC> npc = make<NPC>(), other = make<NPC>();
    readShort(npc->availabilityHours, "08:00-12:30");
    const Field& field = *classOf<NPC>().field("availabilityHours");
    const Value row = ModelProcessor::GetFieldValue(*npc, field);
    EXPECT_EQ(row.text(), R"({"spans":[{"start":{"hour":8,"minute":0},"end":{"hour":12,"minute":30}}]})");
    // The second NPC gets its hours from the row alone, so equality shows that nothing is lost
    // either way.
    EXPECT_TRUE(ModelProcessor::SetFieldValue(*other, field, row));
    EXPECT_EQ(other->availabilityHours, npc->availabilityHours);
}
