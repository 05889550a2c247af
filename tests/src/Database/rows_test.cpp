/*
 * Checks the other ways in which models travel: as rows of named values, as table files, as JSON
 * and as SQL statements. A ModelProcessor turns a model into a row and back, limited to the
 * FieldKind it was given, and the JSON and SQL converters are built on one. FileDatabaseProvider
 * and the load functions of DB carry rows for whole tables. Some of the work runs in the
 * background, so the cases let the workers finish or advance the frame before they take a result.
 */
#include "TestModels.h"

#include "Database/FileDatabaseProvider.h"
#include "Database/JsonExtensions.h"
#include "Database/ObjectStream.h"
#include "Database/SqlModelConverter.h"
#include "engine/core/dates.h"
#include "engine/core/frame.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"

#include <fstream>
#include <sstream>

using namespace nightlatch;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Ingredient
{
    std::string name;
    int grams = 0;
    // Lets whole lists of ingredients be compared after a round trip.
    bool operator==(const Ingredient&) const = default;
    void describe(Description& d) { d.authored(NAMED(name, grams)); }
};

// Has a field for each of many value types, so that one class exercises the conversions in both
// directions.
struct Recipe : Model
{
    std::vector<Ingredient> ingredients;
    bool isSweet = true;
    Property<int> minutes = 20;
    Property<float> price;
    Property<std::string> group; // which SQL takes for a word of its own
    Property<ToolKind> tool;
    DateTime written;
    Vec3i place;
    Color icing;
    std::vector<int> steps;
    ModelReference<Sound> bell;
    SpriteRef picture;

    void describe(Description& d)
    {
        Model::describe(d);
        d.authored(NAMED(ingredients, isSweet, minutes, price, group, tool, written, place, icing, bell, picture));
        // Order{1} moves steps to the front of the processor's fields, although it is described
        // last.
        d.authored(NAMED(steps)).mark(Order{1});
    }
};

} // namespace

