/*
 * Keeps the board's cells in one flat list, row by row, fills them from level data, and selects,
 * ranks and shuffles the stones on them. The selections visit cells through walk(), and
 * prioritySelector() combines several of them into one ranked list of targets. setLevel()
 * configures cells entry by entry and, along the way, works out the playable area and the escape
 * cells and reports stones to the generator. A change of size does not touch the active size or
 * the camera, so setActiveSize() belongs after resize().
 */
#include "match3/board/FieldTable.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "match3/board/RandomGenerator.h"
#include "match3/board/StoneCounter.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/levels/CellKeys.h"
#include "match3/levels/FieldCellDataSource.h"
#include "platform/base/Log.h"
#include "platform/util/ArrayUtils.h"

namespace game::match3 {

namespace {

template <class T>
bool contains(const std::vector<T*>& list, const T* item) {
    return std::ranges::find(list, item) != list.end();
}

/// Removes the stones that the rule doesn't accept; the others keep their order.
void filterByRule(std::vector<GameStone*>& selected, const StoneSelector& rule, const FieldTable& table) {
    // The cell is found through the stone's own coordinates, so these must be up to date. Unlike
    // in selectStones(), the rule must have a check here.
    std::erase_if(selected,
                  [&](GameStone* stone) { return !rule.check(table.getCell(stone->posX(), stone->posY()), stone); });
}

void filterByRule(std::vector<GameCell*>& selected, const StoneSelector& rule) {
    // A cell without a stone passes null to the rule, so a common rule used with cell or column
    // selectors has to cope with that.
    std::erase_if(selected, [&](GameCell* cell) { return !rule.check(cell, cell->getStone()); });
}

}  // namespace

const ClassInfo& FieldTable::info() {
    // setLevel() needs the stone counter when it is given a generator; shuffle() and
    // prioritySelector() need the random generator.
    static const ClassInfo info = ClassInfo::of<FieldTable, Object>("match3.board.FieldTable")
                                      .inject(&FieldTable::_stoneCounter)
                                      .inject(&FieldTable::_random);
    return info;
}

FieldTable::FieldTable() {
    // The size comes first, because setActiveSize() limits its values to the board's width and
    // height.
    resize(9, 9);
    setActiveSize(9, 9);
}

void FieldTable::resize(int width, int height, bool reset) {
    // Tested before anything changes, so a refused size leaves the board as it was.
    if (std::min(width, height) < 1 || std::max(width, height) > LARGEST_SIDE) {
        throw std::invalid_argument(fmt::format("a board can't have {} x {} cells", width, height));
    }
    // The old cells are kept together with the old area, since its width is needed to find a cell
    // in the old list.
    const std::vector<GameCell*> old = std::exchange(_cells, {});
    const Area oldArea = std::exchange(_area, Area{0, 0, width, height});
    _playableArea = _area;
    _cells.resize(static_cast<size_t>(width) * height);
    if (reset) {
        fillCells();
        return;
    }
    // Cells keep their coordinates, not their index: when the width grows from 9 to 10, the cell
    // at (0, 1) moves from index 9 to 10. Cells beyond the new edges are dropped, and new cells
    // are given no stone here.
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            _cells[indexOf(x, y)] = oldArea.contains(x, y)
                                        ? old[static_cast<size_t>(x) + static_cast<size_t>(y) * oldArea.boundsX]
                                        : _arena.create<GameCell>(x, y);
        }
    }
}

void FieldTable::fillCells() {
    // The list points to cells that are about to be replaced.
    _runeEscapeCells.clear();
    for (int y = 0; y < height(); ++y) {
        for (int x = 0; x < width(); ++x) {
            GameCell* cell = _arena.create<GameCell>(x, y);
            cell->putStone(createStone(StoneType::RANDOM, x, y));
            _cells[indexOf(x, y)] = cell;
        }
    }
}

void FieldTable::setActiveSize(int activeWidth, int activeHeight) {
    _activeWidth = std::clamp(activeWidth, 1, width());
    _activeHeight = std::clamp(activeHeight, 1, height());
    _centre.posX = width() / 2;
    _centre.posY = height() / 2;
    // This puts the camera back on the centre, so a camera set earlier must be set again
    // afterwards.
    setCamera(&_centre);
}

