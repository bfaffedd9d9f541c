// The grid of a level's cells, and the selections of stones and cells that everything else is built on.
#pragma once

#include <span>
#include <vector>

#include "match3/board/CameraItem.h"
#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"
#include "match3/generation/Area.h"
#include "match3/generation/Selectors.h"
#include "platform/base/Arena.h"
#include "platform/base/ClassInfo.h"
#include "platform/geom/Rectangle.h"

namespace game::match3 {

class GeneratorContainer;
class RandomGenerator;
class StoneCounter;
struct FieldCellDataSource;

/// Column 0 is on the left, row 0 on top. A position outside the grid is not an error: reading there gives null,
/// writing there does nothing. All scans go column by column, each from top to bottom.
class FieldTable : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    static constexpr int LARGEST_SIDE = 128;

    FieldTable();

    /// Holds all records of the board: stones, cells, explosions, combinations and what belongs to them. They are freed
    /// with the board; a trial on a clone rewinds the arena to where it began.
    Arena& arena() { return _arena; }

    /// Creates a stone without placing it on the board.
    GameStone* createStone(const StoneType* stoneType, int posX, int posY, const StoneEffect* effect = nullptr) {
        return _arena.create<GameStone>(stoneType, posX, posY, effect);
    }

    /// Resizes the grid, with new cells that hold stones of the random type. Without a reset, cells that still fit
    /// stay, and new ones have no stone. Throws std::invalid_argument for a side below 1 or above LARGEST_SIDE.
    void resize(int width, int height, bool reset = true);
    /// Fills the grid with new cells, each with a stone of the random type.
    void fillCells();

    int width() const { return _area.width(); }
    int height() const { return _area.height(); }
    /// The whole grid.
    const Area& area() const { return _area; }
    /// The area that the camera shows. It may reach beyond the grid.
    const Area& activeArea() const { return _activeArea; }
    /// The bounding area of all cells that aren't holes.
    const Area& playableArea() const { return _playableArea; }
    /// The bounding rectangle, in cells, of the non-hole cells that the camera shows.
    Rectangle getAreaRect() const;

    /// Sets how much of the board is visible at once, and centres the view on the board.
    void setActiveSize(int activeWidth, int activeHeight);
    /// The camera is not copied and must stay alive while it is the current one.
    void setCamera(const CameraItem* camera);
    const CameraItem* currentCamera() const { return _camera; }
    /// Call after the current camera was moved.
    void updateActiveArea() { _activeArea = getCameraArea(_camera->posX, _camera->posY); }
    /// The area that a camera at this position would show.
    Area getCameraArea(int posX, int posY) const;

    /// Also returns holes.
    GameCell* getCell(int x, int y) const { return _area.contains(x, y) ? _cells[indexOf(x, y)] : nullptr; }
    /// Null for a hole.
    GameStone* getStone(int x, int y) const {
        const GameCell* cell = getCell(x, y);
        return cell && !cell->isNull ? cell->getStone() : nullptr;
    }
    /// Both return the previous content. The stone's own position isn't updated; holes take no stone.
    GameCell* putCell(int x, int y, GameCell* cell);
    GameStone* putStone(int x, int y, GameStone* stone);

    /// Exchanges the stones in the grid, and their positions.
    void swapStones(GameStone* one, GameStone* two);
    /// Exchanges only the positions stored in the stones, not the grid.
    static void swapStonePositions(GameStone* one, GameStone* two);

    /// The level that a stone of that kind and effect gets.
    static int getLevel(const StoneType* stoneType, const StoneEffect* effect, int level);

    /// Visits existing cells, including holes, until a visit returns false.
    template <class Visit>
    void walk(SelectType selectType, const Area* area, Visit visit) const;

    // Selections append to a list, or make a new one. Without an area they walk the whole grid.

