#include "flow/tutorial/TutorialEvent.h"
#include "player/M3Repository.h"
#include "player/dialogs/settingsDialogs.h"
#include "screens/map/hero/MainCharacterLayer.h"
#include "tests/game/location/LocationFixture.h"

namespace game::screens {
namespace {

struct Heroine : LocationFixture {
    MainCharacterMotionClip* enter(int locationId) {
        show(locationId);
        const auto layer = make<MainCharacterLayer>();
        container->scrollContainer().addChild(layer);
        layer->initialize(*location);
        return clip = layer->characterClip();
    }
    bool standsAt(int level) const {
        const display::Sprite& checkpoint = *location->findMainCharacterCheckpointHolder(level);
        return Point::distance({clip->x(), clip->y()}, {checkpoint.x(), checkpoint.y()}) < 0.1;
    }

    MainCharacterMotionClip* clip = nullptr;
};

TEST_F(Heroine, walksToTheNextCheckpointAfterAWin) {
    setLevels(1, {1, 1, 0});
    enter(1);
    EXPECT_TRUE(standsAt(3));

    win(3, 1);
    enter(1);
    scrollTo(4);
    wait(0.95);
    EXPECT_TRUE(standsAt(3));
    std::vector<std::string> played{"Idle"};
    for (int frame = 0; frame < 60 * 3.8; ++frame) {
        game.player().frames();
        if (clip->lastPlayedAnimationName() != played.back()) {
            played.push_back(clip->lastPlayedAnimationName());
        }
    }
    EXPECT_THAT(played, testing::ElementsAre("Idle", "MoveStart", "Move", "MoveEnd", "Idle"));
    EXPECT_TRUE(standsAt(4));
    game.waitUntil(
        "she passes the time", [&] { return clip->lastPlayedAnimationName() != "Idle"; }, 6);
}

TEST_F(Heroine, waitsAtTheEndOfAnOlderLocationAndIsNotInALaterOne) {
    setLevels(1, std::vector(15, 1));
    setLevels(16, {1, 0});
    openLocation(2);
    enter(2);
    EXPECT_TRUE(standsAt(17));
    enter(1);
    EXPECT_TRUE(standsAt(15));
    EXPECT_FALSE(enter(3));
}

TEST_F(Heroine, herBubbleStaysOnTheScreenAndEndsWithATapOrALesson) {
    enter(1);
    scrollTo(1);
    for (const float x : {40.0F, 990.0F}) {
        clip->setX(x);
        clip->pickProperOrientation();
        EXPECT_EQ(clip->scaleX(), x < 500 ? 1 : -1);
        ASSERT_TRUE(clip->animate("TextBable", false));
        wait(0.5);
        display::DisplayObject& bubble = game.waitFor("mainCharactertSpeechBubble");
        const shell::GameResizer& screen = *player::M3Repository::getInstance().resizer();
        const Rectangle box = bubble.getBounds(bubble.stage());
        EXPECT_NEAR((x < 500 ? box.left() : box.right()) / screen.scaleStage(),
                    x < 500 ? 150 : screen.stageWidth() - 40, 1);
        EXPECT_LT(bubble.localToGlobal({}).x, bubble.localToGlobal({1, 0}).x) << "the text is mirrored";
        game.picture("heroine-talks");

        if (x < 500) {
            game.tap("mainCharactertSpeechBubble");
        } else {
            player::M3Repository::getInstance().eventDispatcher().dispatchEvent(
                flow::TutorialEvent(flow::TutorialEvent::PREPARE));
        }
        EXPECT_EQ(clip->lastPlayedAnimationName(), "Idle");
        game.waitUntilGone("mainCharactertSpeechBubble", 0.4);
    }
}

TEST_F(Heroine, doesNotTalkBehindADialog) {
    enter(1);
    ASSERT_TRUE(clip->animate("TextBable", false));
    wait(0.5);
    game.dialogs().createWindow(player::SETTINGS_DIALOG);
    game.waitFor("SettingsDialog");
    game.waitUntilGone("mainCharactertSpeechBubble", 0.4);
    EXPECT_FALSE(clip->animate("TextBable", false));
}

}  // namespace
}  // namespace game::screens
