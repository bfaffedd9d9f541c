/*
 * Follows the character on the map as she walks between checkpoints and talks in a speech bubble.
 * enter() shows a location, adds her layer to it and keeps her clip, whose position and last
 * animation the tests read. animate() answers whether she may talk: a covering menu, the mailbox
 * hint or an open dialog makes it false. The player's levels must be set before enter(), as her
 * place follows from them.
 */
#include "display/drawing/Quad.h"
#include "flow/tutorial/TutorialEvent.h"
#include "player/M3Repository.h"
#include "player/dialogs/settingsDialogs.h"
#include "screens/map/hero/MainCharacterLayer.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/location/LocationFixture.h"

namespace game::screens {
namespace {

struct Heroine : LocationFixture {
    // Puts a new layer into the container just shown and returns its clip, or null where she is
    // not in the location. The layer belongs to the container, so the clip of an earlier call must
    // not be used after the next one.
    MainCharacterMotionClip* enter(int locationId) {
        show(locationId);
        const auto layer = make<MainCharacterLayer>();
        container->scrollContainer().addChild(layer);
        layer->initialize(*location);
        return clip = layer->characterClip();
    }
    bool standsAt(int level) const {
        const display::Sprite& checkpoint = *location->findMainCharacterCheckpointHolder(level);
        // Both positions are compared as they are, without conversion; the tolerance of 0.1 allows
        // for rounding.
        return Point::distance({clip->x(), clip->y()}, {checkpoint.x(), checkpoint.y()}) < 0.1;
    }

