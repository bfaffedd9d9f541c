#pragma once

#include "flow/tutorial/TutorialActionStepsBase.h"
#include "match3/board/Position.h"

namespace game::match3 {
class BoosterController;
}
namespace game::screens {
class TutorialLevelState;
}

namespace game::lessons {

/// A lesson inside a level. It turns each request for its level into one for the TutorialLevelState, and runs its
/// actions when the level's opening dialogs have closed. An action ends with the player's move, or when one of its
/// helpers calls closeMessageCallback(). Afterwards the level goes on like any other.
///
/// Nothing is stored about it: it runs whenever its level is played.
class TutorialLevelSteps : public flow::TutorialActionStepsBase {
public:
    using TutorialActionStepsBase::TutorialActionStepsBase;

    /// Throws std::invalid_argument for a record with an action that the player could never complete.
    void subscribe() override;
    std::optional<flow::StateEvent> wantStartImmediately(const flow::StateEvent& request) override;
    void prepare() override;
    void next() override;
    void dialogClosed() override;
    void skipTutorial() override;
    void clean() override;
    void analyticsSendDoneStep() override;

    // For the helpers, while an action runs.

    int level() const { return stepData().level; }
    screens::TutorialLevelState& levelState() const { return *_levelState; }
    /// Allows or forbids moving any stone but those at the skipped positions.
    void setAvailableMoveStones(bool allow, std::vector<match3::Position> skipPositions = {},
                                bool showCombination = true) const;
    /// Hides the message unless it stays for further moves, and fades the overlay out. With `nextStep` the next action
    /// follows the fade; otherwise it follows the player's move.
    void closeMessageCallback(bool nextStep = true);
    /// Lets the player use the booster without spending one. Its button shows a count of 1 if he has none.
    void lendBooster(const std::string& booster);
    void takeBoosterBack();
    /// The booster buttons take taps again after this time, or at the lesson's end.
    void enableBoostersAfter(double seconds);

    /// For how many moves after the next one the message stays.
    int moves = 0;
    /// The overlay goes without fading before the next action.
    bool needShowStepHand = false;

private:
    Ref<flow::TutorialActionItem> getAction(const player::TutorialActionsData& actionsData) override;
    void execute() override;
    void applyActionCallback() override;

    bool availableImmediately() const;
    void stateStartedHandler();
    void levelStarted();
    bool fitsTheLevel() const;
    void onMoveEnd();
    void finish();
    match3::BoosterController& boosterController() const;

    /// Null unless the lesson's level is on the screen.
    screens::TutorialLevelState* _levelState = nullptr;
    /// The booster that is lent; empty for none.
    std::string _testBooster;
    bool _hasUsedBoosters = false;
    /// What the running action waits for on the board.
    flow::Subscriptions _watchingBoard{*this};
};

}  // namespace game::lessons
