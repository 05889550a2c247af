/*
 * Checks the binary form of objects: what WriteObject and WriteModels put out, and what ReadObject
 * and ReadModels make of it. Most cases write one object, read the bytes into another and compare
 * the fields. Fields are matched by the names given in describe(), so two structs with different
 * fields can stand for two states of one class. For whole models, the FieldKind passed to both
 * sides decides which fields travel.
 */
#include "TestModels.h"

#include "Database/ObjectStream.h"
#include "Database/StoredTypes.h"
#include "engine/core/dates.h"

using namespace nightlatch;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr FieldKind everything = FieldKind::Authored | FieldKind::Saved;

struct Note
{
    std::string text;
    // Starts at 7 and not 0, so that a field left alone can be told from one that was reset.
    std::int32_t number = 7;
    void describe(Description& d) { d.authored(NAMED(text, number)); }
};

/// The same class as it was in an earlier version.
struct OldNote
{
    // A float where Note has an integer, so the stored value must be refused and stepped over.
    float number = 3.5f;
    // Stands before text on purpose of order: the reader has to skip a whole list of structs
    // correctly to find text behind it.
    std::vector<Vec3i> gone{{1, 2, 3}};
    // Texts are stored with two bytes per unit. The last character here needs two such units, the
    // others one each.
    std::string text = "héllo €𝄞";
    void describe(Description& d) { d.authored(NAMED(number, gone, text)); }
};

} // namespace

TEST_F(Database, ObjectsAreStoredAsTheFormatSays)
{
    const Note note{"ab", -2};
    const Bytes bytes = WriteObject(&note);
    // The literals with zero bytes pass their length, as std::string would otherwise stop at the
    // first zero. The text "ab" appears as its length 2 in four bytes, then two bytes for each
    // letter; the number -2 appears as fe ff ff ff, lowest byte first.
    const std::string expected = std::string("\x02\x2f\0\0\0\0", 6) + spell("Data.Note, Data") +
                                 std::string("\0\0\0\0", 4) +                                      //
                                 '\x27' + spell("text") + std::string("\x01\x02\0\0\0a\0b\0", 9) + //
                                 '\x17' + spell("number") + "\xfe\xff\xff\xff" + '\x05';
    EXPECT_EQ(std::string(bytes.begin(), bytes.end()), expected);
}

TEST_F(Database, ModelsComeBackFromTheirBytes)
{
    const auto kind = DB::Static().Insert(make<Tool>("hammer"));
    const auto tool = DB::Dynamic().Instantiate(*kind);
    tool->price.set(-5);
    tool->places.add({1, -2, 3});
    // Needs more than 32 bits, so a value cut short on the way would be noticed.
    tool->uses[ToolKind::Lockpick] = std::int64_t{1} << 40;
    const auto drill = make<PowerTool>("drill");
    drill->charge.set(0.5f);
    // Assigning a property shares its value instead of copying it. Both prices are now one value
    // of -5, and reading has to restore that sharing as well as the number.
    drill->price = tool->price;
    drill->displayName = LocalizedThing("Items.drill");
    drill->levels = {3, 1};
    drill->kind.set(ToolKind::Crowbar);
    drill->sound.SetId("boom");

    // Ids travel along with the saved fields, which is what lets the models read back equal the
    // originals.
    const auto saved = ReadModels(WriteModels({tool, drill}, FieldKind::Saved), FieldKind::Saved);
    ASSERT_THAT(saved, ElementsAre(tool, drill));
    const auto toolBack = saved[0].as<Tool>();
    const auto drillBack = saved[1].as<PowerTool>();
    EXPECT_EQ(toolBack->price.get(), -5);
    EXPECT_THAT(toolBack->places.items(), ElementsAre(Vec3i{1, -2, 3}));
    EXPECT_EQ(toolBack->uses.at(ToolKind::Lockpick).get(), std::int64_t{1} << 40);
    EXPECT_EQ(toolBack->baseModel, *kind);
    EXPECT_EQ(drillBack->charge.get(), 0.5f);
    EXPECT_TRUE(drillBack->price.isSameAs(toolBack->price)) << "shared before, shared again";
    EXPECT_TRUE(drillBack->baseModel.isNone());
    EXPECT_EQ(drillBack->name.get(), "") << "authored fields are not saved";

    // With both kinds the authored fields return too, and a null note stays null. The empty log at
    // the end shows that no field was refused or unknown.
    const auto whole = ReadModels(WriteModels({drill}, everything), everything)[0].as<PowerTool>();
    EXPECT_EQ(whole->name.get(), "drill");
    EXPECT_EQ(whole->displayName, drill->displayName);
    EXPECT_EQ(whole->levels, drill->levels);
    EXPECT_EQ(whole->kind.get(), ToolKind::Crowbar);
    EXPECT_EQ(whole->sound.Id(), "boom");
    EXPECT_FALSE(whole->note);
    EXPECT_TRUE(log.empty());
}

