/*
 * Leads the player across the map from level to level. Most of it goes through
 * closeDialogsUntil(), which at each check tests its condition, then follows a running lesson or
 * removes what is in the way at a measured pace. With it clearMap() waits for a quiet map, and
 * start() gets from the map to a level's board. A test calls enterMap() once after each start of
 * the game; play() then joins a start, the moves of LevelPlayer and the return to the map.
 */
#include "tests/game/Walker.h"

#include <fmt/format.h>

#include <algorithm>

#include "display/tree/Scenery.h"
#include "farm/field/BuilderState.h"
#include "flow/StateManager.h"
#include "flow/tutorial/TutorialView.h"
#include "flow/views/DovizudivCloudsAnimation.h"
#include "platform/engine/Clock.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/user/M3User.h"
#include "screens/map/MapState.h"
#include "shell/ITutorialGate.h"
#include "tests/game/tutorial/Pupil.h"
#include "ui/dialogs/DialogManager.h"

namespace game::test {

namespace {

ui::DialogManager& dialogsOfGame() {
    return ui::DialogManager::getInstance();
}

// Null also while the map is the current state but has not finished starting.
screens::MapState* startedMap() {
    flow::StateManager& states = flow::StateManager::getInstance();
    return states.isStateStarted() ? dynamic_cast<screens::MapState*>(states.currentState()) : nullptr;
}

Point middleOfStage() {
    const display::Stage& stage = *display::Scenery::current->stage();
    return {static_cast<float>(stage.stageWidth) / 2, static_cast<float>(stage.stageHeight) / 2};
}

/// The middle of the hole in the tutorial's overlay, as in the mailbox's hint.
std::optional<Point> hintedPoint() {
    const flow::TutorialViewBlocker& overlay = flow::TutorialView::getInstance().viewBlocker();
    return overlay.targets().empty() ? std::nullopt
                                     : std::optional(overlay.localToGlobal(overlay.targets().front().center()));
}

}  // namespace

void Walker::closeDialogsUntil(std::string_view what, const std::function<bool()>& condition) {
    constexpr double PATIENCE = 90;
    int frame = 0;
    _game.waitUntil(
        what,
        [&] {
            // The condition comes first, because it may do the work itself, as the tap on a
            // level's marker does, and because reachDialog() must not have its dialog closed.
            if (condition()) {
                return true;
            }
            if (shell::ITutorialGate::isLessonRunning()) {
                followLesson();
                return false;
            }
            const bool isOnTheFarm = farm::BuilderState::instance() != nullptr;
            // Counts the checks during which something is in the way, and starts again at 0 once
            // it is gone. The remainders pace the attempts: a dialog without a hint gets Escape at
            // 29, 59 and 89, and its buttons are tried at 119. A hint is tapped at each of these
            // counts, and the farm's buttons come at 59 and 119, ahead of the others.
            frame = dialogsOfGame().currentWindow() || hintedPoint() || isOnTheFarm ? frame + 1 : 0;
            if (frame % 60 == 59 && isOnTheFarm && leaveFarm()) {
                return false;
            }
            if (frame % 30 == 29 && hintedPoint()) {
                _game.tapAt(*hintedPoint());
            } else if (frame % 120 == 119) {
                // Rewards, letters, the daily bonus and offers ignore Back.
                if (!_game.tapIfPossible("ButtonContinue") && !_game.tapIfPossible("TakeBonusBlock.ButtonTake") &&
                    !_game.tapIfPossible("PiggyBankBuy.ButtonClose") &&
                    !_game.tapIfPossible("PopupBonusLocOpen.ButtonOk") &&
                    !_game.tapIfPossible("PopupCanvas.ButtonClose")) {
                    // The last resort, when none of the buttons above can be reached.
                    _game.tapAt(middleOfStage());
                }
            } else if (frame % 30 == 29) {
                _game.player().press(engine::Key::Escape);
            }
            return false;
        },
        PATIENCE);
}

void Walker::followLesson() {
    // On a board the level's own wait follows the lesson, because it also watches for the board to
    // be ready or decided. Elsewhere one step of the lesson is done per call, and the caller comes
    // back for the next.
    if (LevelPlayer::state()) {
        level.waitForBoard();
    } else if (Pupil pupil(_game); Pupil::isAsked() && pupil.waitForStep()) {
        pupil.act();
    }
}

bool Walker::leaveFarm() {
    // Stops at the first button that takes the tap, so there is at most one tap per call, and the
    // order of the names is their priority.
    return std::ranges::any_of(std::array{"MetaSpeak.ButtonSkip", "MetaMain.ButtonClose", "MetagameMenu.ButtonBack"},
                               [this](const char* button) { return _game.tapIfPossible(button); });
}

void Walker::reachDialog(std::string_view id) {
    closeDialogsUntil(id,
                      [&] { return dialogsOfGame().currentWindow() && dialogsOfGame().currentWindow()->name() == id; });
}

void Walker::clearMap() {
    int stillFrames = 0;
    closeDialogsUntil("the map is still", [&] {
        const bool isStill = startedMap() && !dialogsOfGame().currentWindow() && !dialogsOfGame().isWaitViewVisible() &&
                             !flow::DovizudivCloudsAnimation::isShown() && !hintedPoint() &&
                             !shell::ITutorialGate::isLessonRunning();
        // Any disturbance sets the count back to 0. Sixty quiet checks in a row are needed, so a
        // dialog that opens shortly after another has closed is still noticed.
        stillFrames = isStill ? stillFrames + 1 : 0;
        return stillFrames == 60;
    });
}

void Walker::enterMap() {
    _game.waitUntil("the play button is tapped", [this] {
        // Tried before the play button at each check, since this dialog may lie in front of it.
        _game.tapIfPossible("PolicyChangeDialog.ButtonAccept");
        return _game.tapIfPossible("MainMenu.ButtonPlay");
    });
    _game.waitUntil("the map or a level is there", [] { return startedMap() || LevelPlayer::state(); });
    // The game may go straight to a level instead of the map; then that level is played first,
    // whether it is won or lost.
    if (!startedMap()) {
        level.playToTheEnd();
    }
    clearMap();
}

void Walker::waitForALife() {
    const player::UserLives& lives = player::M3User::instance().lives();
    if (lives.lives() == 0 && !lives.hasUnlimitedLife()) {
        constexpr int64_t HOUR_MS = 3'600'000;
        engine::Clock& clock = _game.player().game().clock();
        // Moving the UTC clock an hour ahead spares the test from running through that time. With
        // unlimited life no wait is needed, even at 0 lives.
        clock.setUtcMilliseconds(clock.utcMilliseconds() + HOUR_MS);
        _game.waitUntil("a life has come back", [&] { return lives.lives() > 0; });
    }
}

void Walker::scrollTo(const display::DisplayObject& marker) {
    const Point middle = middleOfStage();
    const float height = 2 * middle.y;
    for (int drags = 0; drags < 6; ++drags) {
        // On a stage 960 high, a marker at y = -800 is 1280 from the middle. A quarter of that,
        // 320, is limited to 240, and the drag moves the map by about 960. The next drag covers
        // the remaining 320 with 80. Less than 240 from the middle is near enough.
        const float offset = middle.y - marker.localToGlobal({}).y;
        if (std::abs(offset) < height / 4) {
            return;
        }
        // The map runs on after a quick drag, to about four times its length.
        _game.drag(middle, {middle.x, middle.y + std::clamp(offset / 4, -height / 4, height / 4)});
        _game.player().seconds(1);
    }
}

void Walker::start(int number) {
    waitForALife();
    // A dialog may have opened since the map was cleared: an event's, or the next level's own. It keeps the map still.
    // A lesson may even have led to the farm, and then back to a new map.
    closeDialogsUntil(fmt::format("level {} is tapped", number), [&] {
        if (!startedMap()) {
            return false;
        }
        const auto& marker = *startedMap()->locationView().findLabelOrEvent(number);
        // Behind a dialog the map is not dragged. The tap then fails as well if the dialog covers
        // the marker, and closeDialogsUntil() goes on to remove it.
        if (!dialogsOfGame().currentWindow()) {
            scrollTo(marker);
        }
        return _game.tapIfPossible("lvl" + std::to_string(number) + "." + marker.name());
    });
    _game.waitUntil(fmt::format("level {} is offered", number),
                    [&] { return _game.find("PopupCanvas") || shell::ITutorialGate::isLessonRunning(); });
    if (!_game.find("PopupCanvas")) {  // a lesson has taken the dialog's place, and leads to the farm
        clearMap();
        // The tap on the marker has led to no dialog, so everything is done again from the cleared
        // map, including the check for a life.
        return start(number);
    }
    closeDialogsUntil("no lesson or shop is in front of the play button", [&] {
        return !shell::ITutorialGate::isLessonRunning() && !dialogsOfGame().getWindow(player::BOOSTER_SHOP_DIALOG.id);
    });
    // The dialog's play button goes by one of two names, and the one that is visible decides.
    _game.tap(_game.find("PopupCanvas.ButtonPlay") ? "PopupCanvas.ButtonPlay" : "PopupCanvas.ButtonPlay_center");
    level.waitForBoard();
}

bool Walker::play(int number) {
    start(number);
    const bool isWon = level.playToTheEnd();
    // The dialogs that follow the end of a level are still to come at this point; clearing them
    // lets the next start() begin on a quiet map.
    clearMap();
    return isWon;
}

}  // namespace game::test
