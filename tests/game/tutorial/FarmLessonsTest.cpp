#include <fmt/format.h>
#include <gtest/gtest.h>

#include "farm/field/objects/FactoryBase.h"
#include "flow/StateManager.h"
#include "flow/tutorial/TutorialConstructor.h"
#include "player/user/User.h"
#include "tests/game/farm/FarmGame.h"
#include "tests/game/tutorial/Pupil.h"

namespace game::test {

namespace {

/// The type of the lesson that runs; empty without one.
std::string runningFarmLesson() {
    for (const auto& lesson : flow::TutorialConstructor::getInstance().steps()) {
        if (lesson->prepared()) {
            return lesson->stepData().tutorialType;
        }
    }
    return {};
}

/// A new player on the farm, with the game's own lessons and speeches. Between the lessons he does what brings the
/// next one on.
class FarmStory {
public:
    static constexpr int STEPS = 25;

    explicit FarmStory(std::string pictureName = {}) : _pupil(game, std::move(pictureName)) {
        game.enableLessons();
        game.allowSpeeches();
        game.give("farmStars", 8);
    }

    /// `beforeStep` gets the number of each step that is shown, from 1, and returns whether the story goes on.
    void play(std::function<bool(int step)> beforeStep) {
        _beforeStep = std::move(beforeStep);
        try {
            firstBed();
            laterLessons();
        } catch (const Interrupted&) {
        }
    }

    /// Follows the lessons, skips speeches and closes dialogs, until the menu has been free for two seconds.
    void getFree() {
        int freeFrames = 0;
        waitClosingDialogs("the player is free", [&] {
            if (Pupil::isAsked() && _pupil.waitForStep()) {
                _pupil.act();
            }
            const bool isFree = runningFarmLesson().empty() && !game.dialogs().currentWindow() &&
                                !game.dialogs().isWaitViewVisible() && !game.dialogs().lockedShow();
            freeFrames = isFree ? freeFrames + 1 : 0;
            return freeFrames == 120;
        });
    }

    FarmGame game{FarmGame::Outside};

private:
    struct Interrupted {};

    void firstBed() {
        game.enter();
        learn("metaTaskDialog1", 2);
        learn("metaFinishTask1", 1);
        learn("metaTaskDialog2", 1);
        game.waitUntil("the bed is dug", [] { return FarmGame::object("crop1")->isJobFinished(); });
        game.tapObject("crop1");
        learn("metaTaskDialog2", 1);
        const int coins = player::User::instance().currency().coins;
        learn("metaContractCrop", 5);
        learn("metaContractCropFinish", 2);
        EXPECT_EQ(FarmGame::user().inventory().getCountName("wheat"), 2);
        EXPECT_EQ(player::User::instance().currency().coins, coins);
    }

    void laterLessons() {
        getFree();
        game.build("well");
        game.skipTime(60);
        game.tapObject("well");
        learn("metaBoostWell", 4, /*closesDialogs=*/true);
        game.reachLevel(2);
        learn("metaFarmLevel2", 1, true);

        getFree();
        game.startBuilding("bench");
        game.skipTime(60);
        game.tapObject("bench");
        learn("metaDecorStyle", 2);

        game.leave();
        game.build("barn");
        game.reachLevel(3);
        game.give("farmMoney", 100);
        game.enter();
        learn("metaUpgrade", 3, true);
        learn("metaBoostBuild", 2);
        EXPECT_TRUE(FarmGame::object("barn")->isJobFinished());

        getFree();
        game.give("farmStars", -FarmGame::user().farmStars());
        game.tapObject("main_house");
        game.tap("PopupBuildBuy.ButtonBuild");
        learn("metaNotEnoughFarmstars", 1);
    }

    void learn(const std::string& type, int steps, bool closesDialogs = false) {
        SCOPED_TRACE(type);
        const auto hasStarted = [&] { return !runningFarmLesson().empty(); };
        if (closesDialogs) {
            waitClosingDialogs(type, hasStarted);
        } else {
            game.waitUntil(type, [&] { return hasStarted() || (skipSpeech(), false); });
        }
        ASSERT_EQ(runningFarmLesson(), type);
        for (int step = 0; step < steps; ++step) {
            ASSERT_TRUE(_pupil.waitForStep());
            game.player().seconds(0.2);  // the message comes last
            if (!_beforeStep(++_step)) {
                throw Interrupted();
            }
            SCOPED_TRACE(_step);
            EXPECT_TRUE(flow::TutorialView::getInstance().message().showed());
            _pupil.expectNothingCovered();
            const player::TutorialActionsData* const action = Pupil::currentAction();
            _pupil.act();
            game.waitUntil(type + " goes on", [&] { return Pupil::currentAction() != action; }, 5);
        }
        EXPECT_NE(runningFarmLesson(), type);
    }

    bool skipSpeech() { return game.tapIfPossible("MetaSpeak.ButtonSkip"); }

    void waitClosingDialogs(std::string_view what, const std::function<bool()>& condition) {
        int frame = 0;
        game.waitUntil(
            what,
            [&] {
                if (condition()) {
                    return true;
                }
                frame = game.dialogs().currentWindow() && runningFarmLesson().empty() ? frame + 1 : 0;
                if (frame % 60 == 59 && !skipSpeech()) {
                    game.tapIfPossible("ButtonClose");
                }
                return false;
            },
            60);
    }

    Pupil _pupil;
    std::function<bool(int)> _beforeStep;
    int _step = 0;
};

TEST(FarmLessons, leadFromTheFirstTaskToTheLastStar) {
    FarmStory story("farm-wide");
    int steps = 0;
    story.play([&](int step) { return (steps = step) > 0; });
    EXPECT_EQ(steps, FarmStory::STEPS);
}

TEST(FarmLessons, fitATallWindow) {
    FarmStory story("farm-tall");
    story.game.resize(360, 640);
    story.play([](int) { return true; });
}

}  // namespace

}  // namespace game::test