void FieldTable::setCamera(const CameraItem* camera) {
    // Only the pointer is kept, so the item must live as long as it serves as the camera.
    _camera = camera;
    updateActiveArea();
}

// The bounds are exclusive: an active width of 9 around column 4 gives 0 to 9, and a width of 8
// also starts at 0 but ends at 8. The result may reach past the board; around column 1, a width of
// 9 starts at -3.
Area FieldTable::getCameraArea(int posX, int posY) const {
    // With an even width or height, one cell more lies before the camera's cell than behind it.
    const int left = posX - _activeWidth / 2;
    const int top = posY - _activeHeight / 2;
    return {left, top, left + _activeWidth, top + _activeHeight};
}

GameCell* FieldTable::putCell(int x, int y, GameCell* cell) {
    // Returns the cell that was there before. Outside the board the given cell is not stored and
    // the result is null.
    return _area.contains(x, y) ? std::exchange(_cells[indexOf(x, y)], cell) : nullptr;
}

GameStone* FieldTable::putStone(int x, int y, GameStone* stone) {
    GameCell* cell = getCell(x, y);
    // Null also means that the stone was not placed, because the position is outside the board or
    // its cell is null.
    return cell && !cell->isNull ? cell->putStone(stone) : nullptr;
}

void FieldTable::swapStones(GameStone* one, GameStone* two) {
    // Both cells are looked up before the coordinates change; afterwards each stone would lead to
    // the other's cell. A stone outside the board has no cell, and then only the other cell is
    // updated.
    GameCell* cellOfOne = getCell(one->posX(), one->posY());
    GameCell* cellOfTwo = getCell(two->posX(), two->posY());
    swapStonePositions(one, two);
    if (cellOfOne) {
        cellOfOne->putStone(two);
    }
    if (cellOfTwo) {
        cellOfTwo->putStone(one);
    }
}

// Changes the stones' coordinates only; the cells still hold their old stones until someone puts
// them in anew.
void FieldTable::swapStonePositions(GameStone* one, GameStone* two) {
    const Position old{one->posX(), one->posY()};
    one->setPosition(two->posX(), two->posY());
    two->setPosition(old.x, old.y);
}

int FieldTable::getLevel(const StoneType* stoneType, const StoneEffect* effect, int level) {
    // A regular stone's level follows from its effect alone, so a given level of 3 becomes 2 with
    // a delayed effect and 1 otherwise. Other kinds keep the 3.
    return !stoneType->regular ? level : StoneEffect::isDelayed(effect) ? 2 : 1;
}

Area FieldTable::clip(SelectType selectType, const Area* area) const {
    // The result is the overlap of the areas. Columns -2 to 5 become 0 to 5 on the board; without
    // an overlap, a bound can end up below its start.
    Area result = area ? *area : _area;
    const auto cut = [&](const Area& to) {
        result.setTo(std::max(result.posX, to.posX), std::max(result.posY, to.posY),
                     std::min(result.boundsX, to.boundsX), std::min(result.boundsY, to.boundsY));
    };
    if (selectType == SelectType::ACTIVE_FIELD) {
        cut(_activeArea);
    }
    cut(_area);
    return result;
}

Rectangle FieldTable::getAreaRect() const {
    int minX = std::numeric_limits<int>::max();
    int minY = minX;
    int maxX = -1;
    int maxY = -1;
    walk(SelectType::ACTIVE_FIELD, nullptr, [&](const GameCell* cell) {
        if (!cell->isNull) {
            minX = std::min(minX, cell->posX());
            minY = std::min(minY, cell->posY());
            maxX = std::max(maxX, cell->posX());
            maxY = std::max(maxY, cell->posY());
        }
        return true;
    });
    // Coordinates on the board start at 0, so -1 means that no usable cell was found.
    if (maxX < 0) {
        return {};
    }
    // Both ends belong to the area: columns 2 to 6 are 6 - 2 + 1 = 5 wide.
    return {static_cast<float>(minX), static_cast<float>(minY), static_cast<float>(maxX - minX + 1),
            static_cast<float>(maxY - minY + 1)};
}

