#include <gmock/gmock.h>

#include "assets/libraries/AssetManager.h"
#include "dialogs/story/ComixDialog.h"
#include "player/dialogs/ComixDialogParams.h"
#include "services/device/InternetExtension.h"
#include "tests/game/EmptyGame.h"
#include "tests/player/analytics/SdkCalls.h"

namespace game::dialogs {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// An armature whose animation has its name, as in a comic. It lasts 40 frames.
constexpr match3::ComixDialogData GLOW{"Glow", "FightGlow", "sceneryLibs/common{postfix}.zip", "music"};

struct Comics : testing::Test {
    Comics() {
        game.dialogs().registerDialog<ComixDialog>(player::COMIX_DIALOG);
        services::InternetExtension::getInstance()->manualMode = true;  // offline, events are only stored
    }

    void open(const match3::ComixDialogData& comic) {
        const auto count = Delegate<void()>::closure(owner.get(), [this] {
            ++completions;
            EXPECT_EQ(game.dialogs().getWindow(player::COMIX_DIALOG.id), nullptr);
        });
        game.dialogs().createWindow(player::COMIX_DIALOG, make<player::ComixDialogParams>(comic, count));
    }

    static std::vector<std::string> reportedStages() {
        std::vector<std::string> stages;
        for (const Value& event : test::SdkCalls::namedEvents("Comix")) {
            stages.push_back(event["Stage"].asString());
        }
        return stages;
    }

    test::EmptyGame game;
    Ref<Object> owner = make<Object>();
    int completions = 0;
};

TEST_F(Comics, playsToItsEndAndGivesItsLibraryBack) {
    open(GLOW);
    game.waitUntil(
        "the comic is over", [&] { return completions > 0; }, 10);
    game.player().seconds(ComixDialog::LOAD_TIMEOUT_SECONDS);
    EXPECT_EQ(completions, 1);
    EXPECT_THAT(reportedStages(), ElementsAre("init", "loaded", "finish"));
    EXPECT_EQ(assets::AssetManager::getByName("sceneryLibs/common.zip"), nullptr);
}

TEST_F(Comics, canBeSkippedButNotByBack) {
    open(GLOW);
    game.player().press(engine::Key::Escape);
    const auto dialog = refTo(game.dialogs().currentWindow());
    game.tap("ButtonComicsSkip");
    dialog->close();
    EXPECT_EQ(completions, 1);
    EXPECT_THAT(reportedStages(), ElementsAre("init", "loaded", "skip", "finish"));
}

TEST_F(Comics, oneThatCannotBeLoadedIsLeftOut) {
    for (const match3::ComixDialogData& comic : {match3::ComixDialogData{"", "NoSuchArmature", GLOW.libraryUrl},
                                                 match3::ComixDialogData{"", "lost", "sceneryLibs/comix/lost.zip"}}) {
        completions = 0;
        open(comic);
        game.player().seconds(ComixDialog::LOAD_TIMEOUT_SECONDS + 1);
        EXPECT_EQ(completions, 1) << comic.key;
        EXPECT_THAT(game.log.takeErrors(), HasSubstr("could not be loaded"));
    }
}

}  // namespace
}  // namespace game::dialogs
