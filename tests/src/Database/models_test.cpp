/*
 * Checks how models are compared, found in tables, referenced, copied and turned into text. The
 * cases put models into the shared tables behind DB and then look them up by id, name or class, or
 * through a reference that searches by its id. They count on tables that begin empty, and they
 * compare the messages in the fixture's log word for word, so an added or reworded message fails
 * them.
 */
#include "TestModels.h"

#include "engine/files/files.h"

using namespace nightlatch;
using testing::ElementsAre;
using testing::HasSubstr;

TEST_F(Database, ModelsAreTheSameByTheirId)
{
    const auto a = make<Tool>("a"), b = make<Tool>("b");
    EXPECT_EQ(a->Id().size(), 22u);
    EXPECT_NE(a, b);
    // Pointers to models compare by id. a and b remain two objects, yet they become equal as soon
    // as b takes the id of a.
    b->SetId(a->Id());
    EXPECT_EQ(a, b);
    EXPECT_EQ(ModelReference<Tool>(a), *b);
    EXPECT_FALSE(ModelReference<Tool>() == *a);
    const auto odd = make<Tool>("odd");
    odd->SetId("no id");
    EXPECT_NE(odd, a) << "an invalid id is no error here";
}

TEST_F(Database, TablesListByExactClass)
{
    auto& table = DB::Dynamic();
    const auto hammer = table.Insert(make<Tool>("hammer"));
    const auto drill = table.Insert(make<PowerTool>("drill"));
    // The list takes the exact class, so the drill, a PowerTool, is left out. The search by id
    // below is wider: it accepts a derived class and gives null for an unrelated one.
    EXPECT_THAT(table.GetModels<Tool>(), ElementsAre(hammer));
    EXPECT_EQ(table.GetModelByGuid<Tool>(drill->Id()), drill);
    EXPECT_EQ(table.GetModelByGuid<Sound>(drill->Id()), nullptr);

    const auto other = make<PowerTool>("other");
    other->SetId(hammer->Id());
    // An id stands in a table once, so adding other drops the hammer. Both are equal by id, which
    // is why the lists by class are used to tell what happened: Tool loses its entry and PowerTool
    // gains one after the drill.
    table.AddModel(other);
    EXPECT_TRUE(table.GetModels<Tool>().empty()) << "replaced by a model of another class";
    EXPECT_THAT(table.GetModels<PowerTool>(), ElementsAre(drill, other));
}

TEST_F(Database, TheStaticTableFindsNamesInAnyCase)
{
    const auto first = DB::Static().Insert(make<Tool>("Shop Items"));
    DB::Static().Insert(make<Tool>("shop items"));
    // Both names match once case is ignored, and the one inserted first wins. The raw pointers are
    // compared to show that it is that very object.
    EXPECT_EQ(DB::Static().GetModelByName<Tool>("SHOP ITEMS").get(), first.get());
    EXPECT_EQ(DB::Static().GetModelByName<PowerTool>("shop items"), nullptr);
}

TEST_F(Database, ReferencesFindTheirModelAndKeepIt)
{
    const auto hammer = DB::Dynamic().Insert(make<Tool>("hammer"));
    ModelReference<Tool> reference(hammer->Id());
    std::vector<std::string> seen;
    // The observer is called at once with the current model, which gives the first entry in seen.
    reference.observe(owner, [&](const ModelPtr<Tool>& tool) { seen.push_back(tool ? tool->name.get() : "none"); });
    EXPECT_EQ(reference->name.get(), "hammer");
    // Deleting takes the hammer out of the table, but the reference has already found it and holds
    // on to it. Observers hear nothing of this: seen gets its second entry from SetModel(nullptr)
    // below.
    DB::Dynamic().Delete(*hammer);
    EXPECT_EQ(reference.Model(), hammer) << "once found it stays";
    // A copy shares its state with the original, while clone() makes a separate one. Emptying
    // reference therefore empties copy too, and apart still points to the hammer.
    const auto copy = reference;
    const auto apart = reference.clone();
    reference.SetModel(nullptr);
    EXPECT_TRUE(copy.Id().empty());
    EXPECT_EQ(apart, *hammer);
    EXPECT_THAT(seen, ElementsAre("hammer", "none"));
    // Reaching through an empty reference throws instead of following a null pointer. It is not
    // logged, unlike an id that is searched for and not found.
    EXPECT_THROW(reference->name.get(), std::logic_error);
    EXPECT_TRUE(log.empty());

    EXPECT_EQ(ModelReference<Tool>("nobody").Model(), nullptr);
    EXPECT_THAT(log, ElementsAre("Unable to find model by guid or model has wrong type: nobody Model = "));
}

TEST_F(Database, WhoObservesAReferenceHearsOfAModelThatComesLater)
{
    const auto hammer = make<Tool>("hammer");
    const ModelReference<Tool> reference(hammer->Id());
    std::vector<std::string> seen;
    reference.observe(owner, [&](const ModelPtr<Tool>& tool) { seen.push_back(tool ? tool->name.get() : "none"); });
    DB::Dynamic().Insert(hammer);
    // Finding the hammer is told once. The second call finds the same model again and adds nothing
    // to seen.
    reference.Model();
    reference.Model();
    EXPECT_THAT(seen, ElementsAre("none", "hammer"));
}

