#pragma once

#include <functional>
#include <vector>

#include "platform/base/Hold.h"
#include "platform/events/Event.h"
#include "player/dialogs/levelDialogs.h"

namespace game::screens {

class DialogSteps;
class LevelState;

/// Leads from the board's verdict to the last dialog of a level.
///
///     won    the boss's or the three stars' animation, the progress of live events, the piggy bank, the win dialog
///     lost   the offer of more moves, unless none can help; GameLoseCommand; the lost life; the retry dialog
///
/// The win of a replay brings the player nothing.
class LevelEnding : public Object {
public:
    LevelEnding(LevelState& state, DialogSteps& steps) : _state(state), _steps(steps) {}
    void construct() override;
    void dispose() override;

    void disableGameLoose();
    /// Whether the goals are reached, also while the bonus after that still runs.
    bool isWon() const { return _areGoalsReached; }

private:
    void onGoalsReached(events::Event& event);
    void onScoresChange(events::Event& event);
    void onLevelComplete(events::Event& event);
    void rememberWin() const;
    void showEventsProgress();
    void showPiggyBank();
    void showLevelWinDialog();

    void onLevelFail(events::Event& event);
    void onContinueGame(events::Event& event);
    void createLoseWindow(int loseStatus);
    void onLossBecomesFinal(events::Event& event);
    void showLooseDialog(events::Event& event);

    void whenDialogsAreGone(std::function<void()> wayOn);
    void checkForDialogs();

    template <class Params>
    shell::DialogKey<Params> keyForLevel(const player::LevelDialogKeys<Params>& keys) const;

    LevelState& _state;
    DialogSteps& _steps;
    std::vector<Hold> _listening;
    std::function<void()> _wayOn;
    bool _areGoalsReached = false;
    bool _isSavingBonus = false;
    bool _hasCelebrationBegun = false;
    bool _canLose = true;
    bool _costsLife = false;
};

}  // namespace game::screens
