/*
 * Chooses the stones that match-3 bonuses hit and turns some of them into new bonuses on the way.
 * The explode methods read the explosion and its parents, then hand over to a selector that
 * searches the field and returns a list in which order and repeats matter. Changes of a stone's
 * bonus go through changeStoneEffect, which keeps the counters in step. The key and energy paths,
 * selectLockAndPortalIn and selectMotion, reserve their target by raising usedKeys, so a later
 * call takes the earlier one into account.
 */
#include "match3/explosions/BonusTargets.h"

#include <algorithm>
#include <limits>

#include "match3/ai/BossAIController.h"
#include "match3/ai/HintsManager.h"
#include "match3/board/MotionData.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/StartEffect.h"
#include "match3/board/StoneCounter.h"
#include "match3/board/gameStoneSorters.h"
#include "match3/explosions/BonusEffects.h"
#include "match3/explosions/Explosion.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/generation/targetSelectors.h"
#include "match3/matching/CombinationFinder.h"
#include "match3/mechanics/cell_color/CellColorController.h"
#include "match3/mechanics/column/ColumnController.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/statistics/CategoryLevels.h"
#include "platform/base/Log.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/quickSort.h"

namespace game::match3 {

namespace {

using Stones = BonusTargets::Stones;
using E = StoneEffect;

// Effects that count as the same sort of bonus. A plain stone (NONE) can turn into any sort.
const StoneEffectSet LINES = {E::HORIZONTAL, E::VERTICAL, E::NONE};
// A big bomb is in this set, so a change to E::BOMB picks it up as well and makes it a bomb of the
// requested level.
const StoneEffectSet BOMBS = {E::BOMB, E::BIG_BOMB, E::NONE};
const StoneEffectSet SQUARES = {E::SQUARE, E::NONE};
const StoneEffectSet DIAGONALS = {E::DIAGONAL, E::NONE};

/// How many kinds of stones a bonus tries before it gives up finding targets.
constexpr int MOST_KINDS = 7;

Position positionOf(const GameStone* stone) {
    return {stone->posX(), stone->posY()};
}

// True when the parent was started by the given booster on this very cell. The explode methods
// then return no targets for the stone. A missing parent gives false.
bool standsOn(const Explosion* parent, const StartEffect* booster, const GameStone* stone) {
    return parent && parent->startEffect == booster && positionOf(parent->stone()) == positionOf(stone);
}

// A stone that isn't in the list is no error. Only one entry goes, so a stone that is listed twice
// stays in once.
void removeFirst(Stones& stones, const GameStone* stone) {
    const auto found = std::ranges::find(stones, stone);
    if (found != stones.end()) {
        stones.erase(found);
    }
}

/// How many squares in a row led to this one, each setting off the next.
int getSimilarParentCount(const Explosion& explosion) {
    int count = 0;
    // The chain ends at the first parent with another effect. A square set off by a square, which
    // was set off by a square, which was set off by a line, gives 2.
    for (const Explosion* parent = explosion.parentExplosion; parent && parent->effect == explosion.effect;
         parent = parent->parentExplosion) {
        ++count;
    }
    return count;
}

/// Adds repeated hits for fish and amber of more than four levels: one for each level above the fourth.
void addDamage(Stones& stones) {
    // The count is taken before the loop because the repeats are appended to the same list; they
    // must not be visited and multiplied again.
    for (size_t index = 0, count = stones.size(); index < count; ++index) {
        GameStone* stone = stones[index];
        const int fish = stone->ownKind() == StoneType::FISH ? stone->getLevel() : 0;
        // The two levels count separately. A fish of level 6 with amber of level 5 gets 2 + 1 = 3
        // more entries; levels up to 4 add none.
        for (const int level : {fish, stone->amberLevel}) {
            stones.insert(stones.end(), static_cast<size_t>(std::max(level - 4, 0)), stone);
        }
    }
}

/// The stones that an ice cream rolls over: those ahead of the start, and on `radius` lanes to each side. Each lane
/// ends at the first column that still stands.
Stones rolledOver(const GameField& field, const Direction* direction, const GameStone* start, int radius) {
    const bool isVertical = Direction::isVertical(direction);
    Stones result;
    Stones lane;
    // The offset moves the lane across the rolling direction: along x for a vertical roll, along y
    // for a horizontal one. A radius of 1 gives three lanes, 0 just the stone's own.
    for (int offset = -radius; offset <= radius; ++offset) {
        lane.clear();
        field.selectStonesByDirection(direction, nullptr, start->posX() + (isVertical ? offset : 0),
                                      start->posY() + (isVertical ? 0 : offset), std::numeric_limits<int>::max(),
                                      RULE_ANY, lane, RULE_SKIP_DESTRUCTABLE);
        const auto column = std::ranges::find_if(
            lane, [&](const GameStone* stone) { return field.getCell(stone->posX(), stone->posY())->workColumn(); });
        // The end of the range is exclusive, so the + 1 keeps the stone on the column's cell in
        // the result and drops what lies behind it. Without a column the whole lane is taken.
        result.insert(result.end(), lane.begin(), column != lane.end() ? column + 1 : column);
    }
    return result;
}

// Appends a second entry for each blocker that one hit leaves standing. The loop covers only the
// entries present at the start; otherwise it would meet its own additions and never end. A stone
// that meets both conditions still gets one extra entry.
void hitDeepBlockersTwice(Stones& stones) {
    for (size_t index = 0, count = stones.size(); index < count; ++index) {
        GameStone* stone = stones[index];
        const bool isDeepBarrier =
            stone->isBarrier() && stone->countsAs() != StoneType::CHEST && stone->getTotalLevel() >= 2;
        if (stone->getBlockersLevel() > 1 || isDeepBarrier) {
            stones.push_back(stone);
        }
    }
}

/// Sorts the targets of keys. Those on the way of a motion stone come first, the nearest one in front; then those with
/// the fewest keys on their way to them, and then those that need the fewest more.
auto KeyPrioritySorter(const GameField& field, RandomGenerator& random) {
    OrderedMap<const GameStone*, size_t> places;
    for (const GameStone* motion :
         field.fieldTable()->selectStones(selectors::MOTION_STONE(), SelectType::ACTIVE_FIELD)) {
        const auto cells = MotionController::getNextCells(motion);
        // Index 0 is the next cell on the motion stone's way, so a smaller index means a nearer
        // stone. Cells without a stone are passed over.
        for (size_t index = 0; index < cells.size(); ++index) {
            if (const GameStone* stone = cells[index]->getStone()) {
                places[stone] = index;
            }
        }
    }
    const auto others = by(&GameStone::usedKeys, &GameStone::getTotalLevel, randomly(random));
    // The map moves into the comparator, which is used after this function has returned.
    return [places = std::move(places), others](const GameStone* a, const GameStone* b) {
        const size_t* placeOfA = places.find(a);
        const size_t* placeOfB = places.find(b);
        // A stone compared with itself has to go to the ordinary rules: the place rule below would
        // return 1 for it, as its place isn't smaller than itself.
        if (a == b || (!placeOfA && !placeOfB)) {
            return others(a, b);
        }
        return placeOfA && (!placeOfB || *placeOfA < *placeOfB) ? -1 : 1;
    };
}

}  // namespace

const ClassInfo& BonusTargets::info() {
    // Built once, on the first call. The listed pointers are null until injection has filled them,
    // so no other method may run before that. The _squareBomb flag isn't injected; it starts as
    // false and changes through setSquareBomb.
    static const ClassInfo info = ClassInfo::of<BonusTargets, Object>("match3.explosions.BonusTargets")
                                      .inject(&BonusTargets::_field)
                                      .inject(&BonusTargets::_combinationFinder)
                                      .inject(&BonusTargets::_generator)
                                      .inject(&BonusTargets::_stoneCounter)
                                      .inject(&BonusTargets::_cellColor)
                                      .inject(&BonusTargets::_columnController)
                                      .inject(&BonusTargets::_motionController)
                                      .inject(&BonusTargets::_bossAIController)
                                      .inject(&BonusTargets::_random)
                                      .inject(&BonusTargets::_squareSelectors)
                                      .inject(&BonusTargets::_hintsManager)
                                      .inject(&BonusTargets::_statistics);
    return info;
}

Stones BonusTargets::explodeSquare(Explosion& explosion) {
    const GameStone* stone = explosion.stone();
    Explosion* parent = explosion.parentExplosion;
    // An ice cream that was rolled with a square makes squares on its way, and each of them flies twice.
    const bool fliesTwice = parent && parent->effect == ExplosionEffect::ICE_CREAM_ROLL_BONUS && parent->mergeStone &&
                            parent->mergeStone->effect() == E::SQUARE;
    // Without _squareBomb the effect is null and squareArray returns the bare targets; with it,
    // each target also gets a dropped bomb.
    const SelectorParams params{.stone = stone,
                                .cellColor = _cellColor->distributeColorExplosion(parent, &explosion),
                                .effect = _squareBomb ? E::BOMB : nullptr};
    // With four squares in a row behind it, the count is 4 and this square may no longer aim at
    // other squares, which bounds such chains.
    return squareArray(params, fliesTwice ? 2 : 1, squareSkip(explosion), stone->countsAs(),
                       getSimilarParentCount(explosion) < 4);
}

Stones BonusTargets::explodeSquarePair(Explosion& explosion, const BonusEffect& pair) {
    GameStone* other = explosion.otherStone;
    if (!other) {
        return {};
    }
    const bool isTwoSquares = pair.effect == E::SQUARE_SQUARE;
    // The square bomb rule replaces the carried effect for two squares only. A square paired with
    // another bonus keeps dropping that bonus.
    const SelectorParams params{
        .stone = explosion.stone(),
        .otherStone = other,
        .cellColor = _cellColor->distributeColorExplosion(explosion.parentExplosion, &explosion),
        .effect = isTwoSquares && _squareBomb ? E::BOMB : pair.carried};
    // Two squares send three flights, other pairs one. Both swapped stones are skipped, and what
    // is dropped has the kind of the other stone.
    return squareArray(params, isTwoSquares ? 3 : 1, {explosion.stone(), other}, other->ownKind());
}

Stones BonusTargets::squareArray(const SelectorParams& params, int count, const Stones& skip,
                                 const StoneType* stoneType, bool allowOtherSquere) {
    const bool player = _field->player;
    const StoneSelector commonRule = allowOtherSquere
                                         ? selectors::NO_RUNES_NO_ENEMY_COLOOR(player, params.cellColor)
                                         : selectors::NO_RUNES_NO_SQUARE_NO_ENEMY_COLOOR(player, params.cellColor);
    Stones result =
        _field->fieldTable()->prioritySelector(_squareSelectors->getSelectors(params), commonRule, count, skip);
    if (params.effect && params.effect != E::NONE) {
        // The dropped stones are appended to the list being read, so the number of targets is
        // fixed first. Each one shares its target's cell and points back to it through
        // duplicateStone.
        for (size_t index = 0, targets = result.size(); index < targets; ++index) {
            GameStone* target = result[index];
            GameStone* dropped =
                _field->fieldTable()->createStone(stoneType, target->posX(), target->posY(), params.effect);
            dropped->duplicate = true;
            dropped->duplicateStone = target;
            result.push_back(dropped);
        }
        // Brings the dropped bonuses to the front. Targets t1, t2 grow to t1, t2, d1, d2 and end
        // up as d2, d1, t2, t1, so the targets are reversed as well.
        std::ranges::reverse(result);
    }
    // Adds 1 for each entry that the hints manager counts as a goal. Dropped bonuses are in the
    // list by now and are checked too. Unit tests leave the statistics untouched.
    if (!_field->unitTest) {
        for (const GameStone* target : result) {
            _statistics->squaresCount += _hintsManager->isGoal(target);
        }
    }
    return result;
}

/// Stones that a square doesn't aim at: itself, the bonus that its match created, the stone on its cell, and what the
/// neighbouring explosions in the tree hit.
Stones BonusTargets::squareSkip(const Explosion& explosion) const {
    GameStone* stone = explosion.stone();
    Stones skip = {stone, explosion.createdBonus, _field->getStone(stone->posX(), stone->posY())};
    if (explosion.parentExplosion) {
        for (const Explosion* sibling : explosion.parentExplosion->explosions) {
            // Duplicates are left out, as they merely stand for another stone on the same cell.
            if (!sibling->stone()->duplicate) {
                skip.push_back(sibling->stone());
            }
        }
    }
    _columnController->findColumn(explosion, skip);
    return skip;
}

// Takes over just the kind of a stone generated for this cell; the bonus that the stone carries
// isn't set here. The stone itself changes, and the selectors then search by its new kind.
void BonusTargets::drawKind(GameStone* stone) {
    stone->setStoneType(_field->generateShuffleStone(stone->posX(), stone->posY())->ownKind());
}

Stones BonusTargets::explodeBonusSuperStones(GameStone* stone, const Explosion* parentExplosion) {
    // Returns before a kind is drawn, so the stone keeps its type in this case.
    if (standsOn(parentExplosion, StartEffect::LOLLIPOP_SUPER, stone)) {
        return {};
    }
    drawKind(stone);
    Stones result = selectByTargetType(stone);
    // Stops at the first kind that is found on the field. In the worst case there are 7 searches
    // and 1 + 6 * 2 = 13 draws.
    for (int tried = 1; tried < MOST_KINDS && result.empty(); ++tried) {
        // The kinds that are tried follow from the random numbers, so each try draws two kinds and uses the second.
        drawKind(stone);
        drawKind(stone);
        result = selectByTargetType(stone);
    }
    return result;
}

Stones BonusTargets::explodeBonusSuperBombStones(GameStone* stone) {
    // A stone that already has a colour tries that one first. Its kind is redrawn only if the
    // search comes back empty.
    if (stone->ownKind() == StoneType::SUPER) {
        drawKind(stone);
    }
    Stones result = superBombStones(stone, 1);
    for (int tried = 1; tried < MOST_KINDS && result.empty(); ++tried) {
        drawKind(stone);
        // A failed try leaves the field as it was, since superBombStones changes just the stones
        // it has found. Unlike the plain super stone, each retry here draws once.
        result = superBombStones(stone, 1);
    }
    return result;
}

Stones BonusTargets::selectByTargetType(const GameStone* target) const {
    return _field->fieldTable()->selectStones(selectors::BY_STONE_TYPE_NO_BLOCKERS(target->ownKind()),
                                              SelectType::ACTIVE_FIELD);
}

Stones BonusTargets::selectByTypeEffects(const GameStone* target, StoneEffectSet effects,
                                         bool skipLockCombination) const {
    return _field->fieldTable()->selectStones(
        selectors::BY_STONE_TYPE_EFFECTS_NO_BLOCKERS(target, effects, skipLockCombination), SelectType::ACTIVE_FIELD);
}

Stones BonusTargets::superBombStones(const GameStone* target, int level) {
    Stones stones = selectByTypeEffects(target, BOMBS, true);
    for (GameStone* stone : stones) {
        // Stones that already are bombs keep their old level, because changeStoneEffect returns
        // early for an unchanged effect.
        changeStoneEffect(stone, E::BOMB, level);
    }
    return stones;
}

Stones BonusTargets::superDiagonalStones(const GameStone* target) {
    Stones stones = selectByTypeEffects(target, DIAGONALS, false);
    for (GameStone* stone : stones) {
        changeStoneEffect(stone, E::DIAGONAL);
    }
    return stones;
}

Stones BonusTargets::superLineStones(const GameStone* target) {
    Stones stones = selectByTypeEffects(target, LINES, false);
    for (GameStone* stone : stones) {
        // Existing lines keep their direction. Only the others draw a random number, so the number
        // of draws depends on how many plain stones were found.
        if (!E::isLine(stone->effect())) {
            changeStoneEffect(stone, E::getRandomLine(_random->nextDouble()));
        }
    }
    return stones;
}

Stones BonusTargets::superSquareStones(const GameStone* target) {
    Stones stones = selectByTypeEffects(target, SQUARES, false);
    for (GameStone* stone : stones) {
        changeStoneEffect(stone, E::SQUARE);
    }
    return stones;
}

// Books the stone out of both counters under its old effect, changes it, and books it in again
// under the new one. The counter calls must stay on their own sides of setEffect and setLevel, or
// the two bookings would describe the same state. An unchanged effect returns at once, even if the
// level differs.
void BonusTargets::changeStoneEffect(GameStone* stone, const StoneEffect* effect, int level) {
    if (stone->effect() == effect) {
        return;
    }
    _generator->increaseAvailableCounters(stone);
    _stoneCounter->decreaseStoneCounter(stone);
    stone->setEffect(effect);
    stone->setLevel(level);
    if (level <= 1) {
        stone->resetDelayed();
    }
    _generator->decreaseAvailableCounters(stone);
    _stoneCounter->increaseStoneCounter(stone);
    _field->mirrorUpdateStone(stone, false);
    // Copied after the mirror update, so that it takes the value of mirrored as it stands then.
    stone->mirrorSpawn = stone->mirrored;
}

Stones BonusTargets::selectSuperWithSuperTargets() const {
    Stones stones = _field->fieldTable()->selectStones(selectors::DESTRUCTIBLE, SelectType::ACTIVE_FIELD);
    // A fish of level 6 thus appears three times: once from the selection and twice from the added
    // damage.
    addDamage(stones);
    return stones;
}

Stones BonusTargets::selectIceCreamWithSuperTargets() const {
    Stones stones = _field->fieldTable()->selectStones(selectors::DESTRUCTIBLE, SelectType::ACTIVE_FIELD);
    for (size_t index = 0, count = stones.size(); index < count; ++index) {
        GameStone* stone = stones[index];
        const bool isGoneAfterOne = stone->isBarrier() && stone->getTotalLevel() == 1;
        stones.push_back(
            isGoneAfterOne ? _field->fieldTable()->createStone(StoneType::EMPTY, stone->posX(), stone->posY()) : stone);
    }
    return stones;
}

Stones BonusTargets::explodeIceCreamStone(Explosion& explosion) {
    GameStone* stone = explosion.stone();
    const Explosion* parent = explosion.parentExplosion;
    if (standsOn(parent, StartEffect::LOLLIPOP_ICE_CREAM, stone)) {
        return {};
    }
    // The way the parent rolled, from its own stone to the stone it merged with. It stays null
    // when there is no parent or the parent wasn't a plain roll.
    const Direction* parentDirection =
        parent && parent->effect == ExplosionEffect::ICE_CREAM_ROLL && parent->mergeStone
            ? Direction::getDirectionByPosition(positionOf(parent->stone()), positionOf(parent->mergeStone))
            : nullptr;
    GameStone* second = _combinationFinder->findRandomIceCreamMergeStone(stone, parentDirection);
    // The search with the parent's direction may find nothing; then it is repeated without one
    // before the ice cream gives up.
    if (!second && parentDirection) {
        second = _combinationFinder->findRandomIceCreamMergeStone(stone, nullptr);
    }
    if (!second) {
        explosion.effect = ExplosionEffect::INVISIBLE;
        return {};
    }
    // Has to be stored: an ice cream set off by this roll reads the parent's mergeStone to find
    // out which way it went.
    explosion.mergeStone = second;
    return selectIceCreamDirectionTargets(Direction::getDirectionByPosition(positionOf(stone), positionOf(second)),
                                          stone, second, 1, nullptr, false);
}

Stones BonusTargets::selectIceCreamDirectionTargets(const Direction* direction, GameStone* startStone,
                                                    GameStone* secondStone, int radius, const StoneEffect* changeEffect,
                                                    bool doubleDamageBlockers) {
    Stones result = rolledOver(*_field, direction, startStone, radius);
    // Both swapped stones leave the list before effects are spread and blockers doubled, so
    // neither step touches them. They come back below if they still hold something to hit. Neither
    // pointer may be null, as both are read there.
    removeFirst(result, startStone);
    removeFirst(result, secondStone);
    if (changeEffect) {
        spread(changeEffect, result);
    }
    if (doubleDamageBlockers) {
        hitDeepBlockersTwice(result);
    }

    // A bare ice cream is used up by the roll. One under a blocker, or a stone with another
    // effect, still has to be hit.
    const auto isMoreThanIceCream = [](const GameStone* stone) {
        return stone->getBlockersLevel() > 0 || stone->effect() != E::ICE_CREAM;
    };
    if (isMoreThanIceCream(startStone)) {
        result.insert(result.begin(), startStone);
    }
    if (isMoreThanIceCream(secondStone) && !_field->getCell(secondStone->posX(), secondStone->posY())->isNull) {
        result.insert(result.begin(), secondStone);
    }
    // Sorts by distance from the start, which also brings the repeats of doubled blockers next to
    // their first entry's distance.
    quickSort(result, GameStoneDistanceSorter(positionOf(startStone)));
    return result;
}

/// Gives the effect to the plain stones in the list, and to those that have another bonus of the same sort.
void BonusTargets::spread(const StoneEffect* effect, const Stones& stones) {
    // An effect that is no bomb, square or line falls through to the diagonals.
    const StoneEffectSet family = effect == E::BOMB     ? BOMBS
                                  : effect == E::SQUARE ? SQUARES
                                  : E::isLine(effect)   ? LINES
                                                        : DIAGONALS;
    for (GameStone* stone : stones) {
        // Marked, blocked and non-regular stones stay as they are. A line of the other direction
        // does change here, unlike in superLineStones. Bombs made this way get level 2, but
        // existing bombs keep theirs.
        if (!stone->mark && stone->notBlocked() && stone->countsAs()->regular && family.contains(stone->effect())) {
            changeStoneEffect(stone, effect, effect == E::BOMB ? 2 : 1);
        }
    }
}

Stones BonusTargets::selectLockAndPortalIn() {
    // The portals are searched only if no lock takes the key. Asking for both up front would raise
    // usedKeys on a portal although its key goes to a lock.
    Stones locks = select(selectors::LOCK_AND_GHOSTS2LVL);
    return !locks.empty() ? locks : select(selectors::PORTAL_IN);
}

/// The first stone that needs more keys than are already flying to it.
Stones BonusTargets::select(const StoneSelector& condition) {
    Stones stones = _field->fieldTable()->selectStones(condition, SelectType::ACTIVE_FIELD);
    quickSort(stones, KeyPrioritySorter(*_field, *_random));
    for (GameStone* stone : stones) {
        const MotionData* portal = _field->getCell(stone->posX(), stone->posY())->motionData;
        // A lock of level 2 accepts two keys: usedKeys goes from 0 to 1 to 2, and the third call
        // passes on to the next stone. On a cell with motion data its keyCount can demand more
        // keys than the stone's level.
        if (stone->getTotalLevel() > stone->usedKeys || (portal && portal->keyCount > stone->usedKeys)) {
            // Reserves the key now, before it arrives, so that the next call doesn't send one too
            // many.
            ++stone->usedKeys;
            return {stone};
        }
    }
    return {};
}

Stones BonusTargets::selectMotion() {
    Stones stones = _field->fieldTable()->selectStones(
        selectors::MOTION_STONE(_bossAIController->currentMotionEffects()), SelectType::ACTIVE_FIELD);
    _motionController->updateBlokedPriority(stones);
    quickSort(stones, MotionStoneSorter(*_random));
    // The first stone in sorted order whose level isn't yet covered by energy on its way. If all
    // are covered, or there are none, the result is empty.
    const auto first =
        std::ranges::find_if(stones, [](const GameStone* stone) { return stone->getTotalLevel() > stone->usedKeys; });
    if (first == stones.end()) {
        return {};
    }
    ++(*first)->usedKeys;
    return {*first};
}

}  // namespace game::match3
