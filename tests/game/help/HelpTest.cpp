#include <gmock/gmock.h>

#include <set>

#include "assets/libraries/AssetManager.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/mechanics/camera/CameraController.h"
#include "match3/timeline/GameTimeline.h"
#include "player/M3Repository.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/levelDialogs.h"
#include "player/dialogs/mapDialogs.h"
#include "player/tutorial/HelpObject.h"
#include "services/text/T.h"
#include "shell/dialogs/DialogEvent.h"
#include "tests/game/EmptyGame.h"
#include "tests/game/LevelPlayer.h"
#include "tests/match3/shippedLevels.h"
#include "tests/ui/inspectScreen.h"

namespace game::test {
namespace {

using player::HelpObject;
using player::TUTOR_DIALOG;
using testing::ElementsAre;
using testing::IsEmpty;

class HelpTest : public testing::Test {
protected:
    HelpTest() {
        const auto onClose = [this](shell::DialogEvent& event) {
            const shell::DialogQueueNode& node = *event.queueNode;
            if (const auto help = std::dynamic_pointer_cast<player::HelpDialogParams>(node.windowParam)) {
                shown.push_back(help->tutorialId);
            }
        };
        hearing = player::M3Repository::getInstance().eventDispatcher().listen(
            shell::DialogEvent::CLOSE_DIALOG, events::ListenerOf<shell::DialogEvent>::closure(listener.get(), onClose));
    }

    static void addHelp(int camera, int id, int move) {
        const_cast<match3::DataSources&>(LevelPlayer::state()->dataSources())
            .mechanicsPreview.addItem(camera, id, move);
    }
    static bool isHelpOpen() { return EmptyGame::dialogs().isWindowOpened(TUTOR_DIALOG.id); }

    void openHelp(int id) {
        const auto params = make<player::HelpDialogParams>();
        params->tutorialId = id;
        params->callback = Delegate<void()>::closure(listener.get(), [this] { ++callbacks; });
        game.dialogs().createWindow(TUTOR_DIALOG, params);
        game.waitFor("ContainerTutorial");
    }