void FieldTable::selectStones(const StoneSelector& condition, SelectType selectType, const Area* area,
                              std::vector<GameStone*>& stones) const {
    const auto maximum = static_cast<size_t>(condition.maximumCountToSelect);
    walk(selectType, area, [&](GameCell* cell) {
        GameStone* stone = cell->getStone();
        // The cell and the stone are tested first, so the condition is never called with a missing
        // or destroyed stone.
        if (cell->isNull || !stone || stone->isDestroyed() || (condition.check && !condition.check(cell, stone))) {
            return true;
        }
        stones.push_back(stone);
        // A maximum of 0 means no limit. Stones that were in the list before the call count too:
        // with a maximum of 3 and two stones already there, the walk ends after one more.
        return maximum == 0 || stones.size() < maximum;
    });
}

std::vector<GameStone*> FieldTable::selectStones(const StoneSelector& condition, SelectType selectType,
                                                 const Area* area) const {
    std::vector<GameStone*> stones;
    selectStones(condition, selectType, area, stones);
    return stones;
}

void FieldTable::selectCells(const CellSelector& condition, SelectType selectType, const Area* area,
                             std::vector<GameCell*>& cells) const {
    walk(selectType, area, [&](GameCell* cell) {
        // Without a check, null cells are left out. A check decides alone and also sees null
        // cells, so it must test for them itself if they matter.
        if (condition.check ? condition.check(cell) : !cell->isNull) {
            cells.push_back(cell);
        }
        return true;
    });
}

std::vector<GameCell*> FieldTable::selectCells(const CellSelector& condition, SelectType selectType,
                                               const Area* area) const {
    std::vector<GameCell*> cells;
    selectCells(condition, selectType, area, cells);
    return cells;
}

void FieldTable::selectColumn(const ColumnSelector& condition, SelectType selectType, const Area* area,
                              std::vector<GameCell*>& cells) const {
    OrderedMap<const ColumnData*, int> taken;
    walk(selectType, area, [&](GameCell* cell) {
        // Counts accepted cells for each column separately. With a maximum of 2, the first two
        // cells find counts of 0 and 1 and are taken, and the third finds 2 and is left out.
        if (condition.check(cell) && (condition.maximum == 0 || taken[cell->columnData]++ < condition.maximum)) {
            cells.push_back(cell);
        }
        return true;
    });
}

std::vector<GameStone*> FieldTable::prioritySelector(std::span<const AnySelector> selectors,
                                                     const StoneSelector& commonRule, int count,
                                                     std::span<GameStone* const> skip, std::vector<GameStone*> result) {
    // Remembers the cells that earlier selectors took, so that a cell is listed once, under its
    // best priority. The list is a member, so a rule called from here must not start another
    // priority selection.
    _priorityCells.clear();
    // The index of a selector is its priority, and 0 is the best. If the selectors together find
    // fewer than the count, the result is returned as found, without shuffling.
    for (int priority = 0; priority < std::ssize(selectors); ++priority) {
        const AnySelector& selector = selectors[static_cast<size_t>(priority)];
        if (const auto* ofStones = std::get_if<StoneSelector>(&selector)) {
            std::vector<GameStone*> stones = selectStones(*ofStones, SelectType::ACTIVE_FIELD);
            filterByRule(stones, commonRule, *this);
            setPriorityStones(result, stones, skip, priority);
        } else {
            std::vector<GameCell*> cells;
            if (const auto* ofColumns = std::get_if<ColumnSelector>(&selector)) {
                selectColumn(*ofColumns, SelectType::ACTIVE_FIELD, nullptr, cells);
            } else {
                selectCells(std::get<CellSelector>(selector), SelectType::ACTIVE_FIELD, nullptr, cells);
            }
            filterByRule(cells, commonRule);
            setPriorityCells(result, cells, skip, priority);
        }
        if (std::ssize(result) >= count) {
            // Shuffling before sorting makes the choice random among equal priorities only. If 5
            // are wanted and priority 0 gave 2 stones and priority 1 gave 6, both of the first and
            // a random 3 of the others remain.
            ArrayUtils::randomSort(result, *_random);
            quickSort(result, by(&GameStone::antiPriority));
            // A negative count would turn into a huge size when converted, so it is treated as 0.
            result.resize(static_cast<size_t>(std::max(count, 0)));
            break;
        }
    }
    return result;
}

