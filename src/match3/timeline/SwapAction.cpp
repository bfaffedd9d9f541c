/*
 * Carries out a player's move of one stone in a direction. execute() finds the partner, gives up
 * if a stone's state or a wall prevents the move, and then chooses between a rolling ice cream, a
 * regular swap and a mere show of movement. The first two exchange the stones, search for
 * combinations and hand any they find to swap(), which locks the stones, starts the cycle and
 * schedules the explosion. _start and _stone2 are filled in by execute(), and the steps after it
 * rely on them.
 */
#include "match3/timeline/SwapAction.h"

#include <algorithm>

#include "match3/ai/HintsManager.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/GameField.h"
#include "match3/board/M3GameConstants.h"
#include "match3/board/M3GameEvent.h"
#include "match3/matching/CombinationFinder.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/replay/ReplayRecorder.h"
#include "match3/states/PlayState.h"
#include "match3/statistics/CategoryLevels.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/UnlockFallAction.h"
#include "match3/timeline/ViewActions.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

// The first combination with the flag wins, so the order of the list decides between several. The
// flag is a pointer to a member, which lets one search serve both getters below. Each combination
// needs an effect, as it is dereferenced here.
Combination* findByEffect(const std::vector<Combination*>& combinations, bool ExplosionEffect::* flag) {
    const auto found = std::ranges::find_if(
        combinations, [flag](const Combination* combination) { return combination->effect()->*flag; });
    return found != combinations.end() ? *found : nullptr;
}

// Tells swap() that the partner is an unblocked ice cream as well, in which case the two really
// change places.
bool isFreeIceCream(const GameStone* stone) {
    return stone->effect() == StoneEffect::ICE_CREAM && stone->notBlocked();
}

}  // namespace

Combination* SwapAction::getCenteredCombination(const std::vector<Combination*>& combinations) {
    return findByEffect(combinations, &ExplosionEffect::centered);
}

Combination* SwapAction::getRolledCombination(const std::vector<Combination*>& combinations) {
    return findByEffect(combinations, &ExplosionEffect::rolled);
}

void SwapAction::userMarchSet(const std::vector<Combination*>& combinations) {
    for (Combination* combination : combinations) {
        // A super combination does not get the mark here, but keeps one that it already has.
        combination->userMarch = combination->userMarch || !combination->isSuper;
    }
}

bool SwapAction::iceCreamNoSwap(const GameStone* stone1, const GameStone* stone2) {
    // Without allowedMove on the partner the answer is false, whatever the rest. Two movable
    // stones of which neither is a duplicate also give false, and execute() then swaps them
    // regularly.
    return stone2->allowedMove && (stone1->duplicate || stone2->duplicate || !stone2->isMovable());
}

std::vector<Combination*> SwapAction::findRollCombinations(GameField& field, GameStone* iceCream, GameStone* partner) {
    // The search must see the ice cream in its partner's cell. The same call after it exchanges
    // the positions back, so the caller finds the field as it was.
    field.swapPositions(iceCream, partner);
    std::vector<Combination*> combinations = field.findCombinations(std::vector{iceCream, partner});
    field.swapPositions(iceCream, partner);
    return combinations;
}

/// The reason why the stone can't be moved; empty if it can.
std::string_view SwapAction::reasonAgainst(const GameStone* stone) const {
    // The first check that holds supplies the text. execute() only logs it and tests whether it is
    // empty.
    return stone->isDestroyed()             ? "stoped by destroyed"
           : stone->getBlockersLevel() >= 1 ? "stoped by blockes"
           : stone->lockFall                ? "stoped by stone1 lockFall"
           : stone->lockCombination         ? "stoped by stone1 lockCombination"
                                            : "";
}

std::string_view SwapAction::reasonAgainstPartner(const GameStone* stone) const {
    // Stones of these types are let through before their level and locks are looked at.
    static const StoneTypeSet always{StoneType::MOTION, StoneType::EMPTY_COLUMN, StoneType::WOLF};
    // Null has to be tested first, because the checks below dereference the stone.
    if (!stone) {
        return "stopped stone2 null";
    }
    // A chest has lockFall set from its first hit on, but an ice cream can still roll over it.
    const bool isHeld = stone->lockFall && stone->ownKind() != StoneType::CHEST;
    return always.contains(stone->ownKind()) ? ""
           : stone->level() == 0             ? "stopped stone2 level = 0"
           : isHeld                          ? "stopped stone2 lockFall"
           : stone->lockCombination          ? "stopped stone2 lockCombination"
                                             : "";
}

/// Whether a wall on either side prevents the swap.
bool SwapAction::isBlocked() const {
    // A wall may belong to either of the two cells, so the start cell is asked about the direction
    // of the move and the neighbour about the opposite one. A missing cell counts as no wall.
    const GameField& field = *factory->field;
    const GameCell* cell = field.getCell(_start.x, _start.y);
    const GameCell* near = field.getCellNear(_start.x, _start.y, _direction, SelectType::ACTIVE_FIELD);
    return (cell && cell->swapBlocked(_direction)) || (near && near->swapBlocked(Direction::invert(_direction)));
}