TEST_F(Database, TablesAlsoGoThroughRows)
{
    the<Folders>().player = folder;
    const auto hammer = DB::Static().Insert(make<Tool>("hammer"));
    hammer->displayName = LocalizedThing("Items.hammer");
    hammer->kind.set(ToolKind::Crowbar);
    hammer->sound.SetId("boom");
    hammer->levels = {1, 2};
    // The id leads and the authored fields follow as described. Crowbar is written as its number
    // 1, a null note is kept as null, and saved fields such as price are absent.
    EXPECT_EQ(toJson(ModelProcessor(FieldKind::Authored).ToDictionary(*hammer)),
              "{\"id\":\"" + hammer->Id() +
                  "\",\"name\":\"hammer\",\"displayName\":\"Items.hammer\",\"icon\":\"\",\"kind\":1,"
                  "\"sound\":\"boom\",\"levels\":[1,2],\"note\":null}");

    hammer->places.add({1, -2, 3});
    const ModelProcessor saved(FieldKind::Saved), authored(FieldKind::Authored);
    // A vector inside a row becomes a text in which bars stand for the quotation marks: {1, -2, 3}
    // turns into {|x|:1,|y|:-2,|z|:3}.
    EXPECT_THAT(toJson(saved.ToDictionary(*hammer)), HasSubstr("\"places\":[\"{|x|:1,|y|:-2,|z|:3}\"]"));
    EXPECT_EQ(saved.Deserialize(saved.ToDictionary(*hammer), classOf<Tool>()).as<Tool>()->places[0], (Vec3i{1, -2, 3}));
    // Entries are written as plain keys such as Items.hammer, so custom texts have to stay
    // distinct from them. "2.5 inches" has a dot just as a key does, and an empty custom text is
    // not the same as no text.
    for (const char* text : {"Hammer", "2.5 inches", "=", ""}) {
        const auto nail = make<Tool>("nail");
        nail->displayName = LocalizedThing::MakeCustom(text);
        const auto back = authored.Deserialize(authored.ToDictionary(*nail), classOf<Tool>()).as<Tool>();
        EXPECT_EQ(back->displayName, nail->displayName);
    }

    FileDatabaseProvider provider;
    const Task<bool> save = provider.Save(folder + "/static_tools", DB::Static().ToDict(), true);
    // The path climbs out of the folder. The task ends with false and does not throw.
    const Task<bool> refused = provider.Save(folder + "/../evil", {}, false);
    // Both saves run on the workers, so their results are taken after this.
    the<Workers>().finish();
    EXPECT_TRUE(save.get());
    EXPECT_FALSE(refused.get());
    EXPECT_FALSE(provider.LoadCached(folder + "/static_tools", "").get()) << "that is no address";
    DB::Static().InitializeEmpty();
    DB::Static().Insert(make<Tool>("old"));
    // The part of the name before the underscore picks the table, here Static. The bare name
    // "tools" below picks none and is refused.
    EXPECT_TRUE(DB::LoadFromBytes("static_tools", readFileNow(folder + "/static_tools")));
    ASSERT_THAT(DB::Static().GetModels<Tool>(), ElementsAre(hammer)) << "the rows replace all of the class";
    const auto back = DB::Static().GetModels<Tool>()[0];
    EXPECT_EQ(back->kind.get(), ToolKind::Crowbar);
    EXPECT_EQ(back->displayName, hammer->displayName);
    EXPECT_EQ(back->levels, hammer->levels);
    EXPECT_FALSE(DB::LoadFromBytes("tools", {}));
    std::ifstream stream(folder + "/static_tools");
    EXPECT_TRUE(DB::LoadFromStream("static_tools", stream));
    // The load above has read the stream, so it goes back to the start before it is used again.
    stream.seekg(0);
    EXPECT_TRUE(DB::Static().FetchFromStream(stream, FetchType::Replace));
    EXPECT_TRUE(provider.LoadSync(folder + "/static_tools")->contains("Tool"));
    // A path and an extension around the name do no harm, and the entry that fits no table does
    // not spoil the result for the other.
    EXPECT_TRUE(
        DB::LoadFromBundle({{"db/static_tools.bytes", 0, readFileNow(folder + "/static_tools")}, {"tools", 0, {}}}));
    EXPECT_THAT(ModelProcessor::GetListOfDynamicFields(classOf<Tool>()),
                ElementsAre("isUnique", "baseModel", "price", "amount", "places", "uses"));

    // LoadSync() reads from the shipped folder, so that has to point to where SaveDirect() writes.
    the<Folders>().shipped = folder;
    DB::Static().SaveDirect(folder);
    DB::Static().InitializeEmpty();
    EXPECT_TRUE(DB::Static().LoadSync());
    EXPECT_THAT(DB::Static().GetModels<Tool>(), ElementsAre(hammer));
    std::ifstream whole(folder + "/Static.bin");
    EXPECT_TRUE(DB::Static().LoadDirect(whole, FetchType::Replace));
    replaceFile(folder + "/rows.bin", FileDatabaseProvider::Serialize(DB::Static().ToDict()));
    DB::Static().InitializeEmpty();
    // The name is given without its extension and leads to rows.bin.
    const Task<bool> load = DB::Static().Load("rows");
    the<Workers>().finish();
    EXPECT_TRUE(load.get());
    EXPECT_THAT(DB::Static().GetModels<Tool>(), ElementsAre(hammer));
    replaceFile(folder + "/empty", "");
    const auto empty = provider.Load("file://" + folder + "/empty");
    // This load moves on with the frames and not with the workers' finish(), so the loop advances
    // time in steps of 0.02 until it is done.
    while (!empty.isDone())
        the<Frame>().advance(0.02f);
    // A further message follows this one, hence the second from the end. With fewer than two
    // messages the index wraps to a huge number and at() throws, so the case still fails cleanly.
    EXPECT_EQ(log.at(log.size() - 2), "Null download data?");
    // Static alone was saved, so there is no Templates.bin to find.
    EXPECT_FALSE(DB::Templates().LoadDirect().get());
    EXPECT_EQ(log.back(), "Unable to find path: " + folder + "/Templates.bin");

    JsonExtensions::SerializeToFileCompressed(Value::List{1, "nail"}, folder + "/list.gz");
    EXPECT_EQ(toJson(JsonExtensions::DeserializeFromFileCompressed(folder + "/list.gz")), "[1,\"nail\"]");
    EXPECT_EQ(JsonExtensions::JsonEscape("6\""), "\"6\\\"\"");

    const SqlModelConverter sql{ModelProcessor(FieldKind::Authored)};
    // The table is created with its id alone, and each further field is added by a statement of
    // its own. The unique id is what makes INSERT OR REPLACE overwrite a row instead of adding a
    // second.
    EXPECT_THAT(sql.CreateTableSchema(classOf<Sound>()),
                ElementsAre("CREATE TABLE IF NOT EXISTS Sound (\"id\" TEXT UNIQUE);",
                            "ALTER TABLE Sound ADD COLUMN name TEXT ;", "ALTER TABLE Sound ADD COLUMN volume REAL ;"));
    EXPECT_EQ(sql.InsertQuery(*make<Sound>("boom")).text,
              "INSERT OR REPLACE INTO Sound (id, name, volume) VALUES (@p0, @p1, @p2);");
}

