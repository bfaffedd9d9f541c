/*
 * Supplies a few stones of one chosen colour once the moves are used up and the level is not won.
 * initialize() collects the level's regular types, then next() is asked for each stone that falls
 * in and answers null while it has nothing to give. Its first active call counts the holes, which
 * fixes both the limit and the colour, and later calls repeat that colour until the limit is
 * reached. The "bonusMoves" booster clears the choice, so a new round starts with a new count.
 */
#include "match3/generation/BonusGenerator.h"

#include <algorithm>
#include <ranges>

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/RandomGenerator.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/mechanics/LevelCompleteController.h"

namespace game::match3 {

const ClassInfo& BonusGenerator::info() {
    static const ClassInfo info = ClassInfo::of<BonusGenerator, Object>("match3.generation.BonusGenerator")
                                      .inject(&BonusGenerator::_field)
                                      .inject(&BonusGenerator::_ed)
                                      .inject(&BonusGenerator::_lCController)
                                      .inject(&BonusGenerator::_random)
                                      .inject(&BonusGenerator::_counter);
    return info;
}

void BonusGenerator::initialize(std::span<const ParsedStoneDataSource> balanceData) {
    for (const ParsedStoneDataSource& entry : balanceData) {
        // Types that are not regular stay out of the list, so isOfLevel() rejects them as
        // neighbours and the random draw can't yield them.
        if (entry.type->regular) {
            _stoneTypes.push_back(entry.type);
        }
    }
    _ed->addEventListener(M3GameEvent::APPLY_BOOSTER, {this, &BonusGenerator::applyBoosterHandler});
}

void BonusGenerator::dispose() {
    if (_ed) {
        _ed->removeEventListener(M3GameEvent::APPLY_BOOSTER, {this, &BonusGenerator::applyBoosterHandler});
    }
}

void BonusGenerator::applyBoosterHandler(events::Event& event) {
    if (event.data().asString() == "bonusMoves") {
        // Without a type, next() counts the holes and chooses again. The old _maxDropped may stay,
        // because with _dropped at 0 it can't end the new round.
        _selectedType = nullptr;
        _dropped = 0;
    }
}

GameStone* BonusGenerator::next(int x, int y) {
    // _maxDropped is 0 until the first choice, and that must not count as a limit reached. With a
    // limit of 5, the sixth call returns null.
    const bool isOver = _maxDropped >= 1 && _dropped >= _maxDropped;
    if (hasMovesLeft() || isOver || _lCController->getStatus() == LevelStatus::WON) {
        return nullptr;
    }
    if (!_selectedType) {
        const std::vector<GameStone*> empty = _field->fieldTable()->selectStones(selectors::EMPTY_STONES);
        // The holes are counted when the round begins, before its first stone is made: 8 holes
        // give a limit of 5, 4 holes a limit of 4.
        _maxDropped = static_cast<int>(std::min<size_t>(empty.size(), 5));
        _selectedType = getStoneType(empty);
    }
    // One or two holes get no bonus stones. A type found for them is kept all the same, so the
    // round stays inactive until the booster resets it.
    if (_maxDropped <= 2 || !_selectedType) {
        return nullptr;
    }
    ++_dropped;
    GameStone* stone = _field->fieldTable()->createStone(_selectedType, x, y);
    stone->setGeneratorPositon(x, y);
    return stone;
}

bool BonusGenerator::hasMovesLeft() const {
    return _counter->getValue("has_moves") > _counter->getValue("move_count");
}

bool BonusGenerator::isOfLevel(const StoneType* kind) const {
    return std::ranges::find(_stoneTypes, kind) != _stoneTypes.end();
}

const StoneType* BonusGenerator::getStoneType(std::span<GameStone* const> empty) {
    Columns columns;
    for (const GameStone* stone : empty) {
        // Holes in columns 3, 4 and 5 give {3:1, 4:1, 5:1}, which getHorizontal() accepts. Two
        // holes in column 3 give {3:2}, which goes to getVertical().
        ++columns[stone->posX()];
    }
    const StoneType* beside = getHorizontal(columns);
    return beside ? beside : getVertical(std::move(columns));
}

/// If all holes lie in one row: the colour beside its left or else its right end; otherwise null.
const StoneType* BonusGenerator::getHorizontal(const Columns& columns) const {
    if (columns.empty() || std::ranges::any_of(columns, [](const auto& column) { return column.second != 1; })) {
        return nullptr;
    }
    // The map is sorted by column, so its ends are the outermost holes: for columns 3 to 5 the
    // stones in columns 2 and 6 are looked at.
    const StoneType* atLeft = besideHole(columns.begin()->first, -1);
    return atLeft ? atLeft : besideHole(columns.rbegin()->first, 1);
}

const StoneType* BonusGenerator::besideHole(int column, int step) const {
    // Radius 1 keeps the area to this one column. It starts at row 1, so a hole in row 0 is not
    // considered.
    const Area below = Area::vertical(column, 1, 1, _field->height());
    const auto holes = _field->fieldTable()->selectStones(selectors::EMPTY_STONES, SelectType::ACTIVE_FIELD, &below);
    const GameStone* beside = holes.empty() ? nullptr : _field->getStone(column + step, holes.front()->posY());
    return beside && isOfLevel(beside->countsAs()) ? beside->countsAs() : nullptr;
}

/// The topmost colour of the column with the most holes. Columns without colours are passed over; if no column has one,
/// any colour.
const StoneType* BonusGenerator::getVertical(Columns columns) {
    std::vector<GameStone*> stones;
    while (!columns.empty() && stones.empty()) {
        // Searching in reverse makes the rightmost column win a tie: {3:2, 5:2} gives 5.
        const int emptiest =
            std::ranges::max_element(columns | std::views::reverse, {}, &Columns::value_type::second)->first;
        const Area below = Area::vertical(emptiest, 1, 1, _field->height());
        stones = _field->fieldTable()->selectStones(selectors::FOR_BONUS, SelectType::ACTIVE_FIELD, &below);
        // Dropping the column that was just searched makes the loop end even if no column has a
        // suitable stone.
        columns.erase(emptiest);
    }
    // The loop stops at the first column with stones for FOR_BONUS. If none of those is a colour
    // of the level, the remaining columns are not tried and the colour is drawn at random.
    const auto found =
        std::ranges::find_if(stones, [this](const GameStone* stone) { return isOfLevel(stone->countsAs()); });
    if (found != stones.end()) {
        return (*found)->countsAs();
    }
    const auto index = static_cast<size_t>(_random->nextInt(static_cast<int>(_stoneTypes.size())));
    return _stoneTypes.empty() ? nullptr : _stoneTypes[index];
}

}  // namespace game::match3
