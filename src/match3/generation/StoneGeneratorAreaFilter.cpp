/*
 * Narrows a list of candidate items by the stones around a cell, either to avoid matches there or
 * to set up pairs. Both public filters read the board and return a new list, leaving the caller's
 * untouched. Stones are reduced to StoneGeneratorFilterType keys, gathered in FilterTypes and
 * removed by without(), whereas findPairs() looks for items to keep. A result can be empty, and
 * the caller has to deal with that.
 */
#include "match3/generation/StoneGeneratorAreaFilter.h"

#include <algorithm>
#include <array>
#include <cstdlib>

#include "match3/board/GameField.h"
#include "match3/generation/stoneSelectors.h"

namespace game::match3 {

namespace {

// Holds what decides whether two stones match: the type, and for types that aren't colours also
// the level. stoneType must stay declared before level, whose initialiser reads it.
struct StoneGeneratorFilterType {
    StoneGeneratorFilterType() = default;
    explicit StoneGeneratorFilterType(const GameStone& stone)
        : stoneType(stone.countsAs()), level(stoneType->regular ? 0 : stone.level()) {}

    bool fits(const StoneGeneratorItem& item) const {
        // The key of a colour has level 0 while an item may have another, so the level is skipped
        // for colours here.
        return item.config().stoneType == stoneType && (stoneType->regular || item.config().level == level);
    }
    friend bool operator==(const StoneGeneratorFilterType&, const StoneGeneratorFilterType&) = default;

    const StoneType* stoneType = nullptr;
    /// Always 0 for colours, which match whatever their levels.
    int level = 0;
};

/// The types that would match at a cell: at most one for each line and square through it, or one for each neighbour.
class FilterTypes {
public:
    // There is no check for space, so a new use must keep within ten types. Eight directions need
    // at most eight, and so do the four sides and four squares of the match check.
    void add(const StoneGeneratorFilterType& type) { _types[_size++] = type; }
    auto begin() const { return _types.begin(); }
    auto end() const { return begin() + _size; }

private:
    std::array<StoneGeneratorFilterType, 10> _types;
    int _size = 0;
};

/// The stones around a cell that can match: one step away in all directions, and two steps in the straight ones.
class Neighbours {
public:
    Neighbours(const GameField& field, int x, int y) {
        for (int dx = -2; dx <= 2; ++dx) {
            for (int dy = -2; dy <= 2; ++dy) {
                // Of the 25 offsets, this lets through twelve: the eight around the cell and four
                // at two steps straight. An offset such as (2, 1) has a sum of 3 and keeps an
                // empty key.
                const bool isNear = std::abs(dx) + std::abs(dy) <= 2 && (dx != 0 || dy != 0);
                GameStone* stone = isNear ? field.getStone(x + dx, y + dy) : nullptr;
                if (selectors::CAN_MATCH(nullptr, stone) && !stone->isDestroyed()) {
                    at(dx, dy) = StoneGeneratorFilterType(*stone);
                }
            }
        }
    }

    /// The type at this offset from the cell; without a stoneType if nothing there can match.
    StoneGeneratorFilterType& at(int dx, int dy) { return _types[static_cast<size_t>(5 * (dx + 2) + dy + 2)]; }