TEST_F(Database, ARowTakesWhatPeopleWrite)
{
    types.add<Recipe>();
    const ModelProcessor processor(FieldKind::Authored);
    const auto cake = make<Recipe>("cake");
    // Bars and quotation marks are the very characters that the text form of nested values
    // exchanges, so a name holding either must come back unchanged.
    cake->ingredients = {{"milk | water", 200}, {"\"eggs\"", 3}};
    cake->tool.set(ToolKind(77));
    const auto back = processor.Deserialize(processor.ToDictionary(*cake), classOf<Recipe>()).as<Recipe>();
    EXPECT_EQ(back->ingredients, cake->ingredients);
    EXPECT_EQ(back->tool.get(), ToolKind(77)) << "a kind that this version does not know";
    EXPECT_EQ(processor.GetFields(classOf<Recipe>())[0]->name, "steps");

    // Each case sets one field from a loosely typed value and gives the form it then has in a row.
    // Text and numbers convert both ways, quotation marks around an id are removed, and #ff0033
    // becomes 255, 0, 51 with a full alpha of 255. What cannot be converted sets an empty value:
    // "many" gives 0 and not the 5 from the case before.
    const struct
    {
        const char* field;
        Value value;
        const char* expected; // as it stands in rows
    } cases[] = {{"minutes", "5", "5"},
                 {"minutes", 5.0, "5"},
                 {"minutes", "many", "0"},
                 {"minutes", true, "1"},
                 {"isSweet", "false", "false"},
                 {"price", "2.5", "2.5"},
                 {"group", 12, "\"12\""},
                 {"group", "12", "\"12\""},
                 {"tool", "1", "1"},
                 {"written", "86400", "86400"},
                 {"place", "{|x|:1,|y|:2,|z|:3}", "\"{|x|:1,|y|:2,|z|:3}\""},
                 {"icing", "{|r|:255,|g|:0,|b|:51,|a|:255}", R"("{|r|:255,|g|:0,|b|:51,|a|:255}")"},
                 {"icing", "#ff0033", R"("{|r|:255,|g|:0,|b|:51,|a|:255}")"}, // as rows were before
                 {"bell", "\"ring\"", "\"ring\""},
                 {"picture", "\"cake\"", "\"cake\""},
                 {"steps", "[1, 2]", "[1,2]"},
                 {"steps", 7, "[]"},
                 {"ingredients", Value::List{"{|name|:|oats|,|grams|:40}"}, // as rows were before
                  R"([{"name":"oats","grams":40}])"}};
    for (const auto& [field, value, expected] : cases) {
        EXPECT_TRUE(ModelProcessor::SetFieldValue(*cake, field, value)) << field;
        // Reads the field back through the same conversion that writes rows, so both directions
        // are covered.
        EXPECT_EQ(toJson(ModelProcessor::GetFieldValue(*cake, *classOf<Recipe>().field(field))), expected) << field;
    }
    // A row without an id still makes a model, but it is logged.
    EXPECT_TRUE(processor.Deserialize({{"group", "Soup"}}, classOf<Recipe>()));
    // Three messages in all: the two values that could not be converted and the missing id. The
    // other conversions are silent.
    EXPECT_THAT(log, ElementsAre(HasSubstr("Recipe.minutes"), HasSubstr("Recipe.steps"),
                                 HasSubstr("Empty guid in deserialization??")));
    // An empty value and an unknown field are both turned down with false.
    EXPECT_FALSE(ModelProcessor::SetFieldValue(*cake, "minutes", Value()));
    EXPECT_FALSE(ModelProcessor::SetFieldValue(*cake, "calories", 5));
}