GameStone* SwapAction::findPartner(const GameField& field, const CombinationFinder& finder, GameStone* stone,
                                   const Direction* direction) {
    GameStone* near = field.getStoneNear(stone->posX(), stone->posY(), direction, SelectType::ACTIVE_FIELD);
    // Only an ice cream beside nothing, or beside an indestructible stone, looks further along the
    // direction. For other stones the neighbour is returned as it is, null included.
    const bool rollsOver = stone->countsAs() == StoneType::ICE_CREAM && (!near || near->isIndestructible());
    return rollsOver ? finder.getIceCreamMergeStoneByDirection(stone, direction) : near;
}

/// Notes for the statistics which moves the player could have made.
void SwapAction::checkHint() const {
    const HintsManager& hints = *factory->hintsManager;
    CategoryLevels& statistics = *factory->statistics;
    statistics.setAvailableBonusCombinations(hints.getCombinations(), *factory->bonusCollector);
    // Cleared first, so that no combination from an earlier move remains if there is no best one
    // now or it is a random one.
    statistics.hintManagerCombination.reset();
    const Combination* best = hints.getBestCombination();
    if (best && best->checkerType != static_cast<int>(BehaviorType::Random)) {
        statistics.setHintManagerCombination(*best);
    }
}

void SwapAction::execute() {
    const GameField& field = *factory->field;
    const CombinationFinder& finder = *factory->combinationFinder;
    if (!factory->lCController->hasMovesLeft()) {
        return;
    }
    // Kept now, because a swap changes the stone's position, while isBlocked() and record() need
    // the cell that it came from.
    _start = {_stone1->posX(), _stone1->posY()};
    _stone2 = findPartner(field, finder, _stone1, _direction);  // the same partner as in hints and shuffles
    // Differs from _stone2 when an ice cream rolls over something. The stone right beside it is
    // then the one to check, and the partner further away is checked only across a hole.
    const GameStone* near = field.getStoneNear(_start.x, _start.y, _direction, SelectType::ACTIVE_FIELD);
    std::string_view reason = reasonAgainst(_stone1);
    reason = reason.empty() ? reasonAgainstPartner(near ? near : _stone2) : reason;
    if (!reason.empty()) {
        Cc::logch("Swap", reason);
        return;
    }
    if (isBlocked()) {
        // A move against a wall is recorded as unsuccessful and shown, unlike the refusals above,
        // which are only logged.
        record(false);
        factory->timeline->show(BlockedSwapViewAction{_stone1, _direction});
        return;
    }
    // The partner's lock is tested here too, since the check above may have looked at a nearer
    // stone or passed the partner for its type. A wolf may be locked, but not in a delayed
    // explosion.
    if ((_stone2->lockCombination && _stone2->ownKind() != StoneType::WOLF) || _stone2->isDelayedExplosion()) {
        return;
    }

    checkHint();
    // This must precede the test for a movable partner: a duplicate can be movable and would
    // otherwise be swapped instead of rolled over.
    if (_stone1->countsAs() == StoneType::ICE_CREAM && iceCreamNoSwap(_stone1, _stone2)) {
        swapIceCream();
    } else if (_stone2->isMovable()) {
        swapRegular();
    } else if (_stone2->ownKind() == StoneType::EMPTY &&
               !field.getCell(_stone2->posX(), _stone2->posY())->isLockMotion()) {
        // A stone can't stay in an empty place, so it only moves there and back, and the move
        // counts as unsuccessful.
        record(false);
        dummySwap(OneDummySwapViewAction{_stone1, _stone2});
    }
}

void SwapAction::swapRegular() {
    GameField& field = *factory->field;
    GameTimeline& timeline = *factory->timeline;
    // Matches are searched on the board as it is after the move, so the swap comes first and is
    // taken back if nothing is found.
    field.swap(_stone1, _stone2);
    timeline.show(UpdateStonesAction{{_stone1, _stone2}});
    const std::vector<Combination*> combinations = field.findCombinations(std::vector{_stone1, _stone2});
    // Only the effect of the moved stone counts for the special sound; the same effect on its
    // partner does not.
    const bool isSquareMatch = !combinations.empty() && _stone1->effect() == StoneEffect::SQUARE_SQUARE;
    timeline.show(PlaySoundViewAction{isSquareMatch ? "square_match" : "12_swap"});
    record(!combinations.empty());
    if (combinations.empty()) {
        field.swap(_stone1, _stone2);
        dummySwap(DummySwapViewAction{_stone1, _stone2});
    } else {
        swap(combinations);
    }
}