    /// Leaves out holes and destroyed stones.
    void selectStones(const StoneSelector& condition, SelectType selectType, const Area* area,
                      std::vector<GameStone*>& stones) const;
    std::vector<GameStone*> selectStones(const StoneSelector& condition, SelectType selectType = SelectType::ALL_FIELD,
                                         const Area* area = nullptr) const;
    void selectCells(const CellSelector& condition, SelectType selectType, const Area* area,
                     std::vector<GameCell*>& cells) const;
    std::vector<GameCell*> selectCells(const CellSelector& condition, SelectType selectType = SelectType::ALL_FIELD,
                                       const Area* area = nullptr) const;
    void selectColumn(const ColumnSelector& condition, SelectType selectType, const Area* area,
                      std::vector<GameCell*>& cells) const;

    /// Picks the requested number of targets in the active area: earlier selectors take priority, and the choice within
    /// one is random. Targets that are cells are returned as stones of the random kind that are not on the board. When
    /// there are fewer than asked for, all are returned, in order.
    ///
    /// Not to be called from inside a selector.
    std::vector<GameStone*> prioritySelector(std::span<const AnySelector> selectors, const StoneSelector& commonRule,
                                             int count, std::span<GameStone* const> skip = {},
                                             std::vector<GameStone*> result = {});

    /// Redistributes the types, effects, marks and levels of these stones among them. A stone that can't take part
    /// keeps its own.
    void shuffle(std::span<GameStone* const> stones);
    /// The non-colour stone types that take part in a shuffle too.
    StoneTypeSet shuffleTypes;

    /// Applies a level's list of cells to the grid.
    void setLevel(std::span<const FieldCellDataSource> src, GeneratorContainer* generator, bool saveColor,
                  bool isEditor = false);
    /// Applies one cell's settings. An invalid setting is logged and skipped.
    void configureCell(GameCell* cell, const Value& cfg);

    /// Where runes leave the board.
    const std::vector<GameCell*>& runeEscapeCells() const { return _runeEscapeCells; }
    /// Looks for them anew, after cells have moved.
    void findRuneEscapeCells();
    /// Null until the level is set.
    GeneratorContainer* generator() const { return _generator; }
    RandomGenerator* random() const { return _random; }
    /// Whether the colours given in the level file stay.
    bool saveColor() const { return _saveColor; }

private:
    size_t indexOf(int x, int y) const { return static_cast<size_t>(x) + static_cast<size_t>(y) * _area.boundsX; }
    Area clip(SelectType selectType, const Area* area) const;
    void countConfiguredCell(GameCell* cell);
    void setPriorityStones(std::vector<GameStone*>& list, std::span<GameStone* const> select,
                           std::span<GameStone* const> skip, int priority);
    void setPriorityCells(std::vector<GameStone*>& list, std::span<GameCell* const> select,
                          std::span<GameStone* const> skip, int priority);

    StoneCounter* _stoneCounter = nullptr;
    RandomGenerator* _random = nullptr;

    Arena _arena;
    std::vector<GameCell*> _cells;  // row by row
    std::vector<GameCell*> _runeEscapeCells;
    Area _area;
    Area _activeArea;
    Area _playableArea;
    int _activeWidth = 1;
    int _activeHeight = 1;
    CameraItem _centre;
    const CameraItem* _camera = &_centre;
    GeneratorContainer* _generator = nullptr;
    bool _saveColor = false;
    std::vector<GameCell*> _priorityCells;
};

template <class Visit>
void FieldTable::walk(SelectType selectType, const Area* area, Visit visit) const {
    const Area clipped = clip(selectType, area);
    for (int x = clipped.posX; x < clipped.boundsX; ++x) {
        for (int y = clipped.posY; y < clipped.boundsY; ++y) {
            GameCell* cell = _cells[indexOf(x, y)];
            if (cell && !clipped.leavesOut(x, y) && !visit(cell)) {
                return;
            }
        }
    }
}

}  // namespace game::match3
