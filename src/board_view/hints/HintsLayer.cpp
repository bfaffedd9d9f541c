/*
 * Turns a delay into a hint for the best move and keeps that hint going. startTimer() schedules
 * showHint(), which asks the hints manager for a move and, if there is none yet, leaves it to the
 * end of the analysis to try again. The move is shown as a roll, a pair of bonuses or a regular
 * match, after which addHint() and showRuneAnimation() keep rescheduling themselves. clear() ends
 * both loops and empties the lists behind isShowed() and hasHintAnimation(), so showHint() calls
 * it before it shows a new move.
 */
#include "board_view/hints/HintsLayer.h"

#include <algorithm>

#include "board_view/effects/EffectKit.h"
#include "board_view/effects/EffectsLayer.h"
#include "board_view/hints/GoalHints.h"
#include "board_view/stones/StoneLayer.h"
#include "display/tree/tweenProperties.h"
#include "match3/ai/HintsManager.h"
#include "match3/board/GameField.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/matching/Combination.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/states/FieldStates.h"
#include "match3/timeline/BoardViews.h"
#include "platform/base/random.h"
#include "platform/tween/Delayed.h"
#include "services/sound/Sounds.h"

namespace game::board_view {

using match3::Combination;
using match3::Direction;
using match3::GameStone;
using match3::SelectType;
using match3::StoneEffect;
using tween::Delayed;

namespace {

constexpr double MOVE_HINT_DELAY = 5;
constexpr double RUNE_ARROW_INTERVAL = 1.2;
constexpr double MOTION_IDLE_DELAY = 6;
// An offset from the view's rest position at 0: a direction with x = 1 and y = 0 takes the view to
// (13, 0).
constexpr float NUDGE_PIXELS = 13;

/// Whether the move swaps two bonuses, or a super stone with any other stone.
bool isBonusPair(const Combination& move) {
    const StoneEffect* const moved = move.stone()->effect();
    // The size test comes first, so front() is not reached with an empty list. A move with several
    // partners is no pair, even if it starts from a bonus.
    return move.stones().size() == 1 &&
           (moved == StoneEffect::SUPER ||
            (StoneEffect::isBonus(moved) && StoneEffect::isBonus(move.stones().front()->effect())));
}

}  // namespace

const ClassInfo& HintsLayer::info() {
    static const ClassInfo info = ClassInfo::of<HintsLayer, BaseLayer>("board_view.hints.HintsLayer")
                                      .inject(&HintsLayer::_views)
                                      .inject(&HintsLayer::_field)
                                      .inject(&HintsLayer::_states)
                                      .inject(&HintsLayer::_hintsManager)
                                      .inject(&HintsLayer::_motionController)
                                      .inject(&HintsLayer::_kit)
                                      .inject(&HintsLayer::_goalHints)
                                      .postConstruct(&HintsLayer::populate)
                                      .preDestroy(&HintsLayer::stopTimer);
    return info;
}

void HintsLayer::populate() {
    _views->add(this, &HintsLayer::toggle);
    _views->add(this, &HintsLayer::lock);
    _views->add(this, &HintsLayer::unlock);
    _views->add(this, &HintsLayer::showCombination);
    _hintsManager->dispatcher->addEventListener(match3::HintsManager::ANALYSIS_COMPLETE,
                                                {this, &HintsLayer::completeFindCombinations});
}

// The timer

void HintsLayer::toggle(const match3::ToggleHintsLayerAction& action) {
    if (action.show) {
        startTimer(MOVE_HINT_DELAY);
    } else {
        stopTimer();
    }
}

void HintsLayer::lock(const match3::LockHintsAction& /*action*/) {
    // Affects later starts: a hint that is shown or already scheduled is left alone.
    _lock = true;
}

void HintsLayer::unlock(const match3::UnlockHintsAction& action) {
    _lock = false;
    // Resumes only if a start was asked for. The delay is the one from this action, not the one
    // that startTimer() was given while locked.
    if (_needResume) {
        startTimer(action.delay);
    }
}

void HintsLayer::startTimer(double delay) {
    if (_field->replay) {
        return;
    }
    // A restart drops a hint that was waiting, so that the end of an analysis doesn't show it
    // before the new delay is over.
    _waitsForAnalysis = false;
    if (_lock) {
        _needResume = true;
    } else {
        // Both calls are killed first, so that repeated starts leave one pending hint. Nudges and
        // sparks that are already shown go on until clear().
        Delayed::killCallsTo(this, &HintsLayer::showRuneAnimation);
        Delayed::killCallsTo(this, &HintsLayer::showHint);
        Delayed::call(delay, this, &HintsLayer::showHint);
        playIdleSond();
    }
    // This is outside the branch above, so the goal hints are started even while this layer is
    // locked.
    _goalHints->startTimer();
}

void HintsLayer::stopTimer() {
    // Without this, the next unlock() would start the timer again.
    _needResume = false;
    Delayed::killCallsTo(this, &HintsLayer::delayedIdle);
    _goalHints->clear();
    clear();
}

void HintsLayer::clear() {
    _waitsForAnalysis = false;
    Delayed::killCallsTo(this, &HintsLayer::showRuneAnimation);
    Delayed::killCallsTo(this, &HintsLayer::showHint);
    // The map is empty before the first sequence is killed. Each kill stops the motion or the
    // pause that follows it, and puts the view back to rest.
    for (auto& [stone, sequence] : std::exchange(_timelines, {})) {
        sequence.kill();
    }
    _helpersHand.stop();
    _handStones.clear();
    _showedStones.clear();
    if (_sparks) {
        _sparks->stop();
    }
}

// The move

void HintsLayer::showHint() {
    // Nothing is rescheduled here: outside the play state the hint is dropped until the timer is
    // started again.
    if (!_states->isPlayState()) {
        return;
    }
    const Combination* const move = _hintsManager->getBestCombination();
    if (!move) {
        _waitsForAnalysis = true;
        return;
    }
    clear();
    _showedStones.assign(move->stones().begin(), move->stones().end());
    // Copied before the moved stone is added, because the sparks of a regular match mark the cell
    // that it goes to, not the one that it leaves.
    std::vector<const GameStone*> outlined = _showedStones;
    _showedStones.push_back(move->stone());

    if (move->effect()->rolled) {
        showRoll(*move);
    } else if (isBonusPair(*move) && move->direction()) {
        // Both stones take part in the swap, so they nudge towards each other and both cells are
        // outlined. A pair without a direction gets the regular hint instead, as there is nothing
        // to invert.
        addHint(move->stone(), move->direction());
        addHint(move->stones().front(), Direction::invert(move->direction()));
        showParticles(_showedStones);
    } else {
        showRegular(*move);
        // Finds the cell to outline by the stone that stands there now. If a stone goes from (2,
        // 3) to (3, 3) to match those at (4, 3) and (5, 3), the outline covers x = 3 to 5. Without
        // a direction, the stone's own cell counts.
        const GameStone* const arrival = move->direction()
                                             ? _field->getStoneNear(move->stone()->posX(), move->stone()->posY(),
                                                                    move->direction(), SelectType::ACTIVE_FIELD)
                                             : move->stone();
        if (arrival && std::ranges::find(outlined, arrival) == outlined.end()) {
            outlined.push_back(arrival);
        }
        showParticles(outlined);
    }
    showRuneAnimation();
}

void HintsLayer::completeFindCombinations(events::Event& /*event*/) {
    // The flag is reset before the new try, since showHint() sets it again if there is still no
    // move.
    if (std::exchange(_waitsForAnalysis, false)) {
        showHint();
    }
}

void HintsLayer::showCombination(const match3::HintShowCombinationAction& action) {
    // Adds to what is shown without clearing it. The stones get timelines but no sparks and no
    // entry in _showedStones, so hasHintAnimation() learns of them and isShowed() doesn't.
    if (action.combination) {
        showRegular(*action.combination);
    }
}

void HintsLayer::showRegular(const Combination& move) {
    addHint(move.stone(), move.direction());
    for (const GameStone* stone : move.stones()) {
        addHint(stone, nullptr);
    }
}

/// An ice cream: the hand shows the way that it is to be rolled.
void HintsLayer::showRoll(const Combination& move) {
    const GameStone* const stone = move.stone();
    const GameStone* const next =
        _field->getStoneNear(stone->posX(), stone->posY(), move.direction(), SelectType::ACTIVE_FIELD);
    for (const GameStone* iceCream : {stone, next && next->effect() == StoneEffect::ICE_CREAM ? next : nullptr}) {
        StoneWrapper* const wrapper = _kit->stones->getStoneWrapper(iceCream);
        if (wrapper && wrapper->view()) {
            _kit->stones->wrapperToDefault(*wrapper);
            wrapper->view()->onPlayHint();
            // These stones have no timeline, so this list is what makes hasHintAnimation() true
            // for them.
            _handStones.push_back(iceCream);
        }
    }
    _helpersHand.setState(HelpersHand::getAnimationByDirection(move.direction()), *this, pointOf(*stone));
}

/// Nudges the stone in the direction twice within 0.8 s, and repeats that after a second.
void HintsLayer::addHint(const GameStone* stone, const Direction* direction) {
    const StoneWrapper* const wrapper = _kit->stones->getStoneWrapper(stone);
    BaseStoneGfx* const view = wrapper ? wrapper->view() : nullptr;
    if (!view) {
        return;
    }
    Sequence& sequence = _timelines[stone];
    // Puts the view back to rest first, so that a second hint for the same stone doesn't start
    // from an offset halfway.
    sequence.kill();
    view->onPlayHint();
    sequence.view = refTo(view);
    sequence.running = direction ? tween::to(view, 0.2,
                                             {{display::X, static_cast<float>(direction->x) * NUDGE_PIXELS},
                                              {display::Y, static_cast<float>(direction->y) * NUDGE_PIXELS}})
                                 : tween::to(view, 0.2, {{display::SCALE, 1.1}});
    // Three repeats make four runs of 0.2 s, out and back twice, which ends at rest. The pause is
    // stored in the same field as the motion, so that kill() can stop the loop in either phase.
    // With the pause, one round takes 1.8 s.
    sequence.running.repeat(3).yoyo().onComplete(this, [this, stone, direction] {
        _timelines[stone].running = Delayed::call(1, this, &HintsLayer::addHint, stone, direction);
    });
}

void HintsLayer::Sequence::kill() {
    running.kill();
    // The view may be gone by now. If it isn't, it has to be put back by hand, as a killed tween
    // leaves it wherever it had got to.
    if (const Ref<BaseStoneGfx> moved = view.lock()) {
        moved->setX(0);
        moved->setY(0);
        moved->setScale(1);
    }
}

/// Shows sparks around the stones: along all sides of their cells, except between two of them.
void HintsLayer::showParticles(const std::vector<const GameStone*>& stones) {
    if (!_sparks) {
        _sparks.emplace(*this);
    }
    for (const GameStone* stone : stones) {
        for (const Direction* side : Direction::normal()) {
            const match3::Position beyond{stone->posX() + side->x, stone->posY() + side->y};
            // A side gets sparks when no stone of the list lies beyond it. Three cells in a row
            // have 12 sides; the 4 where they touch drop out and 8 remain.
            if (std::ranges::none_of(stones, [&](const GameStone* other) { return cellOf(*other) == beyond; })) {
                _sparks->addEdge(cellOf(*stone), side);
            }
        }
    }
}

bool HintsLayer::isShowed(const GameStone* stone) const {
    return std::ranges::find(_showedStones, stone) != _showedStones.end();
}

bool HintsLayer::hasHintAnimation(const GameStone* stone) const {
    return _timelines.contains(stone) || std::ranges::find(_handStones, stone) != _handStones.end();
}

// Runes and motion stones

void HintsLayer::showRuneAnimation() {
    const auto canFallOn = [this](match3::GameCell* cell, GameStone* stone) {
        if (!stone || !stone->ownKind()->rune || !cell->getDirection()) {
            return false;
        }
        // Looks in the whole field, as the next cell may lie outside the active area. A teleport
        // entrance counts even without a usable next cell.
        const match3::GameCell* const next =
            _field->getCellNear(cell->posX(), cell->posY(), cell->getDirection(), SelectType::ALL_FIELD);
        return cell->isTeleportIn() || (next && !next->isNull);
    };
    for (const GameStone* rune : _field->fieldTable()->selectStones(canFallOn, SelectType::ACTIVE_FIELD)) {
        _kit->layers->showConcreteEffect(match3::ConcreteEffect::RUNE_ARROW, rune->posX(), rune->posY(), 1,
                                         _field->getCell(rune->posX(), rune->posY())->getDirection());
    }
    // Scheduled even if no rune was found, so that one which can fall later still gets its arrow.
    Delayed::call(RUNE_ARROW_INTERVAL, this, &HintsLayer::showRuneAnimation);
}

/// Motion stones call for energy after a while, and at once when they have stood still for three moves.
void HintsLayer::playIdleSond() {
    Delayed::killCallsTo(this, &HintsLayer::delayedIdle);
    // The counter is reset so that the next start doesn't call at once again.
    if (_motionController->getCycleWithoutMove() == 3) {
        _motionController->resetCycleWithoutMove();
        delayedIdle();
    } else {
        // clear() leaves this call alone, so a hint shown after 5 s doesn't silence the sound due
        // at 6 s; stopTimer() does.
        Delayed::call(MOTION_IDLE_DELAY, this, &HintsLayer::delayedIdle);
    }
}

void HintsLayer::delayedIdle() {
    // Checked when the sound is due, because the last motion stone may have gone during the wait.
    // The sound plays once for each start and doesn't reschedule itself.
    if (!_field->fieldTable()->selectStones(match3::selectors::MOTION_STONE(), SelectType::ACTIVE_FIELD).empty()) {
        const services::Sounds::Ids& calls = services::Sounds::MOTION_IDLE;
        _kit->playSound(calls[static_cast<size_t>(randomInt(0, static_cast<int>(calls.size()) - 1))]);
    }
}

}  // namespace game::board_view