/// An ice cream changes places with the other stone for the search only: it will roll over that stone, which stays in
/// its cell.
void SwapAction::swapIceCream() {
    GameField& field = *factory->field;
    field.swapPositions(_stone1, _stone2);
    const std::vector<Combination*> combinations = field.findCombinations(std::vector{_stone1, _stone2});
    if (combinations.empty()) {
        // A roll without a match leaves no trace: the positions go back, and nothing is recorded,
        // played or shown.
        field.swapPositions(_stone1, _stone2);
        return;
    }
    factory->timeline->show(UpdateStonesAction{{_stone1}});
    factory->timeline->show(PlaySoundViewAction{"12_swap"});
    record(true);
    swap(combinations);
}

/// Shows the stones swapping and going back. Nothing changes on the board.
template <class View>
void SwapAction::dummySwap(View view) {
    GameTimeline& timeline = *factory->timeline;
    const std::vector<GameStone*> both{_stone1, _stone2};
    for (GameStone* stone : both) {
        // Both locks hold until UnlockStonesAction runs after View::DURATION, so the stones
        // neither fall nor match during the animation.
        stone->lockFall = true;
        stone->lockCombination = true;
        stone->lastStepMove = stone->lastStepMove || timeline.cycleStarted();
    }
    timeline.show(view);
    timeline.addAction(make<DeactivateFieldAction>("SWAP"), 0);
    timeline.addAction(make<ActivateFieldAction>("SWAP"), View::DURATION);
    timeline.addAction(make<UnlockStonesAction>(both), View::DURATION);
    timeline.show(UpdateStonesAction{both}, View::DURATION);
    // Decided now and not when the animation ends, so a cycle that begins in between does not stop
    // the activation.
    if (!timeline.cycleStarted()) {
        timeline.show(ActivateBoostersAction{}, View::DURATION);
    }
}

void SwapAction::swap(const std::vector<Combination*>& combinations) {
    userMarchSet(combinations);
    const auto explosion = make<ExplodeCombinationsAction>(combinations, true);
    explosion->lockStones();  // before another action can change them
    factory->timeline->startCycle(CycleMode::USER_MOVE);

    const auto mergeStoneOf = [this](const Combination& combination) {
        // The stone to merge is the one of the swapped pair that the combination does not belong
        // to.
        return combination.stone() == _stone1 ? _stone2 : _stone1;
    };
    float delay = 0;
    // A centered combination takes precedence over a rolled one. The explosion then waits for the
    // merge animation, which lasts 2 * DURATION_STONE_MOVE.
    if (Combination* centered = getCenteredCombination(combinations)) {
        centered->mergeStone = mergeStoneOf(*centered);
        delay = show(MergeSwapViewAction{centered->stone(), centered->mergeStone});
    } else {
        Combination* rolled = getRolledCombination(combinations);
        if (rolled) {
            rolled->mergeStone = mergeStoneOf(*rolled);
        }
        // After the exchange is undone no swap is shown, so the delay stays 0 and the roll begins
        // at once. With a free ice cream as partner the exchange stands and is shown.
        if (rolled && !isFreeIceCream(_stone2)) {
            undoSwap();  // the ice cream rolls from its old cell
        } else {
            delay = show(PlayerSwapViewAction{_stone1, _stone2});
            // Added on top of the swap animation for ordinary matches; a roll follows the
            // animation directly.
            explosion->addSimpleExplosionDelay(rolled ? 0 : M3GameConstants::SWAP_REGULAR_DELAY);
        }
    }
    factory->statistics->addAvailableMovesList(factory->hintsManager->getCombinations());
    factory->ed->dispatchEvent(ExploderEvent(M3GameEvent::COMBINATIONS_TO_ANALITICS, {}, combinations));
    // Comes last because the delay may be 0, and the merge stones and extra delay have to be set
    // before the explosion runs.
    factory->timeline->addAction(explosion, delay);
}

template <class View>
float SwapAction::show(View view) {
    // The view's length is returned so that swap() can delay the explosion by it.
    factory->timeline->show(view);
    return View::DURATION;
}

void SwapAction::undoSwap() {
    // There are two ways back because there are two ways in: swapIceCream() exchanges only the
    // positions, while swapRegular() uses GameField::swap().
    if (_stone1->effect() == StoneEffect::ICE_CREAM && iceCreamNoSwap(_stone1, _stone2)) {
        factory->field->swapPositions(_stone1, _stone2);
    } else {
        factory->field->swap(_stone1, _stone2);
    }
}

void SwapAction::record(bool success) const {
    // The statistics and the replay get the same outcome. Blocked and failed swaps are recorded
    // too, with _start as the cell, wherever the stones are by now.
    PlayState::analyticEffectiveMove(*factory->statistics, success);
    factory->replayRecorder->swap(_start, _direction, success);
}

}  // namespace game::match3
