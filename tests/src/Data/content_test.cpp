#include <gmock/gmock.h>

#include "Data/Missions/MissionNew.h"
#include "Data/RegisterTypes.h"
#include "Database/AssetReferences.h"
#include "Database/DB.h"
#include "Database/LocalizedThing.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/ui/styles.h"

#include <filesystem>

using namespace nightlatch;
using testing::IsEmpty;

namespace {

/// The records that the game is shipped with.
struct Content : testing::Test
{
    Content()
    {
        RegisterDataTypes(the<Types>());
        const Task<bool> loaded = DB::Initialize();
        while (!loaded.isDone())
            the<Workers>().finish();
        EXPECT_TRUE(loaded.get());
        DB::Dynamic().InitializeEmpty();
    }

    /// A picture by its name, or any file by its address without the ending.
    static bool exists(const std::string& address)
    {
        const std::filesystem::path path = the<Folders>().shipped + '/' + address;
        if (the<Styles>().icons.contains(address))
            return true;
        if (std::filesystem::is_directory(path.parent_path()))
            for (const auto& file : std::filesystem::directory_iterator(path.parent_path()))
                if (file.path().stem() == path.filename())
                    return true;
        return false;
    }

    engine::Runtime runtime;
};

} // namespace

TEST_F(Content, NamesOnlyTextsAndAssetsThatExist)
{
    std::vector<std::string> missing;
    const std::vector<const ModelDatabase*> tables{&DB::Static(), &DB::Templates()};
    for (const ModelDatabase* table : tables)
        for (const ModelPtr<Model>& model : table->GetModels())
            visitValues(model.get(), FieldKind::Authored, [&](const Type& type, void* value) {
                if (type.kind != Kind::Record)
                    return;
                if (&type.record() == &classOf<LocalizedThing>()) {
                    const auto& text = *static_cast<const LocalizedThing*>(value);
                    if (!text.IsEmpty() && text.GetLocalizedString() == text.table + '.' + text.key)
                        missing.push_back(model->name.get() + ": " + text.GetLocalizedString());
                } else if (type.record().view(idOf<AssetReference>())) {
                    const auto& asset = *static_cast<const AssetReference*>(value);
                    if (asset.isSet() && !asset.guid.starts_with("https://") && !exists(asset.guid))
                        missing.push_back(model->name.get() + ": " + asset.guid);
                }
            });
    EXPECT_THAT(missing, IsEmpty());
}

TEST_F(Content, EveryMissionIsOfferedOnceTheOthersAreDone)
{
    auto missions = DB::Static().GetModels<MissionNew>();
    ASSERT_GE(missions.size(), 5u);
    for (const auto& mission : missions)
        EXPECT_THAT(mission->GetFlatObjectives(), testing::Not(IsEmpty())) << mission->name.get();

    for (auto left = missions; !left.empty(); left = missions) {
        const auto waits = [&](const ModelPtr<MissionNew>& mission) {
            return std::ranges::any_of(left, [&](const auto& other) { return mission->HasInRequired(*other); });
        };
        ASSERT_TRUE(std::erase_if(missions, std::not_fn(waits))) << left[0]->name.get() << " is never offered";
    }
}