void FieldTable::setPriorityStones(std::vector<GameStone*>& list, std::span<GameStone* const> select,
                                   std::span<GameStone* const> skip, int priority) {
    for (GameStone* stone : select) {
        // The cell is used without a null test, so the stones must stand on the board.
        GameCell* cell = getCell(stone->posX(), stone->posY());
        // An empty stone is still a target if a blocker covers its cell.
        const bool isBareHole = stone->countsAs() == StoneType::EMPTY && !selectors::BLOCKERS_CELLS(cell, stone);
        // A stone that is already about to go would waste the hit.
        const bool isGoing = stone->destroyFromSquare || stone->isDestroyed() || stone->isDelayedExplosion();
        if (isBareHole || isGoing || cell->destroyFromSquare || contains(_priorityCells, cell) ||
            std::ranges::find(skip, stone) != skip.end()) {
            continue;
        }
        stone->antiPriority = priority;
        _priorityCells.push_back(cell);
        list.push_back(stone);
    }
}

void FieldTable::setPriorityCells(std::vector<GameStone*>& list, std::span<GameCell* const> select,
                                  std::span<GameStone* const> skip, int priority) {
    for (GameCell* cell : select) {
        if (cell->destroyFromSquare || contains(_priorityCells, cell) ||
            (cell->getStone() && std::ranges::find(skip, cell->getStone()) != skip.end())) {
            continue;
        }
        // The target is a new stone that only carries the cell's position and the priority; it is
        // not put into the cell here. Callers therefore get stones that need not be those on the
        // board.
        GameStone* target = createStone(StoneType::RANDOM, cell->posX(), cell->posY(), StoneEffect::SQUARE);
        target->antiPriority = priority;
        _priorityCells.push_back(cell);
        list.push_back(target);
    }
}

void FieldTable::shuffle(std::span<GameStone* const> stones) {
    std::vector<GameStone*> candidates;
    std::vector<GameStoneShuffleData> dealt;
    for (GameStone* stone : stones) {
        // The values are copied before any stone changes, because take() below overwrites stones
        // whose old values still have to be dealt.
        const GameStoneShuffleData own{stone->ownKind(), stone->effect(), stone->mark, stone->getLevel()};
        // A stone takes part only if it could take back its own values; the others stay as they
        // are.
        if (stone->availableShuffle(own, shuffleTypes)) {
            candidates.push_back(stone);
            dealt.push_back(own);
        }
    }
    // Pointers are collected only now that the list of values is complete, since further growth
    // could move its elements.
    std::vector<const GameStoneShuffleData*> order;
    for (const GameStoneShuffleData& data : dealt) {
        order.push_back(&data);
    }
    ArrayUtils::randomSort(order, *_random);
    // Any stone can take a colour, but not every stone can take a kind without one. So the colours are dealt last, and
    // nothing is left over.
    std::ranges::stable_partition(order, [](const GameStoneShuffleData* data) { return !data->stoneType->regular; });

    for (const GameStoneShuffleData* data : order) {
        std::vector<GameStone*> takers;
        std::ranges::copy_if(candidates, std::back_inserter(takers),
                             [&](const GameStone* stone) { return stone->availableShuffle(*data, shuffleTypes); });
        // The stones without a colour choose first, and the first taker would always stand on the left.
        const int chosen = data->stoneType->regular ? 0 : _random->nextInt(static_cast<int>(takers.size()));
        // For colours the first taker is good enough, as the values themselves already come in
        // random order.
        GameStone* stone = takers[static_cast<size_t>(chosen)];
        // The level is worked out again, because a regular kind derives it from the effect instead
        // of keeping the old one.
        stone->take({data->stoneType, data->effect, data->mark, getLevel(data->stoneType, data->effect, data->level)});
        // Each stone takes one set of values, so the remaining stones and values shrink together.
        std::erase(candidates, stone);
    }
}

