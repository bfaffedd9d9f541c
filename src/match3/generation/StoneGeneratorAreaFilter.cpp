#include "match3/generation/StoneGeneratorAreaFilter.h"

#include <algorithm>
#include <array>

#include "match3/board/GameField.h"
#include "match3/generation/StoneSelectors.h"

namespace game::match3 {

namespace {

struct StoneGeneratorFilterType {
    StoneGeneratorFilterType() = default;
    explicit StoneGeneratorFilterType(const GameStone& stone)
        : stoneType(stone.countsAs()), level(stoneType->regular ? 0 : stone.level()) {}

    bool fits(const StoneGeneratorItem& item) const {
        return item.config().stoneType == stoneType && (stoneType->regular || item.config().level == level);
    }
    friend bool operator==(const StoneGeneratorFilterType&, const StoneGeneratorFilterType&) = default;

    const StoneType* stoneType = nullptr;
    /// Colours are the same in all levels.
    int level = 0;
};

/// At most one for each of the areas around a cell, or for each stone beside it.
class FilterTypes {
public:
    void add(const StoneGeneratorFilterType& type) { _types[_size++] = type; }
    auto begin() const { return _types.begin(); }
    auto end() const { return begin() + _size; }
    int size() const { return _size; }

private:
    std::array<StoneGeneratorFilterType, 10> _types;
    int _size = 0;
};

/// Appends each kind of which so many stones that can match are in the area, without the one at the cell to skip.
/// Returns whether there was any.
bool getFilterTypeByArea(const GameField& field, const Area& area, int minCount, Position skip, FilterTypes& found) {
    const int before = found.size();
    FilterTypes seen;
    for (int x = area.posX; x < area.boundsX; ++x) {
        for (int y = area.posY; y < area.boundsY; ++y) {
            GameStone* stone = field.getStone(x, y);
            if (Position{x, y} == skip || !selectors::CAN_MATCH(nullptr, stone) || stone->isDestroyed()) {
                continue;
            }
            const StoneGeneratorFilterType type(*stone);
            seen.add(type);
            if (std::ranges::count(seen, type) == minCount) {
                found.add(type);
            }
        }
    }
    return found.size() > before;
}

StoneGeneratorItems without(const FilterTypes& types, StoneGeneratorItems items) {
    std::erase_if(items, [&](const StoneGeneratorItem* item) {
        return std::ranges::any_of(types, [&](const auto& type) { return type.fits(*item); });
    });
    return items;
}

/// Here the levels of colours count too.
StoneGeneratorItems::const_iterator findInTypesList(const GameStone& stone, const StoneGeneratorItems& items) {
    return std::ranges::find_if(items, [&](const StoneGeneratorItem* item) {
        return item->config().stoneType == stone.countsAs() && item->config().level == stone.level();
    });
}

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

/// Those that are not beside the cell in any of the directions.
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
    FilterTypes found;
    if (isUnique) {
        getFilterTypeByArea(_field, {x - 1, y - 1, x + 2, y + 2}, 1, {x, y}, found);
        if (StoneGeneratorItems untouched = without(found, stoneTypes); !untouched.empty()) {
            return untouched;
        }
        found = {};
    }

    const auto hasPair = [&](const Area& area) { return getFilterTypeByArea(_field, area, 2, {x, y}, found); };
    const bool inRow = hasPair({x - 1, y, x + 2, y + 1});
    const bool inColumn = hasPair({x, y - 1, x + 1, y + 2});
    const bool left = inRow || hasPair({x - 2, y, x, y + 1});
    const bool right = inRow || hasPair({x + 1, y, x + 3, y + 1});
    const bool above = inColumn || hasPair({x, y - 2, x + 1, y});
    const bool below = inColumn || hasPair({x, y + 1, x + 1, y + 3});
    if (_checkSquareNeighbours) {
        const auto checkSquare = [&](bool isSideTaken, int squareX, int squareY) {
            if (!isSideTaken) {
                hasPair({squareX, squareY, squareX + 2, squareY + 2});
            }
        };
        checkSquare(left || above, x - 1, y - 1);
        checkSquare(right || above, x, y - 1);
        checkSquare(left || below, x - 1, y);
        checkSquare(right || below, x, y);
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
    if (result.empty()) {
        result = resultNears(_field, x, y, stoneTypes, Direction::directions());
    }
    return result.empty() ? resultNears(_field, x, y, stoneTypes, Direction::normal()) : result;
}

}  // namespace game::match3
