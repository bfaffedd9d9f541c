#pragma once

#include "tests/game/LevelPlayer.h"

namespace game::test {

/// Goes through the game as a player does, by touches and the Back key alone: from the main menu to the map, into a
/// level and back. Dialogs that stand in its way are closed, and while a lesson runs it does what that shows. From
/// the farm, to which a lesson may lead, it comes back as soon as it is let go.
///
///     Walker walker(game);
///     walker.enterMap();
///     while (!walker.play(1)) {
///     }
class Walker {
public:
    explicit Walker(RunningGame& game) : level(game), _game(game) {}

    /// Goes from the main menu to the map. A new player is taken through the first level on the way.
    void enterMap();
    /// Goes from the map to the board of a level of the present location. Without a life it waits for one.
    void start(int number);
    /// Starts a level, plays it by the hints and goes back to the map. Returns whether it was won.
    bool play(int number);

    /// Closes dialogs, also those after a level, until the map has been still for a second.
    void clearMap();
    /// Closes all other dialogs until one with this id is on top.
    void reachDialog(std::string_view id);

    LevelPlayer level;

private:
    /// Presses Back twice a second while a dialog is open, and taps what a hint points at.
    void closeDialogsUntil(std::string_view what, const std::function<bool()>& condition);
    void followLesson();
    /// Takes one step towards the map. Returns false if none can be taken now.
    bool leaveFarm();
    void waitForALife();
    void scrollTo(const display::DisplayObject& marker);

    RunningGame& _game;
};

}  // namespace game::test
