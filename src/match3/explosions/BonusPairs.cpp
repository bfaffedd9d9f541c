/*
 * Turns a swap of two bonuses into combinations. A table is walked from the top, and the first row
 * that accepts the two effects decides what is hit, which explosion effect it gets and what both
 * stones carry afterwards. The targets are picked while the stones still have their old effects;
 * then the effects are replaced, and the other stone or a bonus match may get a combination of its
 * own. Some rows are recognised by their explosion effect or sub type, so changing these in the
 * table changes the control flow too.
 */
#include "match3/explosions/BonusPairs.h"

#include <algorithm>

#include "match3/board/StartEffect.h"
#include "match3/explosions/BonusShapes.h"
#include "match3/explosions/BonusTargets.h"
#include "match3/matching/CombinationFinder.h"
#include "match3/mechanics/mirror/MirrorController.h"

namespace game::match3 {

namespace {

using Stones = std::vector<GameStone*>;
using E = StoneEffect;
using K = ExplosionEffect;
using S = StartEffect;

/// Two stones after their swap.
struct Swap {
    const GameField& field;
    BonusTargets& targets;
    /// The pair's main bonus (see BonusPair::main) if it has one, else the moved stone.
    GameStone* one;
    GameStone* two;
    // moved and partner keep the roles of the player's move when build exchanges one and two,
    // because the direction of a roll is derived from them.
    GameStone* moved;
    GameStone* partner;
};

}  // namespace

/// What happens when two bonuses are swapped: which stones are hit, what explodes with the main bonus, and what becomes
/// of both. Null and 0 mean nothing.
struct BonusPair {
    /// Whether the other bonus explodes with the rest, or on its own before or after it.
    enum Other { Included, First, Last };