TEST_F(Database, AClassMayLoseAndChangeFields)
{
    const OldNote old;
    Bytes bytes = WriteObject(&old);
    Note note;
    ReadObject(&note, bytes);
    EXPECT_EQ(note.text, old.text);
    EXPECT_EQ(note.number, 7);
    // Messages come in the order in which the fields were stored. number keeps its 7, gone is
    // dropped, and text is still read in full after both.
    EXPECT_THAT(log, ElementsAre("Note.number does not take what was stored.", "Note has no field gone any more."));
}

TEST_F(Database, NumbersAreStoredSideBySide)
{
    struct Before
    {
        PropertyList<int> numbers = PropertyList<int>({1, -2, 3}); // one after the other
        void describe(Description& d) { d.authored(NAMED(numbers)); }
    };
    struct After
    {
        std::vector<int> numbers;
        void describe(Description& d) { d.authored(NAMED(numbers)); }
    };
    const Before before;
    After after, again;
    ReadObject(&after, WriteObject(&before));
    EXPECT_THAT(after.numbers, ElementsAre(1, -2, 3));
    const Bytes bytes = WriteObject(&after);
    // The count 3 and the element size 4 come first, then the numbers as 12 bytes in a row. The
    // vector reads this form as well as the one that PropertyList writes.
    const char raw[] = "\x08\x03\0\0\0\x04\0\0\0\x01\0\0\0\xfe\xff\xff\xff\x03\0\0\0\x05\x05";
    // Leaves out the zero that ends the literal, which is not part of the expected bytes.
    EXPECT_THAT(std::string(bytes.begin(), bytes.end()), testing::EndsWith(std::string(raw, sizeof raw - 1)));
    ReadObject(&again, bytes);
    EXPECT_EQ(again.numbers, after.numbers);
}

TEST_F(Database, AValueOutlivesTheFirstOfItsFields)
{
    struct Before
    {
        // Both properties share one value, which is first met under gone. After has no such field,
        // but the value must still be read, or kept would be left without its 5.
        Property<int> gone = 5, kept = gone;
        void describe(Description& d) { d.authored(NAMED(gone, kept)); }
    };
    struct After
    {
        Property<int> kept;
        void describe(Description& d) { d.authored(NAMED(kept)); }
    };
    const Before before;
    After after;
    ReadObject(&after, WriteObject(&before));
    EXPECT_EQ(after.kept.get(), 5);
}

TEST_F(Database, DatesKeepTheirKind)
{
    struct Dates
    {
        std::vector<DateTime> dates;
        TimeSpan span;
        void describe(Description& d) { d.authored(NAMED(dates, span)); }
    };
    const DateTime noon = DateTime::of(2026, 5, 1, 12);
    // The first three dates have the same ticks and differ in kind alone.
    const Dates before{{noon, {noon.ticks, DateKind::Utc}, {noon.ticks, DateKind::Local}, DateTime::min},
                       TimeSpan::minutes(-2)};
    Dates after;
    ReadObject(&after, WriteObject(&before));
    EXPECT_EQ(after.dates, before.dates);
    // Checked separately, so that the result does not hang on whether == looks at the kind.
    EXPECT_EQ(after.dates[2].kind, DateKind::Local);
    EXPECT_EQ(after.span, before.span);
}

TEST_F(Database, DamagedBytesAreAnErrorAtWorst)
{
    const auto tool = make<PowerTool>("drill");
    tool->displayName = LocalizedThing("Items.drill");
    tool->places.add({1, 2, 3});
    tool->uses[ToolKind::None] = 4;
    // Adds a value with two holders to the bytes, so damage can also hit what ties them together.
    tool->price = tool->count;
    const Bytes good = WriteModels({tool, make<Sound>("boom")}, everything);
    const auto read = [](const Bytes& bytes) {
        try {
            // Changed bytes may still read as something valid, so both a result and a standard
            // exception are accepted. A crash, or an exception of another kind, still fails the
            // case.
            ReadModels(bytes, everything);
        } catch (const std::exception&) {
        }
    };
    for (std::size_t length = 0; length < good.size(); ++length) {
        // Each cut, from no bytes at all to one byte short, has to be noticed and reported as a
        // runtime_error.
        EXPECT_THROW(ReadModels({good.data(), length}, everything), std::runtime_error);
        for (const int change : {1, 2, 0x80, 0xff}) {
            Bytes bad = good;
            // Flips the lowest bit, the next one, the highest or all eight. A byte of 0x02 becomes
            // 0x03, 0x00, 0x82 and 0xfd in turn.
            bad[length] = std::uint8_t(bad[length] ^ change);
            read(bad);
        }
    }
}