    /// The types of the eight stones around the cell.
    FilterTypes touching() {
        FilterTypes all;
        for (const Direction* direction : Direction::directions()) {
            if (at(direction->x, direction->y).stoneType) {
                all.add(at(direction->x, direction->y));
            }
        }
        return all;
    }

private:
    std::array<StoneGeneratorFilterType, 25> _types;
};

StoneGeneratorItems without(const FilterTypes& types, StoneGeneratorItems items) {
    std::erase_if(items, [&](const StoneGeneratorItem* item) {
        return std::ranges::any_of(types, [&](const auto& type) { return type.fits(*item); });
    });
    return items;
}

/// Finds the item of a stone. Unlike the search for matches, this compares the levels of colours, too.
StoneGeneratorItems::const_iterator findInTypesList(const GameStone& stone, const StoneGeneratorItems& items) {
    return std::ranges::find_if(items, [&](const StoneGeneratorItem* item) {
        return item->config().stoneType == stone.countsAs() && item->config().level == stone.level();
    });
}

// Looks for types that would form a pair with a straight neighbour. Without fall, a type must lie
// on one side only and not continue behind it, as that would make three. With red on two sides and
// blue on a third, the first red is added, the second removes it and notes it in duplicates, so
// that a third could not bring it back; blue stays. With fall, each known neighbour adds its item,
// so red is listed twice and is more likely to be drawn.
StoneGeneratorItems findPairs(const GameField& field, int x, int y, const StoneGeneratorItems& stoneTypes, bool fall) {
    StoneGeneratorItems result;
    StoneGeneratorItems duplicates;
    for (const Direction* direction : Direction::normal()) {
        GameStone* stone = field.getStone(x + direction->x, y + direction->y);
        if (!stone) {
            continue;
        }
        const auto item = findInTypesList(*stone, stoneTypes);
        const bool isKnown = item != stoneTypes.end();
        const GameStone* behind = field.getStone(x + 2 * direction->x, y + 2 * direction->y);
        const bool isPair = selectors::CAN_MATCH(nullptr, stone) && findInTypesList(*stone, result) == result.end() &&
                            !(behind && behind->countsAs() == stone->countsAs());
        if (isKnown && (fall || (isPair && std::ranges::count(duplicates, *item) == 0))) {
            result.push_back(*item);
            continue;
        }
        if (isKnown) {
            duplicates.push_back(*item);
        }
        if (const auto taken = findInTypesList(*stone, result); taken != result.end()) {
            result.erase(taken);
        }
    }
    return result;
}

/// The stone types that don't lie beside the cell in any of these directions.
StoneGeneratorItems resultNears(const GameField& field, int x, int y, const StoneGeneratorItems& stoneTypes,
                                std::span<const Direction* const> directions) {
    FilterTypes near;
    for (const Direction* direction : directions) {
        if (const GameStone* stone = field.getStone(x + direction->x, y + direction->y)) {
            near.add(StoneGeneratorFilterType(*stone));
        }
    }
    return without(near, stoneTypes);
}

}  // namespace

StoneGeneratorItems StoneGeneratorAreaFilter::filterStoneTypesByNeighbours(int x, int y,
                                                                           const StoneGeneratorItems& stoneTypes,
                                                                           bool isUnique) const {
    Neighbours near(_field, x, y);
    if (isUnique) {
        // The strict form gives way when the touching stones cover all candidates; the check for
        // matches below then decides alone.
        if (StoneGeneratorItems untouched = without(near.touching(), stoneTypes); !untouched.empty()) {
            return untouched;
        }
    }

    FilterTypes found;
    const auto isPair = [&](const StoneGeneratorFilterType& one, const StoneGeneratorFilterType& other) {
        if (!one.stoneType || one != other) {
            return false;
        }
        found.add(one);
        return true;
    };
    // isPair() also records the type, so the order matters. In red, red, cell, blue, blue, the
    // sides differ, and left and right add red and blue. In red, cell, red, inRow adds red once
    // and spares both sides, whose pairs could only repeat it.
    const bool inRow = isPair(near.at(-1, 0), near.at(1, 0));
    const bool inColumn = isPair(near.at(0, -1), near.at(0, 1));
    const bool left = inRow || isPair(near.at(-1, 0), near.at(-2, 0));
    const bool right = inRow || isPair(near.at(1, 0), near.at(2, 0));
    const bool above = inColumn || isPair(near.at(0, -1), near.at(0, -2));
    const bool below = inColumn || isPair(near.at(0, 1), near.at(0, 2));
    if (_checkSquareNeighbours) {
        const auto checkSquare = [&](bool isSideTaken, int dx, int dy) {
            const StoneGeneratorFilterType& corner = near.at(dx, dy);
            // Two alike among the other three cells are enough to exclude their type. A side that
            // is already taken skips the square, because a full square would need that side's
            // type, which has been found before.
            if (!isSideTaken && !isPair(near.at(dx, 0), near.at(0, dy)) && !isPair(near.at(dx, 0), corner)) {
                isPair(near.at(0, dy), corner);
            }
        };
        checkSquare(left || above, -1, -1);
        checkSquare(right || above, 1, -1);
        checkSquare(left || below, -1, 1);
        checkSquare(right || below, 1, 1);
    }
    return without(found, stoneTypes);
}

StoneGeneratorItems StoneGeneratorAreaFilter::antiFilterStoneTypesByNeighbours(int x, int y,
                                                                               const StoneGeneratorItems& stoneTypes,
                                                                               bool antiUnique, bool fall) const {
    StoneGeneratorItems result;
    if (antiUnique) {
        result = findPairs(_field, x, y, stoneTypes, fall);
    }
    // Without a pair, the types that touch the cell nowhere come next, and if there are none,
    // those that don't lie straight beside it.
    if (result.empty()) {
        result = resultNears(_field, x, y, stoneTypes, Direction::directions());
    }
    return result.empty() ? resultNears(_field, x, y, stoneTypes, Direction::normal()) : result;
}

}  // namespace game::match3