    EmptyGame game;
    LevelPlayer level{game};
    Ref<Object> listener = make<Object>();
    Hold hearing;
    std::vector<int> shown;
    int callbacks = 0;
};

TEST(ShippedHelp, eachIdAndComicExistsAndIsNamedByOneLevel) {
    std::set<int> ids;
    std::multiset<std::string> comics;
    for (const std::filesystem::path& source : match3::shippedLevels()) {
        SCOPED_TRACE(source.filename());
        const match3::DataSources data = match3::readShippedLevel(source);
        comics.insert(data.comixData);
        comics.insert(data.comixEndData);
        for (const match3::PreviewMechanicItemDataSource& item : data.mechanicsPreview.getAllItems()) {
            EXPECT_NE(&HelpObject::getStartingHelpObjectById(item.mechanic), &HelpObject::NONE);
            EXPECT_TRUE(ids.insert(item.mechanic).second);
        }
    }
    EXPECT_FALSE(ids.empty());
    for (const char* comic : {"boss_01", "boss_02", "farm_1", "farm_2"}) {
        EXPECT_EQ(comics.count(comic), 1) << comic;
    }
}

TEST(ShippedStory, everyPageHasItsTextsAndItsTeller) {
    EmptyGame game;
    game.enableLessons();
    const int lastLocation = player::M3GameConfig::instance().levelCycleConfig.lastRealLocation;
    for (int location = 1; location <= lastLocation; ++location) {
        const auto pages = player::M3GameConfig::instance().storyTexts.getStoryLine(location);
        EXPECT_FALSE(pages.empty()) << location;
        for (const auto& page : pages) {
            const auto params = make<player::StorylineWindowParams>();
            params->items = {page};
            params->level = page->level;
            game.dialogs().createWindow(player::STORYLINE_DIALOG, params);
            display::DisplayObject& portrait = game.waitFor("ContainerStoryImg");
            game.waitUntil("the teller is shown", [&] { return portrait.width() > 100; }, 2);
            game.player().seconds(0.6);
            EXPECT_TRUE(services::T::existsId(page->title) && services::T::existsId(page->text)) << page->level;
            game.picture("story-" + std::to_string(page->level));
            game.dialogs().closeAll();
            game.waitUntilGone("ContainerStoryImg");
        }
    }
}

// The build refuses a text that lacks a language; the Russian ones are the longer.
TEST_F(HelpTest, everyHelpHasItsPictureAndATextThatFits) {
    level.open(1);  // loads the board's art
    ui::switchLanguage(game.player(), "ru");
    for (const HelpObject& help : HelpObject::ALL.subspan(1)) {
        SCOPED_TRACE(help.gfxAnimation);
        EXPECT_EQ(&HelpObject::getStartingHelpObjectById(help.id), &help);
        EXPECT_TRUE(services::T::existsId("gameStartingHelp_txtMessage_" + std::string(help.gfxAnimation)));
        openHelp(help.id);
        const auto& picture = dynamic_cast<display::DisplayObjectContainer&>(*game.find("ContainerTutorial"));
        EXPECT_EQ(picture.numChildren(), help.commonAnimation.empty() ? 1 : 2);
        EXPECT_TRUE(game.find(help.fieldSize == 3 ? "Block_3" : "Block_5"));
        game.player().seconds(0.7);
        EXPECT_THAT(ui::inspectScreen(*game.dialogs().currentWindow()), IsEmpty());
        game.picture("help-" + std::string(help.gfxAnimation));
        game.dialogs().closeAll();
        game.waitUntilGone("ContainerTutorial");
    }
}

TEST_F(HelpTest, closesAfterThreePassesOrByItsButtonAndCallsBackOnce) {
    level.open(1);
    const float pass =
        assets::AssetManager::getByName("GFX")->createSkeletalAnimationClip("_match3")->getAnimLength("match3");
    openHelp(1);
    game.player().seconds(2.8 * pass);
    EXPECT_EQ(callbacks, 0);
    game.player().seconds(0.4 * pass);
    EXPECT_EQ(callbacks, 1);
    game.waitUntilGone("ContainerTutorial");

    openHelp(1);
    game.tap("ButtonContinue");
    game.player().seconds(4 * pass);
    EXPECT_EQ(callbacks, 2);
}

TEST_F(HelpTest, comesOnceAtTheStartAndAfterItsMove) {
    constexpr int NETS = 6;
    level.open(7);
    EXPECT_THAT(shown, ElementsAre(NETS));

    addHelp(0, 7, 1);  // no help has this id
    addHelp(0, 20, 2);
    addHelp(0, 21, 2);
    level.move();
    level.move();
    game.waitUntil("the help is open", isHelpOpen);
    game.player().seconds(1);
    EXPECT_FALSE(LevelPlayer::state()->field()->active);
    EXPECT_EQ(LevelPlayer::counter("move_count"), 2);
    level.move();
    ASSERT_TRUE(level.waitForBoard());
    EXPECT_THAT(shown, ElementsAre(NETS, 20));

    // The last move brings no help.
    LevelPlayer::state()->getCounter()->setCounterValue("has_moves", 4);
    addHelp(0, 12, 4);
    level.move();
    EXPECT_FALSE(level.waitForBoard());  // the level is lost, or won by luck
    EXPECT_THAT(shown, ElementsAre(NETS, 20));
}

TEST_F(HelpTest, comesWhenItsCameraArrives) {
    constexpr int NEXT_PART = 63;
    level.open(43);
    LevelPlayer::state()->getCounter()->setCounterValue("has_moves", 200);
    addHelp(1, 21, 0);
    while (LevelPlayer::get<match3::CameraController>().getCurrentCameraIndex() == 0) {
        ASSERT_THAT(shown, ElementsAre(NEXT_PART));
        ASSERT_TRUE(level.move());
        game.player().frames(5);
        ASSERT_TRUE(level.waitForBoard());
    }
    EXPECT_THAT(shown, ElementsAre(NEXT_PART, 21));
    ASSERT_TRUE(level.move());
    ASSERT_TRUE(level.waitForBoard());
    EXPECT_THAT(shown, ElementsAre(NEXT_PART, 21));
}

}  // namespace
}  // namespace game::test
