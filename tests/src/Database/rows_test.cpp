#include "TestModels.h"

#include "Database/FileDatabaseProvider.h"
#include "Database/JsonExtensions.h"
#include "Database/SqlModelConverter.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"

using namespace nightlatch;
using testing::ElementsAre;
using testing::HasSubstr;

TEST_F(Database, TablesAlsoGoThroughRows)
{
    the<Folders>().player = folder;
    const auto hammer = DB::Static().Insert(make<Tool>("hammer"));
    hammer->displayName = LocalizedThing("Items.hammer");
    hammer->kind.set(ToolKind::Crowbar);
    hammer->sound.SetId("boom");
    hammer->levels = {1, 2};
    EXPECT_EQ(toJson(ModelProcessor(FieldKind::Authored).ToDictionary(*hammer)),
              "{\"id\":\"" + hammer->Id() +
                  "\",\"name\":\"hammer\",\"displayName\":\"Items.hammer\",\"icon\":\"\",\"kind\":1,"
                  "\"sound\":\"boom\",\"levels\":[1,2],\"note\":null}");

    hammer->places.add({1, -2, 3});
    const ModelProcessor saved(FieldKind::Saved), authored(FieldKind::Authored);
    EXPECT_THAT(toJson(saved.ToDictionary(*hammer)), HasSubstr("\"places\":[\"{|x|:1,|y|:-2,|z|:3}\"]"));
    EXPECT_EQ(saved.Deserialize(saved.ToDictionary(*hammer), classOf<Tool>()).as<Tool>()->places[0], (Vec3i{1, -2, 3}));
    for (const char* text : {"Hammer", "2.5 inches", "=", ""}) {
        const auto nail = make<Tool>("nail");
        nail->displayName = LocalizedThing::MakeCustom(text);
        const auto back = authored.Deserialize(authored.ToDictionary(*nail), classOf<Tool>()).as<Tool>();
        EXPECT_EQ(back->displayName, nail->displayName);
    }

    FileDatabaseProvider provider;
    const Task<bool> save = provider.Save(folder + "/static_tools", DB::Static().ToDict(), true);
    const Task<bool> refused = provider.Save(folder + "/../evil", {}, false);
    the<Workers>().finish();
    EXPECT_TRUE(save.get());
    EXPECT_FALSE(refused.get());
    EXPECT_FALSE(provider.LoadCached(folder + "/static_tools", "").get()) << "that is no address";
    DB::Static().InitializeEmpty();
    DB::Static().Insert(make<Tool>("old"));
    EXPECT_TRUE(DB::LoadFromBytes("static_tools", readFileNow(folder + "/static_tools")));
    ASSERT_THAT(DB::Static().GetModels<Tool>(), ElementsAre(hammer)) << "the rows replace all of the class";
    const auto back = DB::Static().GetModels<Tool>()[0];
    EXPECT_EQ(back->kind.get(), ToolKind::Crowbar);
    EXPECT_EQ(back->displayName, hammer->displayName);
    EXPECT_EQ(back->levels, hammer->levels);
    EXPECT_FALSE(DB::LoadFromBytes("tools", {}));
    EXPECT_TRUE(
        DB::LoadFromBundle({{"db/static_tools.bytes", 0, readFileNow(folder + "/static_tools")}, {"tools", 0, {}}}));
    EXPECT_THAT(ModelProcessor::GetListOfDynamicFields(classOf<Tool>()),
                ElementsAre("isUnique", "baseModel", "price", "amount", "places", "uses"));

    the<Folders>().shipped = folder;
    DB::Static().SaveDirect(folder);
    DB::Static().InitializeEmpty();
    EXPECT_TRUE(DB::Static().LoadSync());
    EXPECT_THAT(DB::Static().GetModels<Tool>(), ElementsAre(hammer));

    JsonExtensions::SerializeToFileCompressed(Value::List{1, "nail"}, folder + "/list.gz");
    EXPECT_EQ(toJson(JsonExtensions::DeserializeFromFileCompressed(folder + "/list.gz")), "[1,\"nail\"]");
    EXPECT_EQ(JsonExtensions::JsonEscape("6\""), "\"6\\\"\"");

    const SqlModelConverter sql{ModelProcessor(FieldKind::Authored)};
    EXPECT_THAT(sql.CreateTableSchema(classOf<Sound>()),
                ElementsAre("CREATE TABLE IF NOT EXISTS Sound (\"id\" TEXT UNIQUE);",
                            "ALTER TABLE Sound ADD COLUMN name TEXT ;", "ALTER TABLE Sound ADD COLUMN volume REAL ;"));
    EXPECT_EQ(sql.InsertQuery(*make<Sound>("boom")).text,
              "INSERT OR REPLACE INTO Sound (id, name, volume) VALUES (@p0, @p1, @p2);");
}
