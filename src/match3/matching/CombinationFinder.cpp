/*
 * Searches for matches around given stones, gives each the bonus it would make and drops matches
 * that share stones with better ones. The stones around the current centre are held in member
 * lists for the left, right, top, bottom and diagonal, which addSquare and addLines read, so these
 * lists must belong to the centre that is passed in. The matches are created in the board's arena
 * and handed around as plain pointers. A separate part picks the stone that an ice cream merges
 * with.
 */
#include "match3/matching/CombinationFinder.h"

#include <algorithm>
#include <array>

#include "match3/board/RandomGenerator.h"
#include "match3/matching/BonusCollector.h"
#include "platform/base/SortBy.h"
#include "platform/base/quickSort.h"

namespace game::match3 {

namespace {

// The order is kept: all of the first list, then all of the second.
Combination::Stones joined(const Combination::Stones& first, const Combination::Stones& second) {
    Combination::Stones result;
    result.reserve(first.size() + second.size());
    result.insert(result.end(), first.begin(), first.end());
    result.insert(result.end(), second.begin(), second.end());
    return result;
}

/// Sorts the matches with the strongest bonus first, and equal ones by their size.
constexpr auto CombinationBonusesSort =
    by([](const Combination* match) { return match->effectTemp->combinationPriority; },
       descending([](const Combination* match) { return match->stones().size(); }));

bool isUnderNet(const GameStone* stone) {
    return stone->isNet();
}

bool isAllStonesBlocked(const Combination* combination) {
    // A single stone without a net is enough to let the match stand.
    return isUnderNet(combination->stone()) && std::ranges::all_of(combination->stones(), isUnderNet);
}

}  // namespace

const ClassInfo& CombinationFinder::info() {
    static const ClassInfo info = ClassInfo::of<CombinationFinder, Object>("match3.matching.CombinationFinder")
                                      .inject(&CombinationFinder::_bonusCollector)
                                      .inject(&CombinationFinder::_random);
    return info;
}

CombinationFinder::CombinationFinder() {
    // The lists are reused from search to search, so the room is reserved once.
    for (Stones* side : {&_left, &_right, &_top, &_bottom, &_diagonal}) {
        side->reserve(FieldTable::LARGEST_SIDE);
    }
}

// Matches passed in as the result are kept, and are rated and filtered together with the new ones.
CombinationFinder::Combinations CombinationFinder::findAll(std::span<GameStone* const> stones, bool filterSame,
                                                           Combinations result) {
    for (GameStone* stone : stones) {
        if (!stone->lockCombination) {
            find(stone, nullptr, RULE_EQUAL_TYPE, result);
        }
    }
    // This must come before the filter, whose sorting reads the bonus of each match.
    for (Combination* combination : result) {
        combination->effectTemp = _bonusCollector->getBonus(*combination);
    }
    filterCombinationsWithSameStones(result, filterSame);
    return result;
}

// At least one diagonal stone is needed, and in the simple case also one in each of the two given
// lists, because the first element is taken without a check. A simple square is the centre and
// three stones. Otherwise the given lists are ignored and the full row and column explode too.
void CombinationFinder::addSquare(GameStone* stone, const Stones& horizontal, const Stones& vertical, bool isSimple,
                                  Combinations& output) {
    const auto add = [&](Line row, Line column) {
        output.push_back(_field->arena().create<Combination>(stone, stone->lastMove, row, column, nullptr, std::nullopt,
                                                             Line(_diagonal).first(1)));
    };
    if (isSimple) {
        add(Line(horizontal).first(1), Line(vertical).first(1));
    } else {
        // The joined lists are temporary but live until the call ends, and the combination copies
        // them.
        add(joined(_left, _right), joined(_top, _bottom));
    }
}

void CombinationFinder::addLines(GameStone* stone, bool isSimple, Combinations& output) {
    const size_t rowLength = _left.size() + _right.size();
    const size_t columnLength = _top.size() + _bottom.size();
    // The lengths leave out the centre, so one stone on the left and one on the right make 2,
    // which is enough for a match of three.
    bool hasRow = rowLength >= getMinLength(isSimple, columnLength);
    bool hasColumn = columnLength >= getMinLength(isSimple, rowLength);
    if (!hasRow && !hasColumn) {
        return;
    }
    // A simple match has only one line, so a random draw picks it when both are long enough.
    if (isSimple && hasRow && hasColumn) {
        hasRow = _random->nextDouble() <= 0.5;
        hasColumn = !hasRow;
    }
    Stones row = hasRow ? joined(_left, _right) : Stones{};
    Stones column = hasColumn ? joined(_top, _bottom) : Stones{};
    if (isSimple) {
        // Cut to two stones besides the centre. With one stone on the left and two on the right,
        // the left one and the nearer right one stay, so the line has no gap.
        row.resize(std::min<size_t>(row.size(), 2));
        column.resize(std::min<size_t>(column.size(), 2));
    }
    output.push_back(_field->arena().create<Combination>(stone, stone->lastMove, row, column));
}

size_t CombinationFinder::getMinLength(bool, size_t) const {
    return 2;
}

void CombinationFinder::filterCombinationsWithSameStones(Combinations& combinations, bool filterSame) const {
    quickSort(combinations, CombinationBonusesSort);
    // From the back, so that each match is only compared with better ones and with those that were kept.
    for (size_t index = combinations.size(); filterSame && index-- > 0;) {
        // Erasing here moves only elements that were already visited. If the third of three
        // matches shares a stone with the first, it goes, and the second is then compared with the
        // first alone.
        if (isUsedInCombination(combinations[index], combinations)) {
            combinations.erase(combinations.begin() + static_cast<std::ptrdiff_t>(index));
        }
    }
    // Matches that lie wholly under nets are dropped even when filterSame is off.
    std::erase_if(combinations, isAllStonesBlocked);
}

bool CombinationFinder::isUsedInCombination(const Combination* combination, const Combinations& combinations) {
    return std::ranges::any_of(combinations, [&](const Combination* other) {
        return other != combination && (contain(other, combination->stone()) ||
                                        std::ranges::any_of(combination->stones(), [&](const GameStone* stone) {
                                            return contain(other, stone);
                                        }));
    });
}

bool CombinationFinder::contain(const Combination* combination, const GameStone* findStone) {
    return combination->stone() == findStone ||
           std::ranges::find(combination->stones(), findStone) != combination->stones().end();
}

GameStone* CombinationFinder::getIceCreamMergeStoneByDirection(const GameStone* iceCreamStone,
                                                               const Direction* direction) const {
    const Position near{iceCreamStone->posX() + direction->x, iceCreamStone->posY() + direction->y};
    const Area& active = _field->activeArea();
    GameStone* neighbour = active.contains(near.x, near.y) ? _field->getStone(near.x, near.y) : nullptr;
    if (neighbour && !neighbour->isIndestructible()) {
        return neighbour;
    }
    for (Position next = near; active.contains(next.x, next.y); next = next + Position{direction->x, direction->y}) {
        if (_field->getStone(next.x, next.y)) {
            GameStone* standIn = _field->fieldTable()->createStone(StoneType::RANDOM, near.x, near.y);
            standIn->duplicate = true;
            return standIn;
        }
    }
    return nullptr;
}

GameStone* CombinationFinder::findRandomIceCreamMergeStone(const GameStone* iceCreamStone,
                                                           const Direction* parentDirection) {
    std::span<const Direction* const> directions = Direction::normal();
    // With a parent direction only the two directions across it are tried; without one, all normal
    // directions are.
    if (parentDirection) {
        // the vertical directions come first
        directions = Direction::isHorizontal(parentDirection) ? directions.first(2) : directions.last(2);
    }
    const auto start = static_cast<size_t>(_random->nextInt(static_cast<int>(directions.size())));
    for (size_t tried = 0; tried < directions.size(); ++tried) {
        // Starts at a random direction and wraps around, so each is tried once. With two
        // directions and a start of 1 the order is 1, 0.
        const Direction* direction = directions[(start + tried) % directions.size()];
        if (GameStone* found = getIceCreamMergeStoneByDirection(iceCreamStone, direction)) {
            return found;
        }
    }
    return nullptr;
}

}  // namespace game::match3
