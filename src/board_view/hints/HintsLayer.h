#pragma once

#include <optional>
#include <unordered_map>
#include <vector>

#include "board_view/effects/ParticleSystems.h"
#include "board_view/hints/HelpersHand.h"
#include "display/tree/BaseLayer.h"
#include "match3/timeline/ViewActions.h"
#include "platform/tween/Tween.h"

namespace game::events {
class Event;
}
namespace game::match3 {
class BoardViews;
class FieldStates;
class GameField;
class HintsManager;
class MotionController;
}  // namespace game::match3

namespace game::board_view {

class BaseStoneGfx;
class EffectKit;
class GoalHints;

/// Shows the best move (see match3::HintsManager) to a player who has been idle for five seconds: the stone to move
/// nudges towards its partner, the stones of the match pulse, and sparks outline their cells. Runes point the way that
/// they will fall. All of it repeats until the next move. A replay shows no hints.
class HintsLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    HintsLayer() : BaseLayer("layer_field_hints") { touchable = false; }

    /// Shows the hint after this delay in seconds. While the layer is locked, the timer only starts when it is
    /// unlocked.
    void startTimer(double delay);
    /// Also removes a hint that is shown.
    void stopTimer();

    /// Whether the stone belongs to the move that is shown.
    bool isShowed(const match3::GameStone* stone) const;
    /// Whether the hint moves the stone or points at it now.
    bool hasHintAnimation(const match3::GameStone* stone) const;

private:
    /// The nudge or the pulse of one stone.
    struct Sequence {
        Weak<BaseStoneGfx> view;
        tween::Tween running;

        void kill();
    };

    void populate();
    void toggle(const match3::ToggleHintsLayerAction& action);
    void lock(const match3::LockHintsAction& action);
    void unlock(const match3::UnlockHintsAction& action);
    void showCombination(const match3::HintShowCombinationAction& action);

    void showHint();
    void completeFindCombinations(events::Event& event);
    void showRegular(const match3::Combination& move);
    void showRoll(const match3::Combination& move);
    void showParticles(const std::vector<const match3::GameStone*>& stones);
    /// Lets the stone nudge in this direction; without one it pulses.
    void addHint(const match3::GameStone* stone, const match3::Direction* direction);
    void showRuneAnimation();
    void playIdleSond();
    void delayedIdle();
    void clear();

    match3::BoardViews* _views = nullptr;
    match3::GameField* _field = nullptr;
    match3::FieldStates* _states = nullptr;
    match3::HintsManager* _hintsManager = nullptr;
    match3::MotionController* _motionController = nullptr;
    EffectKit* _kit = nullptr;
    GoalHints* _goalHints = nullptr;

    std::unordered_map<const match3::GameStone*, Sequence> _timelines;
    std::vector<const match3::GameStone*> _showedStones;
    std::vector<const match3::GameStone*> _handStones;
    HelpersHand _helpersHand{*this};
    /// Created for the first hint.
    std::optional<ParticleSystems> _sparks;
    bool _lock = false;
    bool _needResume = false;
    /// Whether the hint is due but has to wait for the end of the analysis.
    bool _waitsForAnalysis = false;
};

}  // namespace game::board_view
