#include <fmt/format.h>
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

using match3::ComixDialogData;

struct Comics : testing::Test {
    Comics() {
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

TEST_F(Comics, playsAllScenesAndGivesItsLibraryBack) {
    // The lengths are those of the comic's animations, each repeated as often as its script says.
    for (const auto& [key, length] : {std::pair{"boss_01", 14}, {"boss_02", 24}, {"farm_1", 32}, {"farm_2", 28}}) {
        SCOPED_TRACE(key);
        completions = 0;
        open(ComixDialogData::findByKey(key));
        for (int second = 1; second < length; ++second) {
            game.player().seconds(1);
            game.picture(fmt::format("{}-{:02}", key, second));
        }
        EXPECT_EQ(completions, 0);
        game.player().seconds(2);
        EXPECT_EQ(completions, 1);
        EXPECT_EQ(assets::AssetManager::getByName(fmt::format("sceneryLibs/comix/{}.zip", key)), nullptr);
    }
    EXPECT_THAT(reportedStages(), ElementsAre("init", "loaded", "finish", "init", "loaded", "finish", "init", "loaded",
                                              "finish", "init", "loaded", "finish"));
}

TEST_F(Comics, canBeSkippedButNotByBack) {
    open(ComixDialogData::findByKey("boss_01"));
    game.player().press(engine::Key::Escape);
    const auto dialog = refTo(game.dialogs().currentWindow());
    game.tap("ButtonComicsSkip");
    dialog->close();
    EXPECT_EQ(completions, 1);
    EXPECT_THAT(reportedStages(), ElementsAre("init", "loaded", "skip", "finish"));
}

TEST_F(Comics, oneThatCannotBePlayedIsLeftOut) {
    struct Case {
        ComixDialogData comic;
        double seconds;
        const char* error;
    };
    for (const auto& [comic, seconds, error] : {
             Case{{"", "boss_03"}, 0, "Unknown comix boss_03"},
             Case{{"", "farm_1", "sceneryLibs/comix/farm_2{postfix}.zip"}, 0, "could not be loaded"},
             Case{{"", "farm_1", "sceneryLibs/comix/lost.zip"},
                  ComixDialog::LOAD_TIMEOUT_SECONDS,
                  "could not be loaded"},
         }) {
        completions = 0;
        open(comic);
        game.player().seconds(seconds + 1);
        EXPECT_EQ(completions, 1) << comic.libraryUrl;
        EXPECT_THAT(game.log.takeErrors(), HasSubstr(error));
    }
}

}  // namespace
}  // namespace game::dialogs
