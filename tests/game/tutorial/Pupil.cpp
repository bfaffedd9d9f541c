/*
 * Plays a tutorial lesson as a player would who can only do what is shown. followLesson alternates
 * two steps until the lesson is over: waitForStep waits for a request that stays on the screen,
 * and act turns it into one tap or drag. The request is read afresh each time from the
 * TutorialView and from the action of the active lesson, so little is kept between steps beyond
 * the picture number. act relies on isAsked having been true just before it.
 */
#include "tests/game/tutorial/Pupil.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "board_view/field/FieldWrapper.h"
#include "farm/field/BuilderState.h"
#include "flow/tutorial/TutorialConstructor.h"
#include "match3/boosters/BoosterNames.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "shell/Repository.h"
#include "tests/game/LevelPlayer.h"

namespace game::test {

using flow::TutorialView;

namespace {

constexpr const char* OK_BUTTON = "TutorialMessage.ButtonOk";

// Reads the field of the level being played, so a level has to be open.
Point middleOfCell(int x, int y) {
    return LevelPlayer::state()->getGameField()->cellToGlobal(x, y);
}

/// Whether the current action is the only one that tells in words what to press, without pointing at it.
bool isToldToBuild() {
    return Pupil::currentAction() && Pupil::currentAction()->actionType == "actionMetaUpgradeDialogBuild";
}

/// How far the hand's animation moves; zero for a tap.
Point strokeOf(std::string_view animation) {
    // Directions in cells, with y growing downwards.
    static const std::map<std::string_view, match3::Position> STROKES{
        {"swipe_left", {-1, 0}}, {"swipe_right", {1, 0}}, {"swipe_up", {0, -1}}, {"swipe_down", {0, 1}}};
    const auto found = STROKES.find(animation);
    // Subtracting two cells leaves the size of one cell at the board's present scale: swipe_right
    // gives cell (1, 0) minus cell (0, 0). An unknown animation returns before the board is
    // touched, so this also works where no level is open.
    return found == STROKES.end() ? Point{} : middleOfCell(found->second.x, found->second.y) - middleOfCell(0, 0);
}

}  // namespace

// The first active lesson decides, even if it has no current action. The pointer leads into that
// lesson's data, so ask again after each step.
const player::TutorialActionsData* Pupil::currentAction() {
    for (const auto& lesson : flow::TutorialConstructor::getInstance().steps()) {
        if (lesson->active()) {
            return lesson->currentAction();
        }
    }
    return nullptr;
}

bool Pupil::isAsked() {
    const TutorialView* const view = context::AppContext::find<TutorialView>();
    if (!view || view->viewBlocker().alpha() < 1) {
        return false;
    }
    // Words alone are no request: a message without a button counts only together with an arrow,
    // or when it tells the player to build.
    return view->hand() || !view->viewBlocker().targets().empty() || view->message().hasButton() ||
           (view->message().showed() && (!view->arrows().empty() || isToldToBuild()));
}

// Each listed booster gets an entry, even at a count of zero, so two results can be compared as
// whole maps.
std::map<std::string, int> Pupil::belongings() {
    std::map<std::string, int> belongings{{"coins", player::User::instance().currency().coins}};
    for (const std::string_view booster : match3::BoosterNames::BOOSTERS_LIST) {
        belongings[std::string(booster)] = player::M3User::instance().boosters().getCount(booster);
    }
    return belongings;
}

bool Pupil::waitForStep() {
    // A single frame without a request sets the count back to zero, so something that flashes up
    // between two steps is not acted on.
    constexpr int STEADY_FRAMES = 10;
    int frames = 0;
    _game.waitUntil("the lesson asks for something, or ends", [&] {
        frames = isAsked() ? frames + 1 : 0;
        return frames == STEADY_FRAMES || !shell::ITutorialGate::isLessonRunning();
    });
    // If the lesson ends after, say, four steady frames, the count is 4 and the answer is false.
    return frames == STEADY_FRAMES;
}

void Pupil::act() {
    // The picture comes before the tap, so it shows what the pupil is reacting to.
    if (!_pictureName.empty()) {
        _game.picture(fmt::format("{}-{}", _pictureName, ++_pictures));
    }
    const TutorialView& view = TutorialView::getInstance();
    const player::TutorialActionsData* const action = currentAction();
    // The order matters, as several signs can be on the screen at once: a button goes before the
    // hand, and a swipe from the help data before the hand that illustrates it.
    if (view.message().hasButton()) {
        _game.tap(OK_BUTTON);
    } else if (isToldToBuild()) {
        _game.tap("PopupBuildBuy.ButtonBuild");
    } else if (action && action->helpData) {
        drawSwipe(*action->helpData);
    } else if (const auto hand = view.hand(); hand && strokeOf(hand->direction) != Point{}) {
        // The hand gives only the start and a direction, so the drag is one cell long. A hand
        // without a known swipe falls through to a plain tap.
        _game.drag(hand->point, hand->point + strokeOf(hand->direction));
    } else if (hand) {
        _game.tapAt(hand->point);
    } else {
        followHolesAndArrows();
    }
}

void Pupil::followHolesAndArrows() {
    const TutorialView& view = TutorialView::getInstance();
    const std::vector<Rectangle> holes = view.viewBlocker().targets();
    const auto middleOf = [&](const Rectangle& hole) { return view.viewBlocker().localToGlobal(hole.center()); };
    // Of several arrows the last one counts.
    display::DisplayObject* const pointedAt = view.arrows().empty() ? nullptr : view.arrows().back()->target();
    const bool isOnTheFarm = farm::BuilderState::instance() != nullptr;
    // On the farm a button under the arrow wins over any number of holes, elsewhere only over a
    // single one. Without arrows the cast of null yields null, and the holes decide.
    const bool pointsAtButton = (holes.size() == 1 || isOnTheFarm) && dynamic_cast<ui::UIButton*>(pointedAt);
    // With no holes there must be an arrow: act has already dealt with the button, the build
    // request and the hand, and isAsked accepts nothing else.
    if (holes.empty() || pointsAtButton) {
        _game.tapAt(pointedAt->localToGlobal(pointedAt->getBounds(pointedAt).center()));
    } else if (holes.size() == 2 && isOnTheFarm) {
        _game.drag(middleOf(holes.back()), middleOf(holes.front()));  // a seed or the sickle, to the bed
    } else {
        _game.tapAt(middleOf(holes.front()));
    }
}

// One unbroken drag: stone (2, 3) followed by stones (3, 3) and (3, 4) makes a path of three
// points.
void Pupil::drawSwipe(const player::TutorialActionHelpData& swipe) {
    std::vector<Point> path{middleOfCell(swipe.stone.x, swipe.stone.y)};
    for (const player::TutorialHelpStone& stone : swipe.stones) {
        path.push_back(middleOfCell(stone.x, stone.y));
    }
    _game.dragAlong(path);
}

void Pupil::expectNothingCovered() const {
    const TutorialView& view = TutorialView::getInstance();
    const shell::Repository& repository = *shell::Repository::getInstance();
    const Rectangle screen{0, 0, static_cast<float>(repository.stageWidth()),
                           static_cast<float>(repository.stageHeight())};
    const Rectangle message = view.message().visibleBounds();
    display::DisplayObject* const skipButton = _game.find("TutorialSkip");
    // The bounds are taken relative to the view, not to the button's own parent. The button may be
    // absent, which leaves an empty rectangle.
    const Rectangle skip = skipButton ? skipButton->getBounds(&view) : Rectangle();
    EXPECT_FALSE(message.intersects(skip)) << "The message covers the skip button";
    for (const Rectangle& hole : view.viewBlocker().targets()) {
        EXPECT_TRUE(screen.contains(hole.center())) << "A hole is off the screen";
        EXPECT_FALSE(message.intersects(hole)) << "The message covers a hole";
        EXPECT_FALSE(skip.intersects(hole)) << "The skip button covers a hole";
    }
}

int Pupil::followLesson() {
    constexpr int MOST_STEPS = 60;
    int steps = 0;
    while (waitForStep()) {
        // Sixty steps are carried out; the sixty-first request throws before act, so a lesson that
        // repeats itself fails instead of running forever.
        if (++steps > MOST_STEPS) {
            throw std::runtime_error("Doing what the lesson shows doesn't end it");
        }
        act();
    }
    return steps;
}

}  // namespace game::test
