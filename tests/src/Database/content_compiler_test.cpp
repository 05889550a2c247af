/*
 * Compiles JSON written by designers into the binary tables and loads them, or checks the messages
 * for content that is wrong. CompileContent takes the source folder and the target folder and
 * returns its errors as a list, where an empty list means success. The first test follows models
 * all the way into the databases; the second puts mistakes into three files and expects each to be
 * named with file and line.
 */
#include "TestModels.h"

#include "Database/ContentCompiler.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"

#include <filesystem>

using namespace nightlatch;
using testing::ElementsAre;
using testing::HasSubstr;

TEST_F(Database, DesignersWriteModelsAndTheGameLoadsThem)
{
    // Models are grouped by class and named by their keys. A "name" inside replaces the key, so
    // "Debug tool" is found as "Hidden" later.
    replaceFile(folder + "/src/tools.json", R"({
        // Both kinds of tools make the same sound.
        "Tool": {
            "Hammer": { "displayName": "Items.hammer", "kind": "Crowbar", "sound": "Boom", "levels": [1, 2] },
            "Debug tool": { "name": "Hidden", "displayName": "=Just a text" }
        },
        "Sound": { "Boom": { "volume": 0.5 } }
    })");
    // Lies in a folder below and refers to models of the other file, so subfolders are read too
    // and references work between files.
    replaceFile(folder + "/src/more/templates.json", R"({
        "ToolTemplate": {
            "Hammer": { "baseModel": "Hammer", "startPrice": 30, "spares": "Spares" },
            "Mallet": { "baseModel": "Hammer", "spares": ["Hammer"] }
        },
        "List of ToolTemplate": { "Spares": ["Hammer", "Hammer"] }
    })");
    ASSERT_THAT(CompileContent(folder + "/src", folder), ElementsAre());

    the<Folders>().shipped = folder;
    for (ModelDatabase* table : authoredTables()) {
        table->InitializeEmpty();
        const Task<bool> loaded = table->LoadDirect();
        the<Workers>().finish();
        EXPECT_TRUE(loaded.get());
    }
    // Written in small letters on purpose: the search for a name ignores case.
    const auto hammer = DB::Static().GetModelByName<Tool>("hammer");
    // "Items.hammer" is split at the dot, and the key is the part after it. A text that begins
    // with "=" is shown as it stands instead.
    EXPECT_EQ(hammer->displayName.key, "hammer");
    EXPECT_EQ(hammer->sound->volume, 0.5f);
    EXPECT_EQ(DB::Static().GetModelByName<Tool>("hidden")->displayName.GetLocalizedString(), "Just a text");
    const auto made = DB::Templates().Get<ToolTemplate>().at(0);
    EXPECT_EQ(made->baseModel.Model(), hammer);
    // The list is given by its name and holds the same template twice; duplicates stay. The Mallet
    // below writes its list in place.
    EXPECT_THAT(made->spares.ModelsList(), ElementsAre(made, made));
    EXPECT_THAT(DB::Templates().Get<ToolTemplate>().at(1)->spares.ModelsList(), ElementsAre(made));
}

TEST_F(Database, WhatDesignersWriteWrongIsNamedWithItsLine)
{
    replaceFile(folder + "/a.json", R"({
"Tool": {
    "Hammer": { "colour": "red" },
    "Drill": { "sound": "Bom" },
    "Saw": { "sound": "Drill" },
    "Pin": { "isShown": false, "price": 3, "levels": [1, true] }
},
"Tol": {},
"ToolTemplate": { "Bare": {} }
})");
    // A PowerTool is a Tool as well, so its "Drill" clashes with the one in a.json.
    replaceFile(folder + "/b.json", "{\n\"PowerTool\": {\n\"Drill\": {} } }");
    replaceFile(folder + "/c.json", "{ \"Tool\": ");
    // Unknown classes, duplicates and syntax errors of all files come first, the fields after
    // them. A reference can be judged only when all models are known, which is why a.json appears
    // again after c.json.
    EXPECT_THAT(CompileContent(folder, folder),
                ElementsAre(HasSubstr("a.json:8: no class of models is called \"Tol\""),
                            HasSubstr("b.json:3: \"Drill\" is there already: " + folder + "/a.json:4"),
                            HasSubstr("c.json:1: syntax error"), //
                            HasSubstr("a.json:3: Hammer.colour: Tool has no such field"),
                            HasSubstr("a.json:4: Drill.sound: no model is called \"Bom\", expected a Sound"),
                            HasSubstr("a.json:5: Saw.sound: \"Drill\" is a Tool, not a Sound"),
                            HasSubstr("a.json:6: Pin.isShown: is written by the game itself"),
                            HasSubstr("a.json:6: Pin.price: is written by the game itself"),
                            HasSubstr("a.json:6: Pin.levels[1]: expected a whole number, found true"),
                            HasSubstr("a.json:9: Bare has no baseModel")));
    // With errors in the content no table is written, so a game can't start with half of it.
    EXPECT_FALSE(fileExists(folder + "/Static.bin"));
}
