/*
 * Installs the registered configuration types into a scope and checks that values from their JSON
 * files replace the defaults, and that a wrong value stops the installation with a message that
 * says where it stands.
 */
#include "Game.Common/AbstractGameConfiguration.h"
#include "Game.Common/GameConfigurationInstaller.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/scope/scope.h"

#include <gmock/gmock.h>

using namespace nightlatch;

namespace {

struct LampConfiguration : AbstractGameConfiguration
{
    float brightness = 1;
    int colours = 3;
    void describe(Description& d) { d.authored(NAMED(brightness, colours)); }
};
struct DoorConfiguration : AbstractGameConfiguration
{
    int locks = 2;
    void describe(Description& d) { d.authored(NAMED(locks)); }
};
struct BrokenConfiguration : AbstractGameConfiguration
{
    int count = 0;
    void describe(Description& d) { d.authored(NAMED(count)); }
};

} // namespace

TEST(GameConfiguration, TakesWhatItsFileSaysAndRefusesWrongValues)
{
    Runtime runtime;
    // Relative to the working directory, so the test has to be started from the root of the
    // sources.
    the<Folders>().shipped = "tests/src/Game.Common/content";
    the<Types>().add<LampConfiguration, DoorConfiguration>();
    Scope scope("root");
    GameConfigurationInstaller().Install(scope);
    EXPECT_EQ(scope.get<LampConfiguration>().brightness, 2.5f);
    EXPECT_EQ(scope.get<LampConfiguration>().colours, 3);
    EXPECT_EQ(scope.get<DoorConfiguration>().locks, 2) << "has no file";
    // The static access and the scope must give the same object, not two copies.
    EXPECT_EQ(&AbstractGameConfiguration::GetInstance<DoorConfiguration>(), scope.find<DoorConfiguration>());

    // Registered only now, because its file holds a wrong value and would have made the first
    // installation throw.
    the<Types>().add<BrokenConfiguration>();
    try {
        GameConfigurationInstaller().Install(scope);
        FAIL();
    } catch (const std::invalid_argument& error) {
        EXPECT_THAT(error.what(), testing::HasSubstr("BrokenConfiguration.json:2: BrokenConfiguration.count"));
    }
}