    bool (*main)(const StoneEffect* effect);
    bool (*other)(const StoneEffect* effect);
    /// The main bonus is always the centre, even if the player moved the other one.
    bool mainFirst;
    Stones (*targets)(const Swap& swap);
    const ExplosionEffect* effect;
    // Null keeps the stone's effect, whereas E::NONE overwrites it and so takes the bonus away.
    const StoneEffect* oneBecomes;
    const StoneEffect* twoBecomes;
    std::string_view subType;
    // A sum of group bits for the main combination: 15 is 1 + 2 + 4 + 8, all four groups, and 0
    // sets none.
    int barrierExploderFlag;
    Other otherStone = Included;
    int otherBarrierExploderFlag = 0;
    /// The start effect of the targets' explosions.
    const StartEffect* startEffect = nullptr;
};

namespace {

using Pair = BonusPair;

Stones onlyItself(const Swap& swap) {
    return {swap.one};
}

Stones bigBomb(const Swap& swap) {
    Stones stones;
    bonus_shapes::bigBombArray(swap.field, swap.one, stones);
    return stones;
}

Stones threeWideCross(const Swap& swap) {
    return bonus_shapes::lineWithBombArray(swap.field, swap.one);
}

/// Removes the repeated stones from the list and returns them: second hits come after all first ones.
Stones selectDuplicates(Stones& stones) {
    // The first mention of a stone keeps its place, later ones go to the second list: a, b, a, c
    // leaves a, b, c and returns a.
    Stones once;
    Stones again;
    for (GameStone* stone : stones) {
        (std::ranges::find(once, stone) == once.end() ? once : again).push_back(stone);
    }
    stones = std::move(once);
    return again;
}

Stones crossAndDiagonals(const Swap& swap) {
    return bonus_shapes::lineWithDiagonalArray(swap.field, swap.one, 3);
}

Stones cross(const Swap& swap) {
    return bonus_shapes::lineWithLineArray(swap.field, swap.one, 3);
}

// Here and in the four functions below, mainFirst has already put the colour bomb into swap.one,
// so swap.two is the stone that decides what is selected.
Stones allOfKind(const Swap& swap) {
    return swap.targets.selectByTargetType(swap.two);
}

Stones allAsBombs(const Swap& swap) {
    return swap.targets.superBombStones(swap.two, 2);
}

Stones allAsDiagonals(const Swap& swap) {
    return swap.targets.superDiagonalStones(swap.two);
}

Stones allAsLines(const Swap& swap) {
    return swap.targets.superLineStones(swap.two);
}

Stones allAsSquares(const Swap& swap) {
    return swap.targets.superSquareStones(swap.two);
}

Stones wholeBoard(const Swap& swap) {
    return swap.targets.selectSuperWithSuperTargets();
}

Stones wholeBoardTwice(const Swap& swap) {
    Stones stones = swap.targets.selectIceCreamWithSuperTargets();
    for (int count = 0; count < 2; ++count) {
        stones.push_back(swap.field.fieldTable()->createStone(StoneType::EMPTY, swap.one->posX(), swap.one->posY()));
    }
    return stones;
}

/// The direction in which the player dragged the stone.
const Direction* directionOf(const Swap& swap) {
    // The moved stone already lies in its new cell and the partner in the one it left, so the way
    // from partner to moved is the drag. With the partner at (2, 3) and the moved stone at (3, 3),
    // the player dragged from x 2 to x 3.
    return Direction::getDirectionByPosition({swap.partner->posX(), swap.partner->posY()},
                                             {swap.moved->posX(), swap.moved->posY()});
}

/// Rolls along a single lane and spreads the other bonus on it. Line bonuses are turned to lie across the lane.
Stones rollWithBonus(const Swap& swap) {
    const Direction* direction = directionOf(swap);
    const StoneEffect* spread = swap.two->effect();
    if (E::isLine(spread)) {
        spread = Direction::isHorizontal(direction) ? E::VERTICAL : E::HORIZONTAL;
    }
    return swap.targets.selectIceCreamDirectionTargets(direction, swap.moved, swap.partner, 0, spread, true);
}

Stones roll(const Swap& swap) {
    return swap.targets.selectIceCreamDirectionTargets(directionOf(swap), swap.partner, swap.moved, 1, nullptr, false);
}

// Accepts a stone without a bonus too, so a row that uses it needs its own branch in accepts to
// narrow it down.
bool isAny(const StoneEffect*) {
    return true;
}

// Order matters, since later rows take what earlier ones refuse. An ice cream moved onto a blocked
// bomb fails ICE_CREAM_ROLL_BONUS, which wants an unblocked partner, then ICE_CREAM_SUPER, and
// ends in the last row as a plain roll. Placed higher, that last row would take every swap in
// which an ice cream is moved.
const Pair PAIRS[] = {
    // Two bonuses that explode around themselves.
    {E::isBomb, E::isBomb, false, bigBomb, K::BIG_BOMB, E::BIG_BOMB, E::NONE, "bombBomb", 0, Pair::Included, 0,
     S::CROSS_CHILD},
    {E::isBomb, E::isDiagonal, false, threeWideCross, K::BIG_CROSS, E::NONE, E::NONE, "bombDiagonal", 15,
     Pair::Included, 0, S::CROSS_CHILD},
    {E::isDiagonal, E::isDiagonal, false, crossAndDiagonals, K::CROSS_DIAGONAL, E::NONE, E::NONE, "diagonalDiagonal",
     15, Pair::Included, 0, S::CROSS_CHILD},
    {E::isLine, E::isBomb, false, threeWideCross, K::BIG_CROSS, E::NONE, E::NONE, "lineBomb", 15, Pair::Included, 0,
     S::CROSS_CHILD},
    {E::isLine, E::isDiagonal, false, crossAndDiagonals, K::CROSS_DIAGONAL, E::NONE, E::NONE, "lineDiagonal", 15,
     Pair::Included, 0, S::CROSS_CHILD},
    {E::isLine, E::isLine, false, cross, K::CROSS, E::NONE, E::NONE, "lineLine", 15, Pair::Included, 0, S::CROSS_CHILD},

    // A square carries the other one away.
    {E::isSquare, E::isBomb, true, onlyItself, K::SQUARE, E::SQUARE_BOMB, E::NONE, "bombSquare", 15, Pair::First, 15},
    {E::isSquare, E::isDiagonal, true, onlyItself, K::SQUARE, E::SQUARE_DIAGONAL, E::NONE, "squareDiagonal", 15,
     Pair::First, 15},
    {E::isSquare, E::isHorizontal, true, onlyItself, K::SQUARE, E::SQUARE_HORIZONTAL, E::NONE, "lineSquare", 0,
     Pair::Last, 15},
    {E::isSquare, E::isVertical, true, onlyItself, K::SQUARE, E::SQUARE_VERTICAL, E::NONE, "lineSquare", 0, Pair::Last,
     15},
    {E::isSquare, E::isSquare, false, onlyItself, K::SQUARE, E::SQUARE_SQUARE, E::NONE, "squareSquare", 15, Pair::First,
     0},

    // A colour bomb with any other.
    {E::isSuper, E::isSquare, true, allAsSquares, K::SUPER_SQUARE, nullptr, E::NONE, "squareSuper", 15, Pair::First, 15,
     S::SUPER_CHILD},
    {E::isSuper, E::isBomb, true, allAsBombs, K::SUPER_BOMB, nullptr, E::NONE, "bombSuper", 0, Pair::First, 15,
     S::SUPER_CHILD},
    {E::isSuper, E::isDiagonal, true, allAsDiagonals, K::SUPER_DIAGONAL, nullptr, E::NONE, "superDiagonal", 0,
     Pair::First, 15, S::SUPER_CHILD},
    {E::isSuper, E::isLine, true, allAsLines, K::SUPER_LINE, nullptr, E::NONE, "lineSuper", 15, Pair::First, 15,
     S::SUPER_CHILD},
    {E::isSuper, isAny, true, allOfKind, K::SUPER, nullptr, nullptr, "", 15, Pair::Included, 0, S::SUPER_CHILD},
    {E::isSuper, E::isSuper, false, wholeBoard, K::SUPER_SUPER, E::NONE, E::NONE, "superSuper", 15, Pair::First, 8},

    // An ice cream rolls over what it meets.
    {E::isIceCream, E::isRegularBonus, true, rollWithBonus, K::ICE_CREAM_ROLL_BONUS, nullptr, nullptr, "", 15},
    {E::isIceCream, isAny, false, wholeBoardTwice, K::ICE_CREAM_SUPER, E::NONE, E::NONE, "iceCreamSuper", 15},
    {E::isIceCream, isAny, false, roll, K::ICE_CREAM_ROLL, nullptr, nullptr, "", 15},
};

/// A colour bomb asks for a colour.
bool isSuperWithStone(const GameStone* one, const GameStone* two) {
    // At least one of the two must count as a regular type. Equal effects are refused, so two
    // colour bombs with the same effect fall through to the superSuper row further down.
    return !one->isIndestructible() && !two->isIndestructible() && !E::isSquare(one->effect()) &&
           !E::isSquare(two->effect()) && (one->countsAs()->regular || two->countsAs()->regular) &&
           one->effect() != two->effect() && !E::isClaw(two->effect());
}

bool isIceCreamWithSuper(const GameStone* one, const GameStone* two) {
    const bool isSuper = E::isSuper(two->effect()) || E::isIceCream(two->effect());
    return E::isIceCream(one->effect()) ? isSuper && two->notBlocked()
                                        : E::isSuper(one->effect()) && E::isIceCream(two->effect());
}

void become(GameStone* stone, const StoneEffect* effect) {
    if (effect) {
        // Goals that ask for the former bonus still count it when it is destroyed.
        stone->saveCounterEffect();
        stone->setEffect(effect);
    }
}

}  // namespace

const ClassInfo& BonusPairs::info() {
    static const ClassInfo info = ClassInfo::of<BonusPairs, Object>("match3.explosions.BonusPairs")
                                      .inject(&BonusPairs::_field)
                                      .inject(&BonusPairs::_targets)
                                      .inject(&BonusPairs::_mirrorController)
                                      .inject(&BonusPairs::_combinationFinder);
    return info;
}

BonusPairs::Combinations BonusPairs::createCombinations(GameStone* one, GameStone* two) {
    for (const BonusPair& pair : PAIRS) {
        if (accepts(pair, one, two)) {
            return build(pair, one, two);
        }
    }
    return {};
}

bool BonusPairs::accepts(const BonusPair& pair, const GameStone* one, const GameStone* two) const {
    const bool isInOrder = pair.main(one->effect()) && pair.other(two->effect());
    const bool isReversed = pair.main(two->effect()) && pair.other(one->effect());
    if (pair.effect == K::SUPER) {
        return (isInOrder || isReversed) && isSuperWithStone(one, two);
    }
    // isInOrder and isReversed play no part in this row; isIceCreamWithSuper tests both orders
    // itself, with different conditions.
    if (pair.effect == K::ICE_CREAM_SUPER) {
        return isIceCreamWithSuper(one, two);
    }
    if (pair.effect == K::ICE_CREAM_ROLL) {
        return isInOrder;  // onto anything; a plain stone moved onto an ice cream is a plain move
    }
    if (pair.effect == K::ICE_CREAM_ROLL_BONUS) {
        const Direction* direction =
            Direction::getDirectionByPosition({two->posX(), two->posY()}, {one->posX(), one->posY()});
        // A bonus moved onto an ice cream counts only if the finder has a merge stone for it in
        // the direction of the move. Without one, the last row doesn't step in, since it wants the
        // ice cream as the moved stone.
        return (isInOrder && two->notBlocked()) ||
               (isReversed && _combinationFinder->getIceCreamMergeStoneByDirection(one, direction));
    }
    return isInOrder || isReversed;
}

BonusPairs::Combinations BonusPairs::build(const BonusPair& pair, GameStone* one, GameStone* two) {
    _mirrorController->superComboStones(one, two);
    Swap swap{*_field, *_targets, one, two, one, two};
    // With a bomb moved onto a square, one and two change places, so the square becomes the centre
    // and takes SQUARE_BOMB, while the bomb gets E::NONE. moved and partner stay as they are.
    if (pair.mainFirst && pair.main(two->effect())) {
        std::swap(swap.one, swap.two);
    }

    // Must run before become replaces the effects: the selectors are given the bonus stones
    // themselves and would otherwise find them stripped of their bonus.
    Stones targets = pair.targets(swap);
    // Three rows and three columns cross in the cells diagonal to the centre, so the stones there
    // come twice; for this sub type the second hits go into a list of their own.
    const Stones repeats = pair.subType == "lineBomb" ? selectDuplicates(targets) : Stones{};
    auto* main = _field->arena().create<Combination>(swap.one, swap.one->lastMove, targets, repeats, pair.effect);
    main->isSuper = true;
    main->otherStone = swap.two;
    main->subType = pair.subType;
    main->barrierExploderFlag = pair.barrierExploderFlag;
    if (pair.effect->rolled) {
        main->mergeStone = swap.partner;
    }
    if (pair.effect == K::SQUARE) {
        swap.one->skipInBonusSelector = true;
    }
    become(swap.one, pair.oneBecomes);
    become(swap.two, pair.twoBecomes);

    Combinations list = {main};
    if (pair.otherStone != Pair::Included) {
        // Without this, a target list that contains swap.two would have it hit by both
        // combinations.
        main->exclude(swap.two);
        // The rows with First or Last all set twoBecomes to E::NONE, so the other stone has lost
        // its bonus by now. findBonusEffect has no entry for that, and its explosion sets off no
        // further bonus.
        list.insert(pair.otherStone == Pair::First ? list.begin() : list.end(),
                    destroyOtherStoneCombination(swap.one, swap.two, pair.otherBarrierExploderFlag));
    }
    // Has to come before the start effects are handed out, because it still takes stones out of
    // main.
    if (pair.effect == K::SUPER) {
        const Combinations matches = leaveBonusMatches(*main);
        list.insert(list.end(), matches.begin(), matches.end());
    }
    if (pair.startEffect) {
        for (const GameStone* stone : main->stones()) {
            main->addStartEffectStones(stone, pair.startEffect);
        }
    }
    return list;
}

Combination* BonusPairs::destroyOtherStoneCombination(GameStone* one, GameStone* two, int barrierExploderFlag) const {
    auto* other = _field->arena().create<Combination>(two, two->lastMove, Stones{two}, Stones{}, K::INVISIBLE);
    other->barrierExploderFlag = barrierExploderFlag;
    other->otherStone = one;
    return other;
}

/// The same swap may also have lined up stones that earn a bonus. They are left out of the colour bomb's targets.
BonusPairs::Combinations BonusPairs::leaveBonusMatches(Combination& main) const {
    Combinations matches = _combinationFinder->findAll(std::vector{main.stone(), main.otherStone}, true);
    // Matches that earn no bonus are dropped here, and their stones stay targets of the colour
    // bomb.
    std::erase_if(matches, [](const Combination* match) { return !E::isBonus(match->effectTemp); });
    for (const Combination* match : matches) {
        main.exclude(match->stone());
        for (const GameStone* stone : match->stones()) {
            main.exclude(stone);
        }
    }
    return matches;
}

}  // namespace game::match3
