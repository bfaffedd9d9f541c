/*
 * Runs a made-up lesson over an open level, and checks which touches its overlay holds back and
 * what remains after a skip. SampleLesson turns each "show" action into a ShowTwoCells, which puts
 * up the holes, the hand, the message and the arrow. The test then taps too early, at the right
 * time and on the skip button, and compares the lesson's current action after the taps.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "flow/tutorial/TutorialActionStepsBase.h"
#include "flow/tutorial/TutorialView.h"
#include "game/AppBase.h"
#include "shell/ITutorialGate.h"
#include "tests/game/LevelPlayer.h"

namespace game::flow {
namespace {

/// Opens two cells of the board, and says something with an OK button.
class ShowTwoCells : public TutorialActionUtil {
    void execute() override {
        player::TutorialActionDialogData message;
        message.cellPivot = true;
        message.cellX = 1;
        message.cellY = 6;
        view().setIsTutorial(true);
        view().drawBlockerFromPoints(
            {{.x = 3, .y = 3, .shoved = true, .hand = {}}, {.x = 4, .y = 3, .shoved = true, .hand = {}}},
            {"swipe_right", {3, 3}});
        // The dialog reports to the lesson's dialogClosed.
        view().showDialog("Swap these two stones!", message, nullptr,
                          {&steps(), &TutorialActionStepsBase::dialogClosed});
        view().showArrow({{{.direction = "TOP", .pX = 4, .pY = 3, .cellPivot = true}}});
        steps().skipUtils();
    }
};

struct SampleLesson : TutorialActionStepsBase {
    using TutorialActionStepsBase::TutorialActionStepsBase;

    Ref<TutorialActionItem> getAction(const player::TutorialActionsData& data) override {
        // Other types yield null, which lets the test check that the lesson steps over an action
        // it can't build.
        return data.actionType == "show" ? itemFactory(data, {make<ShowTwoCells>()}) : nullptr;
    }
};

TEST(TutorialView, letsTouchesThroughItsHoleOnlyAndGoesWithASkip) {
    test::RunningGame game(&make<app::AppBase>);
    test::LevelPlayer level(game);
    game.waitFor("ButtonPlay");
    level.open(1);
    const auto data = std::make_shared<player::TutorialData>();
    data->stepData.skip = true;
    for (const char* type : {"show", "unknown", "show", "show"}) {
        data->stepData.actions.emplace_back().actionType = type;
    }
    const auto lesson = make<SampleLesson>(data);
    lesson->prepare();
    ASSERT_TRUE(lesson->startTutorial() && shell::ITutorialGate::isLessonRunning());
    // These two taps come before the 1.2 seconds below are played, and neither may have an effect.
    EXPECT_FALSE(game.tapIfPossible("TutorialSkip.ButtonSkip")) << "A tap that was meant for a speech skips the lesson";
    game.tapAt({5, 5});
    EXPECT_EQ(lesson->currentAction(), &data->stepData.actions[0]) << "Such a tap closes the message unread";

    const TutorialView& view = TutorialView::getInstance();
    // One landscape and one portrait size. The fingertip is read again after each resize, because
    // the board and its hole move.
    for (const auto [width, height] : {std::pair{1280, 720}, {540, 960}}) {
        game.resize(width, height);
        game.player().seconds(1.2);
        game.picture(fmt::format("overlay-{}", width));
        const Point fingertip = view.hand()->point;
        EXPECT_FALSE(view.hitBlocker(fingertip));
        // A point 150 above the fingertip lies outside the hole, so the blocker must catch it.
        EXPECT_TRUE(view.hitBlocker({fingertip.x, fingertip.y - 150}));
    }

    // The same tap as before now closes the message. Action 1 is "unknown" and is passed over, so
    // the lesson goes from action 0 to action 2.
    game.tapAt({5, 5});
    EXPECT_EQ(lesson->currentAction(), &data->stepData.actions[2]);
    // Actions 2 and 3 are still to come, so the lesson ends here by the skip and not by running
    // out.
    game.tap("TutorialSkip.ButtonSkip");
    EXPECT_FALSE(shell::ITutorialGate::isLessonRunning() || view.viewBlocker().isDrawn() || view.hand());
    EXPECT_FALSE(game.find("TutorialMessage") || game.find("TutorialArrow") || game.find("TutorialSkip"));
    // A move succeeds only if the overlay no longer holds back the touches on the board.
    EXPECT_TRUE(level.move());
}

}  // namespace
}  // namespace game::flow
