#pragma once

#include <map>
#include <string>

#include "player/tutorial/TutorialActionsData.h"
#include "tests/game/RunningGame.h"

namespace game::test {

/// A player who knows nothing, and does only what the tutorial shows: he presses the OK button, follows the hand, or
/// taps into the hole or what the arrow points at.
///
///     game.enableLessons();
///     Pupil pupil(game, "first-swap");  // with PICTURES: first-swap-1.png, first-swap-2.png ...
///     pupil.waitForStep();              // to check or disturb something before he acts
///     pupil.followLesson();
class Pupil {
public:
    /// Without a name he takes no pictures.
    explicit Pupil(RunningGame& game, std::string pictureName = {})
        : _game(game), _pictureName(std::move(pictureName)) {}

    /// Whether the tutorial asks for something now. An overlay that is fading asks for nothing.
    static bool isAsked();
    /// The action that a lesson is running; null if there is none.
    static const player::TutorialActionsData* currentAction();

    /// The player's boosters and coins: a lesson takes none of them.
    static std::map<std::string, int> belongings();

    /// Waits until the tutorial asks for something. Returns false if the lesson ends instead, or none runs.
    bool waitForStep();
    /// Takes a picture, and does what is asked. Only while isAsked().
    void act();
    /// Acts until the running lesson has ended. Returns the number of steps.
    int followLesson();

    /// Fails the test if the message, the skip button and the holes overlap, or a hole's middle is off the screen.
    void expectNothingCovered() const;

private:
    void followHolesAndArrows();
    void drawSwipe(const player::TutorialActionHelpData& swipe);

    RunningGame& _game;
    std::string _pictureName;
    int _pictures = 0;
};

}  // namespace game::test
