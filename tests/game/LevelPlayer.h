#pragma once

#include "match3/board/Position.h"
#include "match3/matching/Combination.h"
#include "screens/level/LevelState.h"
#include "tests/game/RunningGame.h"

namespace game::test {

/// Plays the current level of a running game by touches, with the moves that the game's hints suggest, and with swipes
/// where a goal asks for them.
///
///     LevelPlayer level(game);
///     level.open(1);  // or get there by touches, and call waitForBoard()
///     const bool isWon = level.playToTheEnd();
class LevelPlayer {
public:
    explicit LevelPlayer(RunningGame& game) : _game(game) {}

    /// Null unless a level is built.
    static screens::LevelState* state();
    /// A member of the level's context.
    template <class Member>
    static Member& get() {
        return *state()->injector()->get<Member>();
    }
    static int counter(std::string_view name);
    /// Whether the player may move now: the stones rest, and nothing is in front of the board.
    static bool isBoardReady();
    static int movesLeft() { return counter("has_moves") - counter("move_count"); }

    /// Asks for the level as the start dialog does.
    static void request(int level, std::string_view stateId = shell::StateIds::LEVEL);
    /// Dismisses the dialogs that open a level, until the game on the board has started.
    void passOpening();
    /// Asks for the level, and waits for its board.
    void open(int level, std::string_view stateId = shell::StateIds::LEVEL);
    /// Waits until the player may move, and meanwhile dismisses the dialogs that open a level and does what its lesson
    /// shows. Returns false if the level is decided instead.
    bool waitForBoard();

    /// Waits for the board and makes a move. Returns false if the level is decided instead.
    bool move();
    void make(const match3::Combination& move);
    /// Moves until the level is decided. Returns whether it is won; its dialogs are still to come then.
    bool playToTheEnd();

    void tapCell(match3::Position cell);

private:
    void dismissComicAndHelp();
    void swipe(std::span<match3::GameStone* const> stones);

    RunningGame& _game;
};

}  // namespace game::test