    MainCharacterMotionClip* clip = nullptr;
};

TEST_F(Heroine, walksToTheNextCheckpointAfterAWin) {
    setLevels(1, {1, 1, 0});
    enter(1);
    EXPECT_TRUE(standsAt(3));

    // Her walk comes from the fresh win: she still starts at level 3, waits for about a second and
    // then goes to level 4.
    win(3, 1);
    enter(1);
    scrollTo(4);
    wait(0.95);
    EXPECT_TRUE(standsAt(3));
    std::vector<std::string> played{"Idle"};
    // 228 steps, 3.8 s at 60 frames a second. Looking after each step catches short animations as
    // well, and a name is added only when it differs from the last, so a looping one counts once.
    for (int frame = 0; frame < 60 * 3.8; ++frame) {
        game.player().frames();
        if (clip->lastPlayedAnimationName() != played.back()) {
            played.push_back(clip->lastPlayedAnimationName());
        }
    }
    EXPECT_THAT(played, testing::ElementsAre("Idle", "MoveStart", "Move", "MoveEnd", "Idle"));
    EXPECT_TRUE(standsAt(4));
    game.waitUntil("she passes the time", [&] { return clip->lastPlayedAnimationName() != "Idle"; }, 6);
}

TEST_F(Heroine, waitsAtTheEndOfAnOlderLocationAndIsNotInALaterOne) {
    setLevels(1, std::vector(15, 1));
    setLevels(16, {1, 0});
    openLocation(2);
    enter(2);
    // Level 16 is won and 17 is open, so she stands at 17. In location 1, which is done, she stays
    // at its last level, 15.
    EXPECT_TRUE(standsAt(17));
    enter(1);
    EXPECT_TRUE(standsAt(15));
    EXPECT_FALSE(enter(3));
}

TEST_F(Heroine, herBubbleStaysOnTheScreenAndEndsWithATapOrALesson) {
    enter(1);
    scrollTo(1);
    // One place near each side of the map, where a bubble centred on her would leave the screen.
    // She faces the other way in the right half, with a scaleX of -1.
    for (const float x : {40.0F, 990.0F}) {
        clip->setX(x);
        clip->pickProperOrientation();
        EXPECT_EQ(clip->scaleX(), x < 500 ? 1 : -1);
        ASSERT_TRUE(clip->animate("TextBable", false));
        wait(0.5);
        display::DisplayObject& bubble = game.waitFor("mainCharactertSpeechBubble");
        const shell::GameResizer& screen = *player::M3Repository::getInstance().resizer();
        const Rectangle box = bubble.getBounds(bubble.stage());
        // The bounds are in stage pixels, so they are divided by the stage's scale before the
        // comparison. The bubble stops 150 from the left edge or 40 from the right one.
        EXPECT_NEAR((x < 500 ? box.left() : box.right()) / screen.scaleStage(),
                    x < 500 ? 150 : screen.stageWidth() - 40, 1);
        // Her clip is mirrored in the right half, and the text must not be: a step along the
        // bubble's own x must still go right on the screen.
        EXPECT_LT(bubble.localToGlobal({}).x, bubble.localToGlobal({1, 0}).x) << "the text is mirrored";
        game.picture("heroine-talks");

        // The left round ends the talk with a tap, the right one with the event that prepares a
        // lesson. Both must bring back "Idle" at once, while the bubble has 0.4 s to go.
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

TEST_F(Heroine, herBubbleMakesWayForTheMenuAndSheIsSilentUnderIt) {
    enter(1);
    scrollTo(1);
    clip->setX(500);
    const auto talk = [&] {
        EXPECT_TRUE(clip->animate("TextBable", false));
        wait(0.5);
        display::DisplayObject& bubble = game.waitFor("mainCharactertSpeechBubble");
        return bubble.getBounds(bubble.stage());
    };
    // The bubble's place without a menu is the measure for the two covered cases below.
    const Rectangle alone = talk();
    game.tap("mainCharactertSpeechBubble");
    game.waitUntilGone("mainCharactertSpeechBubble", 0.4);

    const auto menu = make<display::Sprite>();
    const auto button = make<display::Quad>(1.0F, 1.0F, 0U);
    menu->addChild(button);
    shell::ApplicationLayers::getInstance()->uiLayer->addChild(menu);
    // Lays the button over a box given in stage coordinates. Both corners are converted, because
    // the menu's layer may have a scale of its own and the size has to follow it.
    const auto cover = [&](const Rectangle& box) {
        const Point corner = menu->globalToLocal({box.x, box.y});
        const Point end = menu->globalToLocal({box.right(), box.bottom()});
        button->setX(corner.x);
        button->setY(corner.y);
        button->setWidth(end.x - corner.x);
        button->setHeight(end.y - corner.y);
    };
    // A small button right of the middle leaves room beside it: the bubble must clear it by moving
    // less than half its width.
    cover({alone.center().x + 20, alone.y, 60, 40});
    const Rectangle aside = talk();
    EXPECT_FALSE(aside.intersects(button->getBounds(clip->stage())));
    EXPECT_LT(std::abs(aside.x - alone.x), alone.width / 2);

    // The button now fills the bubble's whole usual place, so she refuses to talk and stays idle.
    cover(alone);
    EXPECT_FALSE(clip->animate("TextBable", false));
    EXPECT_EQ(clip->lastPlayedAnimationName(), "Idle");
    // The menu hangs on the application's UI layer and not on the location, so leaving the map
    // would not remove it.
    menu->removeFromParent(true);
}

TEST_F(Heroine, isSilentWhileThePlayerIsAskedToTapTheMailbox) {
    // 36 stars, enough for the mailbox to accept its hint for level 12.
    setLevels(1, std::vector(12, 3));
    enter(1);
    LocationMailBox& mailBox = *location->locationMc()->getMailBox(1);
    container->setScrollTo(location->locationMc()->getChildByName(LocationMailBox::ELEMENT)->y(), false);
    ASSERT_TRUE(clip->animate("TextBable", false));
    ASSERT_TRUE(mailBox.showMailTutorial(12, {}));
    game.waitUntilGone("mainCharactertSpeechBubble", 0.4);
    // She stays silent for as long as the hint lasts, not just at its start; cancelling it lets
    // her talk again.
    EXPECT_FALSE(clip->animate("TextBable", false));
    mailBox.cancelTutorial();
    EXPECT_TRUE(clip->animate("TextBable", false));
}

TEST_F(Heroine, doesNotTalkBehindADialog) {
    enter(1);
    scrollTo(1);
    ASSERT_TRUE(clip->animate("TextBable", false));
    // The bubble is given time to appear, so that the dialog has something to close.
    wait(0.5);
    game.dialogs().createWindow(player::SETTINGS_DIALOG);
    game.waitFor("SettingsDialog");
    game.waitUntilGone("mainCharactertSpeechBubble", 0.4);
    EXPECT_FALSE(clip->animate("TextBable", false));
}

}  // namespace
}  // namespace game::screens