void FieldTable::setLevel(std::span<const FieldCellDataSource> src, GeneratorContainer* generator, bool saveColor,
                          bool isEditor) {
    // Both are stored before the first cell is configured; countConfiguredCell() reads the
    // generator from the field.
    _saveColor = saveColor;
    _generator = generator;

    // Several entries may describe the same cell; it is counted once, after the last of them.
    std::vector<const FieldCellDataSource*> lastEntry(_cells.size());
    for (const FieldCellDataSource& entry : src) {
        if (getCell(entry.posX, entry.posY)) {
            lastEntry[indexOf(entry.posX, entry.posY)] = &entry;
        }
    }
    if (!src.empty()) {
        constexpr int least = std::numeric_limits<int>::min();
        constexpr int most = std::numeric_limits<int>::max();
        // An inside-out area lets the first counted cell set all four sides: a cell at (3, 2)
        // turns it into 3, 2, 4, 3. Without entries, the area from before the call is kept.
        _playableArea = {most, most, least + 1, least + 1};
    }
    for (const FieldCellDataSource& entry : src) {
        GameCell* cell = getCell(entry.posX, entry.posY);
        if (!cell) {
            continue;
        }
        // The editor starts such a cell afresh, so nothing that the old cell held remains. It must
        // be on the board before its settings are read.
        if (isEditor && entry.cfg.has("withoutStone")) {
            cell = _arena.create<GameCell>(entry.posX, entry.posY);
            putCell(entry.posX, entry.posY, cell);
        }
        configureCell(cell, entry.cfg);
        // Compares addresses, not contents. If two entries describe (2, 2), both are applied in
        // turn, and the cell is counted after the second, in its final state.
        if (lastEntry[indexOf(entry.posX, entry.posY)] == &entry) {
            countConfiguredCell(cell);
        }
    }
    // Done once at the end, when the cells have their final stones.
    if (generator) {
        _stoneCounter->update();
    }
}

void FieldTable::countConfiguredCell(GameCell* cell) {
    if (cell->getStone() && _generator) {
        _generator->decreaseAvailableCounters(cell->getStone());
    }
    if (cell->isRuneEscape) {
        _runeEscapeCells.push_back(cell);
    }
    // A null cell still belongs to the playable area if new stones enter the board there.
    if (!cell->isNull || cell->dropData) {
        _playableArea.setTo(std::min(_playableArea.posX, cell->posX()), std::min(_playableArea.posY, cell->posY()),
                            std::max(_playableArea.boundsX, cell->posX() + 1),
                            std::max(_playableArea.boundsY, cell->posY() + 1));
    }
}

void FieldTable::findRuneEscapeCells() {
    // Replaces the whole list by what the cells say now, so it can be called repeatedly without
    // listing a cell twice.
    _runeEscapeCells = selectCells([](const GameCell* cell) { return cell->isRuneEscape; });
}

void FieldTable::configureCell(GameCell* cell, const Value& cfg) {
    std::vector<std::pair<const CellKey*, const Value*>> settings;
    for (const auto& [name, value] : cfg.entries()) {
        // An unknown key is logged and skipped, and the cell's other settings still apply.
        if (const CellKey* key = findCellKey(name)) {
            settings.emplace_back(key, &value);
        } else {
            log::error("[ERROR] unknown key: {} value: {}", name, value.toText());
        }
    }
    std::ranges::sort(settings);  // in the order in which CellKeys lists the keys
    for (const auto& [key, value] : settings) {
        // Each key has its own handler, so a bad value costs only that setting. What its parser
        // had changed before failing stays changed.
        try {
            // The stone is fetched anew for each key, because parsing an earlier key may have put
            // another one into the cell.
            key->parse({*this, *cell, cell->getStone(), key->name, *value, cfg});
        } catch (...) {
            log::writeCaught(fmt::format("cell {}:{}, key \"{}\"", cell->posX(), cell->posY(), key->name));
        }
    }
}

}  // namespace game::match3
