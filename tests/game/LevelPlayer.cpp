/*
 * Plays a match-3 board by presses and drags, and reads the level's state to decide what to do
 * next. The core is move(): it waits until the board rests, swipes along a path if a goal asks for
 * one, and otherwise drags the stone of the best hint; playToTheEnd() repeats this until the field
 * has ended. The conditions of the waits act as well as look, since they also close the opening
 * dialogs and follow a lesson. The level is looked up anew through state() each time, because it
 * comes and goes with the game's states.
 */
#include "tests/game/LevelPlayer.h"

#include "board_view/field/FieldWrapper.h"
#include "flow/StateManager.h"
#include "match3/ai/HintsManager.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/matching/Combination.h"
#include "match3/timeline/GameTimeline.h"
#include "player/M3Repository.h"
#include "player/dialogs/levelDialogs.h"
#include "shell/ITutorialGate.h"
#include "tests/game/tutorial/Pupil.h"
#include "tests/match3/findSwipe.h"

namespace game::test {

using flow::StateManager;

namespace {

constexpr double LONGEST_MOVE = 120;  // seconds, with the bonus at the end of a level

// Needs a built level, because the field that converts the cell belongs to it.
engine::Vec2 pointOfCell(int x, int y) {
    const Point point = LevelPlayer::state()->getGameField()->cellToGlobal(x, y);
    return {point.x, point.y};
}

}  // namespace

// A level counts only once it has its injector, from which get() and the search for swipes take
// what they need.
screens::LevelState* LevelPlayer::state() {
    const auto* const states = context::AppContext::find<StateManager>();  // none while the game restarts
    auto* const level = states ? dynamic_cast<screens::LevelState*>(states->currentState()) : nullptr;
    return level && level->injector() ? level : nullptr;
}

// An open dialog or a running lesson makes this false just as moving stones do, so a caller that
// gets false goes back to waitForBoard(), which deals with them all.
bool LevelPlayer::isBoardReady() {
    const screens::LevelState* const level = state();
    return level && level->timeline()->isGameStarted() && !level->timeline()->cycleStarted() &&
           level->field()->active && !ui::DialogManager::getInstance().currentWindow() &&
           !shell::ITutorialGate::isLessonRunning();
}

int LevelPlayer::counter(std::string_view name) {
    return state()->getCounter()->getValue(name);
}

void LevelPlayer::request(int level, std::string_view stateId) {
    // The selection is made before the request, so that the new state finds it: 7 selects "lvl7".
    player::M3Repository::getInstance().selectedLevel = "lvl" + std::to_string(level);
    StateManager::getInstance().manualStateRequest(stateId, {});
}

void LevelPlayer::open(int level, std::string_view stateId) {
    request(level, stateId);
    waitForBoard();
}

/// Closes them by their buttons, because the Back key does nothing during a lesson.
void LevelPlayer::dismissComicAndHelp() {
    const bool isHelpOpen = ui::DialogManager::getInstance().isWindowOpened(player::TUTOR_DIALOG.id);
    _game.tapIfPossible(isHelpOpen ? "ButtonContinue" : "ButtonComicsSkip");
}

void LevelPlayer::passOpening() {
    _game.waitUntil("the level has begun", [this] {
        dismissComicAndHelp();
        return state() && state()->timeline()->isGameStarted();
    });
}

bool LevelPlayer::waitForBoard() {
    // The lesson is followed inside the condition, because isBoardReady() stays false for as long
    // as a lesson runs.
    const auto isOver = [this] {
        dismissComicAndHelp();
        if (state() && shell::ITutorialGate::isLessonRunning() && Pupil::isAsked()) {
            Pupil(_game).followLesson();
        }
        return state() && (state()->field()->gameEnded || isBoardReady());
    };
    _game.waitUntil("the board is ready or the level is decided", isOver, LONGEST_MOVE);
    return !state()->field()->gameEnded;
}

bool LevelPlayer::move() {
    while (waitForBoard()) {
        if (const std::vector<match3::GameStone*> path = match3::findSwipeForGoal(*state()->injector());
            !path.empty()) {
            swipe(path);
            return true;
        }
        // The wait also ends when the board stops being ready, since no hint is asked for then.
        // The hint is null in that case, and the loop goes round to waitForBoard(), which clears
        // the way.
        const match3::Combination* hint = nullptr;
        _game.waitUntil("there is a hint, or something is in front of the board", [&] {
            hint = isBoardReady() ? get<match3::HintsManager>().getBestCombination() : nullptr;
            return hint || !isBoardReady();
        });
        if (hint) {
            make(*hint);
            return true;
        }
    }
    return false;
}

// The direction counts in cells: with (1, 0), the stone at (3, 4) is dragged towards (4, 4).
void LevelPlayer::make(const match3::Combination& move) {
    const match3::GameStone& first = *move.stone();
    _game.player().drag(pointOfCell(first.posX(), first.posY()),
                        pointOfCell(first.posX() + move.direction()->x, first.posY() + move.direction()->y));
}

void LevelPlayer::swipe(std::span<match3::GameStone* const> stones) {
    // The points are computed before the press, so the path doesn't depend on what the board does
    // during the swipe. There must be at least one stone.
    std::vector<engine::Vec2> path;
    std::ranges::transform(stones, std::back_inserter(path),
                           [](const match3::GameStone* stone) { return pointOfCell(stone->posX(), stone->posY()); });
    Player& hand = _game.player();
    hand.press(path.front());
    std::ranges::for_each(path, [&](engine::Vec2 point) { hand.moveMouse(point); });
    hand.release();
}

bool LevelPlayer::playToTheEnd() {
    constexpr int MOST_TRIES = 300;
    for (int tries = 0; move(); ++tries) {
        // The counter starts at 0 and is checked after a move, so a level that is still undecided
        // lets 301 moves happen before this throws.
        if (tries == MOST_TRIES) {
            throw std::runtime_error("The hinted moves don't end the level");
        }
    }
    return state()->field()->isLevelEnd() == match3::LevelStatus::WON;
}

void LevelPlayer::tapCell(match3::Position cell) {
    _game.player().click(pointOfCell(cell.x, cell.y));
}

}  // namespace game::test