TEST_F(Database, ListsOfDataAlsoGoThroughRows)
{
    using Tools = DataList<ModelReference<Tool>>;
    const auto hammer = DB::Static().Insert(make<Tool>("hammer"));
    const auto tools = DB::DataLists().Insert(make<Tools>("tools"));
    tools->list = {ModelReference<Tool>(hammer)};
    // Each element type makes a list class of its own, so this one has to be registered for its
    // rows to be matched to it.
    types.add<Tools>();
    const Bytes bytes = FileDatabaseProvider::Serialize(DB::DataLists().ToDict());
    DB::DataLists().InitializeEmpty();
    EXPECT_TRUE(DB::LoadFromBytes("datalists_tools", bytes));
    ASSERT_EQ(DB::DataLists().GetModels<Tools>().size(), 1u);
    EXPECT_THAT(DB::DataLists().GetModels<Tools>()[0]->list, ElementsAre(ModelReference<Tool>(hammer)));
    TableForm unknown;
    // The subscript alone creates an entry, for a class that is not registered. Loading such a
    // table gives false.
    unknown["Gone"];
    EXPECT_FALSE(DB::LoadFromBytes("datalists_tools", FileDatabaseProvider::Serialize(unknown)));

    // As files were before.
    struct StoredTable
    {
        std::map<std::string, std::string> rows;
        void describe(Description& d) { d.authored(NAMED(rows)); }
    };
    // Here the rows of a class are one JSON text, where the present form holds them as values.
    // Loading accepts both. 0.25 has an exact float form, so comparing with == below is sound.
    const StoredTable old{{{"Sound", R"([{"id":"boom","volume":0.25}])"}}};
    EXPECT_TRUE(DB::LoadFromBytes("static_sounds", WriteObject(&old)));
    EXPECT_EQ(DB::Static().GetModelByGuid<Sound>("boom")->volume, 0.25f);
}

TEST_F(Database, ToolsReadModelsAsJsonAndAskThemWithSql)
{
    // The apostrophe would end a text in SQL and the double quotes one in JSON, so the name tests
    // both ways out.
    const auto boom = make<Sound>("boom's \"end\"");
    boom->volume = 0.5f;
    const JsonModelConverter converter{ModelProcessor(FieldKind::Authored)};
    std::stringstream stream;
    // The model is wrapped as a value inside a map and a list; WriteJson() replaces it with its
    // row, wherever it is nested, before anything is serialized.
    JsonExtensions::SerializeCompressed(converter.WriteJson(Value::Map{{"sounds", Value::List{Value::of(*boom)}}}),
                                        stream);
    const Value json = JsonExtensions::DeserializeCompressed(stream);
    const auto back = converter.ReadJson(json.find("sounds")->list()[0], classOf<Sound>()).as<Sound>();
    ASSERT_EQ(back, boom);
    EXPECT_EQ(back->volume, 0.5f);
    EXPECT_FALSE(converter.ReadJson({}, classOf<Sound>()));

    struct Folder : SqlDatabase
    {
        std::string DbPath() const override { return path + '/'; }
        std::string path;
    } database;
    // Sets the path and creates the folder in one step, both before Open() needs them.
    makeFolder(database.path = folder);
    database.Open("models", true);
    // Opened as read only, the database refuses a statement that writes, returns false and logs
    // the query.
    EXPECT_FALSE(database.Execute({"CREATE TABLE Sound (id);", {}}));
    EXPECT_THAT(
        log,
        ElementsAre("SqlDatabase is Read Only and you are trying to write to it! (Query: CREATE TABLE Sound (id);)"));
    database.Open("models", false);
    const SqlModelConverter sql{ModelProcessor(FieldKind::Authored)};
    for (const Class* type : {&classOf<Sound>(), &classOf<Recipe>()})
        for (const std::string& statement : sql.CreateTableSchema(*type))
            EXPECT_TRUE(database.Execute({statement, {}}));
    EXPECT_TRUE(database.Execute(sql.InsertQuery(*make<Recipe>("cake"))));
    EXPECT_TRUE(database.Execute(sql.InsertQuery(*boom)));
    EXPECT_TRUE(database.Execute(sql.InsertQuery(*boom))) << "in the place of the first";
    database.End();
    // Takes nothing but a 1.
    EXPECT_TRUE(database.Execute({"CREATE TABLE Proof (found CHECK (found = 1));", {}}));
    // Expects one row although boom was inserted twice. The name goes in as a parameter, so its
    // quotation marks need no escaping.
    EXPECT_TRUE(database.Execute({"INSERT INTO Proof SELECT count(*) FROM Sound WHERE name = @name AND volume = 0.5;",
                                  {{"@name", boom->name.get()}}}));
    // No sound has a volume of 1, so the count is 0 and the insert fails. With true as the last
    // argument the failure is not logged, and the log still holds just the message from the read
    // only attempt.
    EXPECT_FALSE(database.Execute({"INSERT INTO Proof SELECT count(*) FROM Sound WHERE volume = 1;", {}}, true));
    EXPECT_EQ(log.size(), 1u);
}
