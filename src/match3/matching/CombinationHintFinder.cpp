/*
 * Lists the moves a board offers by taking movable stones of the active area and testing a step in
 * each of the four directions. Pairs that go off without a match, such as bonuses and ice creams,
 * become a Combination at once through addSuper, while an ordinary swap goes to
 * CombinationFinder::findAt, which searches as if the stone already stood in its neighbour's
 * place. That finder reads the field given to its own setField, so it must have been set to the
 * same board as the one passed in here. Results are pointers to combinations and may hold several
 * for one stone.
 */
#include "match3/matching/CombinationHintFinder.h"

#include "match3/matching/CombinationFinder.h"

namespace game::match3 {

namespace {

/// Null beyond the edge of the active area.
GameCell* cellNear(const GameField* field, const GameStone* stone, const Direction* direction) {
    return field->getCellNear(stone->posX(), stone->posY(), direction, SelectType::ACTIVE_FIELD);
}

/// An opening chest stays locked even when the board is at rest, and swaps with it are refused.
bool isOpeningChest(const GameStone* stone) {
    // A null stone gives false, so findCombinations may ask about the partner before it knows that
    // there is one.
    return stone && stone->lockCombination && stone->ownKind() == StoneType::CHEST;
}

bool isBlockedTowards(const GameCell* near, const Direction* direction) {
    // The neighbour is asked about its own side, so the direction is turned round: for a move to
    // the right it is the neighbour's left side that counts. The side of the cell being left is
    // tested by the callers.
    return near->swapBlocked(Direction::invert(direction));
}

// The null tests must come first. A true result also guarantees a partner, on which isBonus and
// trySwap rely, as they don't check it.
bool nearAvailable(const GameCell* near, const Direction* direction) {
    return near && !near->isNull && near->getStone() && near->getStone()->isMovable() &&
           !isBlockedTowards(near, direction);
}

/// Whether moving the stone that way sets off an ice cream.
bool iceCreamAvailable(const GameStone* stone, const GameCell* near, const Direction* direction) {
    if (!near || isBlockedTowards(near, direction)) {
        return false;
    }
    // True even when the neighbouring cell holds no stone, so addIceCreamMove has to cope with a
    // null partner.
    if (stone->effect() == StoneEffect::ICE_CREAM) {  // a stone of the kind ICE_CREAM without the effect doesn't roll
        return true;
    }
    const GameStone* partner = near->getStone();
    return StoneEffect::isBonus(stone->effect()) && partner && partner->effect() == StoneEffect::ICE_CREAM &&
           partner->isMovable();
}

// Not symmetric: a SUPER stone moved onto a regular one counts, but the regular one moved onto it
// does not, so that pair is listed from the side of the SUPER stone.
bool isBonus(const GameStone* stone, const GameStone* near) {
    return (stone->effect() == StoneEffect::SUPER && near->ownKind()->regular) ||
           (StoneEffect::isBonus(stone->effect()) && StoneEffect::isBonus(near->effect()) &&
            near->countsAs() != StoneType::SWIPE);
}

// Only the partner of a moved ice cream is asked for notBlocked, because iceCreamAvailable lets an
// ice cream through without looking at its partner. In the opposite case it has already required
// the partner to be movable.
bool isIceCreamSuper(const GameStone* one, const GameStone* two) {
    if (one->effect() == StoneEffect::ICE_CREAM) {
        return (two->effect() == StoneEffect::SUPER || two->effect() == StoneEffect::ICE_CREAM) && two->notBlocked();
    }
    return one->effect() == StoneEffect::SUPER && two->effect() == StoneEffect::ICE_CREAM;
}

bool isIceCreamBonus(const GameStone* one, const GameStone* two) {
    return (one->effect() == StoneEffect::ICE_CREAM && StoneEffect::isRegularBonus(two->effect()) &&
            two->notBlocked()) ||
           (two->effect() == StoneEffect::ICE_CREAM && StoneEffect::isRegularBonus(one->effect()));
}

/// A quick test that rules out most swaps: a match at that place needs two stones of the kind, either on two sides of
/// it or in a line on one.
bool hasTwoOfKindNear(const GameField* field, const GameStone* place, const Direction* except, const StoneType* kind) {
    // Kinds are compared by countsAs, the same value that findAt matches by. Places off the board
    // and cells without a stone simply don't count.
    const auto isOfKind = [&](const Direction* side, int distance) {
        const GameCell* cell = field->getCell(place->posX() + side->x * distance, place->posY() + side->y * distance);
        return cell && cell->getStone() && cell->getStone()->countsAs() == kind;
    };
    int sides = 0;
    for (const Direction* side : Direction::normal()) {
        // One neighbour to the left and one above bring sides to 2 and pass. With only a left
        // neighbour sides is 1, and the stone two steps to the left decides. The excepted side is
        // where the moved stone still stands; without the exception it would count itself.
        if (side != except && isOfKind(side, 1) && (++sides == 2 || isOfKind(side, 2))) {
            return true;
        }
    }
    return false;
}

void addSuper(GameField* field, GameStone* stone, const Direction* direction, GameStone* partner,
              const ExplosionEffect* effect, CombinationHintFinder::Combinations& result) {
    // The combination is created in the field's arena and the result holds just a pointer to it.
    // The partner goes into the first list of stones whether the move is horizontal or vertical.
    auto* move = field->arena().create<Combination>(stone, direction, Combination::Stones{partner},
                                                    Combination::Stones{}, effect);
    move->isSuper = true;
    result.push_back(move);
}

}  // namespace

const ClassInfo& CombinationHintFinder::info() {
    static const ClassInfo info = ClassInfo::of<CombinationHintFinder, Object>("match3.matching.CombinationHintFinder")
                                      .inject(&CombinationHintFinder::_combinationFinder);
    return info;
}

template <class Search>
CombinationHintFinder::Combinations CombinationHintFinder::searchMovable(GameField* field, Until end, Search search) {
    // The list is a member so that its storage is reused between searches. The callback must not
    // start another search on this object, since that would refill the list while it is being
    // walked.
    _stonesSelectCache.clear();
    field->fieldTable()->selectStones(selectors::MOVABLE, SelectType::ACTIVE_FIELD, nullptr, _stonesSelectCache);
    Combinations result;
    for (GameStone* stone : _stonesSelectCache) {
        search(stone, result);
        // The test comes after the whole stone has been searched, so even Until::First can return
        // several moves, all of the same stone.
        if (end == Until::First && !result.empty()) {
            break;
        }
    }
    return result;
}

CombinationHintFinder::Combinations CombinationHintFinder::findPossibleCombination(GameField* field,
                                                                                   DirectionRule checkRule) {
    return findPossibleCombination(field, checkRule, Until::Last);
}

bool CombinationHintFinder::hasPossibleCombination(GameField* field, DirectionRule checkRule) {
    return !findPossibleCombination(field, checkRule, Until::First).empty();
}

CombinationHintFinder::Combinations CombinationHintFinder::findPossibleCombination(GameField* field,
                                                                                   DirectionRule checkRule, Until end) {
    return searchMovable(field, end, [&](GameStone* stone, Combinations& result) {
        // Stones that count as SWIPE are never the moved stone; isBonus likewise refuses them as
        // the partner.
        if (stone->countsAs() != StoneType::SWIPE) {
            findCombinations(field, stone, checkRule, result);
        }
    });
}

CombinationHintFinder::Combinations CombinationHintFinder::findPossibleCombinationForRandomStones(GameField* field) {
    return searchMovable(field, Until::Last, [&](GameStone* stone, Combinations& result) {
        if (stone->countsAs() == StoneType::RANDOM) {
            findCombinationsRandomStones(field, stone, result);
        }
    });
}

void CombinationHintFinder::findCombinations(GameField* field, GameStone* stone, DirectionRule checkRule,
                                             Combinations& result) {
    // The cell is used without a null test, so the stone must stand on this field.
    const GameCell* cell = field->getCell(stone->posX(), stone->posY());
    for (const Direction* direction : Direction::normal()) {
        if (cell->swapBlocked(direction)) {
            continue;
        }
        const GameCell* near = cellNear(field, stone, direction);
        GameStone* partner = near ? near->getStone() : nullptr;
        if (isOpeningChest(stone) || isOpeningChest(partner)) {
            continue;
        }
        // Ice creams are tried before nearAvailable, which would reject the empty neighbouring
        // cells that they may roll towards. A null neighbour fails both tests and ends at the
        // continue.
        if (iceCreamAvailable(stone, near, direction)) {
            addIceCreamMove(field, stone, partner, direction, result);
        } else if (!nearAvailable(near, direction)) {
            continue;
        } else if (isBonus(stone, partner)) {
            // No match is searched on this path, so trySwap doesn't record the move. The partner's
            // last move stays as it was.
            stone->lastMove = direction;
            addSuper(field, stone, direction, partner, ExplosionEffect::NONE, result);
        } else {
            trySwap(field, stone, partner, direction, checkRule, false, result);
        }
    }
}

void CombinationHintFinder::findCombinationsRandomStones(GameField* field, GameStone* stone, Combinations& result) {
    const GameCell* cell = field->getCell(stone->posX(), stone->posY());
    for (const Direction* direction : Direction::normal()) {
        const GameCell* near = cellNear(field, stone, direction);
        if (!cell->swapBlocked(direction) && nearAvailable(near, direction)) {
            // Passing true limits the search to two stones on each side. As the rule isn't
            // RULE_EQUAL_TYPE, trySwap skips its quick test and goes straight to the finder.
            trySwap(field, stone, near->getStone(), direction, RULE_RANDOM_STONES, true, result);
        }
    }
}

void CombinationHintFinder::addIceCreamMove(GameField* field, GameStone* stone, GameStone* partner,
                                            const Direction* direction, Combinations& result) {
    if (partner && isIceCreamSuper(stone, partner)) {
        addSuper(field, stone, direction, partner, ExplosionEffect::ICE_CREAM_SUPER, result);
    } else if (partner && isIceCreamBonus(stone, partner)) {
        addSuper(field, stone, direction, partner, ExplosionEffect::ICE_CREAM_ROLL_BONUS, result);
    } else if (GameStone* merged = _combinationFinder->getIceCreamMergeStoneByDirection(stone, direction)) {
        addSuper(field, stone, direction, merged, ExplosionEffect::ICE_CREAM_ROLL, result);
    }
}

/// Tries the move of one stone and looks for matches around it. Matches of its partner are found when that one's own
/// move is tried. The board isn't changed for that, since no line from the new place leads back through the old one.
template <class CheckRule>
void CombinationHintFinder::trySwap(const GameField* field, GameStone* stone, GameStone* partner,
                                    const Direction* direction, CheckRule&& checkRule, bool onlySimpleCombinations,
                                    Combinations& result) {
    const Direction* back = Direction::invert(direction);
    // Both last moves are set before the quick test, so they change even when the swap turns out
    // to make no match.
    stone->lastMove = direction;
    partner->lastMove = back;
    // The quick test compares kinds, so it is valid only for the rule of equal types. Under
    // another rule stones of different kinds may belong together, and it would drop real matches.
    if (DirectionRule{checkRule} == DirectionRule{RULE_EQUAL_TYPE} &&
        !hasTwoOfKindNear(field, partner, back, stone->countsAs())) {
        return;
    }
    // A stone moved right from column 3 to 4 is searched from 4 with LEFT left out, so equal
    // stones in 5 and 6 complete a line. Squares can't reach back either, as they need a stone on
    // that side.
    _combinationFinder->findAt({partner->posX(), partner->posY()}, stone, back, checkRule, result,
                               onlySimpleCombinations);
}

}  // namespace game::match3