TEST_F(Database, TemplateAndListReferencesLookInTheirTables)
{
    const auto spare = DB::Templates().Insert(make<ToolTemplate>("spare"));
    const auto list = DB::DataLists().Insert(make<DataList<TemplateReference<ToolTemplate>>>("spares"));
    list->list.emplace_back(spare);
    list->list.emplace_back("nobody");
    const auto drill = make<ToolTemplate>("drill");
    drill->spares.SetId(list->Id());
    // An id without a template keeps its place as null, so positions and size still match the
    // stored list: two entries in, two out.
    EXPECT_THAT(drill->spares.ModelsList(), ElementsAre(spare, nullptr));
    EXPECT_EQ(drill->spares.ReactiveList().size(), 2u);
    EXPECT_EQ(DB::DataLists().GetByName<TemplateReference<ToolTemplate>>("Spares"), list);

    // The element type belongs to the class of the list. Asking for another one gives null and
    // logs the stored type first, then the one asked for.
    EXPECT_EQ(ListReference<int>(list->Id()).Model(), nullptr);
    EXPECT_THAT(log.back(),
                "Data List has wrong type = DataList<nightlatch::TemplateReference<nightlatch::ToolTemplate> > "
                "!= DataList<int>");
}

TEST_F(Database, ModelsMadeFromOthersShareWhatWasAuthored)
{
    const auto kind = DB::Static().Insert(make<Tool>("hammer"));
    kind->price.set(100);
    kind->levels = {1, 2};
    // Both instances get ids of their own but share the authored properties of kind. Other fields
    // start afresh, so price is 0 although kind has 100. An instance made from an instance still
    // counts as having the same base.
    const auto a = DB::Dynamic().Instantiate(*kind), b = ModelExtensions::Instantiate(*a);
    EXPECT_NE(a, b);
    EXPECT_TRUE(a->kind.isSameAs(kind->kind));
    EXPECT_EQ(b->levels, kind->levels);
    EXPECT_EQ(a->price.get(), 0);
    EXPECT_TRUE(a->IsRuntime() && a->IsSameBaseModel(*b) && a->IsSameBaseModel(*kind));
    EXPECT_TRUE(ModelReference<Tool>(a).IsInstanceOf(ModelReference<Tool>(kind)));

    a->price.set(7);
    a->places.add({1, 2, 3});
    // With true the remaining values are copied as well, so the price of 7 comes along. They are
    // copies, not shared: the changes made to copy below must not show in a.
    const auto copy = ModelExtensions::Instantiate(*a, true);
    EXPECT_EQ(copy->price.get(), 7);
    copy->price.set(8);
    copy->places.clear();
    copy->baseModel.SetModel(b);
    EXPECT_EQ(a->price.get(), 7);
    EXPECT_EQ(a->places.size(), 1u);
    EXPECT_EQ(a->baseModel, *kind);

    // A static model yields the same runtime model on each call, and a model that is already a
    // runtime one yields itself.
    EXPECT_EQ(ModelExtensions::Runtime(*kind), ModelExtensions::Runtime(*kind));
    EXPECT_EQ(ModelExtensions::Runtime(*a), a);
}

TEST_F(Database, TemporalModelsAreNotSaved)
{
    const auto kind = DB::Static().Insert(make<Tool>("hammer"));
    const auto tool = DB::Dynamic().InstantiateTemporal(*kind);
    EXPECT_TRUE(DB::Dynamic().ToList().empty());
    // Until it is saved, a temporal model is missing from ToList(). Saving works once; the second
    // call finds it no longer temporal, logs that and returns null. MakeTemporal refuses kind,
    // which lives in the static table.
    EXPECT_EQ(DB::Dynamic().SaveTemporal(*tool), tool);
    EXPECT_THAT(DB::Dynamic().ToList(), ElementsAre(tool));
    EXPECT_EQ(DB::Dynamic().SaveTemporal(*tool), nullptr);
    EXPECT_EQ(DB::Dynamic().MakeTemporal(*kind), nullptr);
    EXPECT_THAT(log, ElementsAre("This model is not temporal. WTH?",
                                 "This model is not registered. Did you use IntantiateTemporal?"));
}

TEST_F(Database, TextsAreEntriesOrCustom)
{
    EXPECT_EQ(LocalizedThing("A.").table, "A");
    EXPECT_THROW(LocalizedThing("A.B.C"), std::invalid_argument);
    LocalizedThing text;
    EXPECT_TRUE(text.IsEmpty());
    // Choosing custom text is enough to count as not empty, even before a text is given.
    text.SetUseCustom(true);
    EXPECT_FALSE(text.IsEmpty());
    EXPECT_EQ(LocalizedThing::MakeCustom("Hello").GetLocalizedString(), "Hello");

    the<Folders>().shipped = folder;
    replaceFile(folder + "/texts/languages.json", R"([{ "code": "en", "name": "English" }])");
    replaceFile(folder + "/texts/en/Items.json", R"({ "hammer": "Hammer", "two": "{count} of {item}" })");
    // Parameters fill the braces by name. One that is itself a text is looked up first, so {item}
    // becomes Hammer and not Items.hammer.
    EXPECT_EQ(LocalizedThing("Items.two")
                  .SetParam("count", 2)
                  .SetParam("item", LocalizedThing("Items.hammer"))
                  .GetLocalizedString(),
              "2 of Hammer");
    // A missing entry shows its own key.
    EXPECT_EQ(LocalizedThing("Items.gone").GetLocalizedString(), "Items.gone");
}

TEST(Tables, SayWhichOfThemIsAskedTooEarly)
{
    // This case makes its own runtime and does not use the fixture, so nothing here has prepared
    // the tables. Rows are accepted all the same; asking for the models is what throws, and the
    // message ends with the name of the table.
    const engine::Runtime runtime;
    the<Types>().add<Sound>();
    EXPECT_TRUE(DB::Static().ProcessData({{"Sound", {{{"id", "boom"}}}}}, FetchType::Replace));
    EXPECT_THAT([] { DB::Static().GetModels(); },
                testing::ThrowsMessage<std::logic_error>(testing::EndsWith("= Database.Static")));
}
