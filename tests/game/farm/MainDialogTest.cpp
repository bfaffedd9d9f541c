#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "dialogs/farm/main/DovizudivMetagameMainDialog.h"
#include "farm/field/farmStateDialogs.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "tests/game/farm/FarmGame.h"
#include "tests/ui/inspectScreen.h"

namespace game::test {
namespace {

using dialogs::DovizudivMetagameMainDialog;

DovizudivMetagameMainDialog& openMainDialog(FarmGame& game, std::string tab = {},
                                            const farm::BuildingDO* at = nullptr) {
    FarmGame::dialogs().createWindow(farm::META_MAIN_DIALOG,
                                     make<farm::MetagameMainDialogParams>(tab, farm::MetagameMainTabParams{at}));
    auto& dialog = dynamic_cast<DovizudivMetagameMainDialog&>(game.waitFor("MetaMain"));
    game.waitUntil("the dialog opens", [&] { return dialog.opened(); });
    return dialog;
}

/// Checks and pictures the main dialog in a tall window, and then in a wide one.
void inspectMainDialog(FarmGame& game, const std::string& name) {
    for (const auto& [width, height, shape] : {std::tuple{400, 640, "-tall"}, {950, 640, "-wide"}}) {
        game.resize(width, height);
        game.picture("main-" + name + shape);
        EXPECT_THAT(ui::inspectScreen(game.waitFor("MetaMain")), testing::IsEmpty()) << name << shape;
    }
}

player::TasksManager& farmTasks() {
    return player::User::instance().tasks();
}

TEST(FarmMainDialog, aTaskIsBoughtFinishedAndTickedOffAndTheNextOneFadesIn) {
    FarmGame game;
    game.give("farmStars", 5);
    openMainDialog(game);
    inspectMainDialog(game, "first-task");
    const int stars = FarmGame::user().farmStars();
    EXPECT_EQ(game.textAt("PanelStars.tfCount"), std::to_string(stars));
    const int price = std::stoi(game.textAt("ButtonBuild.tfCount"));

    game.tap("ButtonBuild");
    game.waitUntilGone("MetaMain");
    game.waitUntil("the stars are paid", [&] { return FarmGame::user().farmStars() == stars - price; });
    game.skipTime(600);
    if (!game.find("MetaMain") && !farmTasks().checkTaskCompleted("clear_bed")) {
        openMainDialog(game);
        game.tap("ButtonEnd");
        game.waitUntilGone("MetaMain");
    }

    auto& dialog = dynamic_cast<DovizudivMetagameMainDialog&>(game.waitFor("MetaMain"));
    game.waitFor("animation_AnimCheckComplete");
    EXPECT_FALSE(dialog.touchable);
    EXPECT_FALSE(farmTasks().checkTaskFinished("clear_bed"));
    const int xp = FarmGame::user().xp();
    game.waitUntil("the next task is listed", [&] { return dialog.getTaskTile("dig_bed") != nullptr; });
    EXPECT_TRUE(farmTasks().checkTaskFinished("clear_bed"));
    EXPECT_EQ(FarmGame::user().xp(), xp + 2);
    game.waitUntil(
        "the dialog takes touches", [&] { return dialog.touchable; }, 2);
    EXPECT_FALSE(dialog.getTaskTile("clear_bed"));
}

}  // namespace
}  // namespace game::test
