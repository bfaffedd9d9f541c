/*
 * Tracks which cells of a rectangle still hide a poster. updateHealthAreas() builds the map of
 * cells from the ice on the board, and hit() and addHealth() then flip single entries. Throughout,
 * the health equals the number of entries that are true, so both change together.
 */
#include "match3/board/Poster.h"

#include <algorithm>
#include <array>

#include "match3/board/FieldTable.h"

namespace game::match3 {

namespace {

struct PosterSize {
    Size size;
    double scale;
};

constexpr std::array<PosterSize, 5> SIZES = {{
    {{1, 2}, 0.33},
    {{2, 3}, 0.5},
    {{2, 4}, 0.66},
    {{3, 5}, 0.85},
    {{3, 6}, 1.0},
}};

}  // namespace

// Both corners belong to the poster, hence the + 1: columns 2 to 3 make a width of 2. Neither
// corner may be null.
Poster::Poster(GameCell* topLeft, GameCell* bottomRight)
    : _cellTopLeft(topLeft),
      _cellBottomRight(bottomRight),
      _size{bottomRight->posX() - topLeft->posX() + 1, bottomRight->posY() - topLeft->posY() + 1},
      _indexSize(calculationIndexSize(_size)) {}

// A size of 3x2 matches the entry 2x3 and gives 2, its place counted from 1, which leaves 0 free
// for unknown sizes.
int Poster::calculationIndexSize(Size size) {
    const auto found = std::ranges::find_if(SIZES, [&](const PosterSize& known) {
        return known.size == size || known.size == Size{size.height, size.width};
    });
    return found != SIZES.end() ? static_cast<int>(found - SIZES.begin()) + 1 : 0;
}

double Poster::getScaleBySize(Size size) {
    const int index = calculationIndexSize(size);
    return index > 0 ? SIZES[static_cast<size_t>(index - 1)].scale : 1.0;
}

void Poster::updateHealthAreas(const FieldTable& table) {
    _health = 0;
    _cells.clear();
    for (int y = _cellTopLeft->posY(); y <= _cellBottomRight->posY(); ++y) {
        for (int x = _cellTopLeft->posX(); x <= _cellBottomRight->posX(); ++x) {
            GameCell* cell = table.getCell(x, y);
            if (cell) {
                // A null cell inside the rectangle still gets an entry, as uncovered, while a
                // position without a cell gets none.
                cell->activePoster = !cell->isNull && cell->hasIce();
                _health += cell->activePoster;
                _cells.set(cell, cell->activePoster);
            }
        }
    }
}

// Cells outside the poster have no entry and fail like uncovered ones, so a repeated hit can't
// lower the health twice.
bool Poster::hit(GameCell* cell) {
    bool* isCovered = _cells.find(cell);
    if (!isCovered || !*isCovered) {
        return false;
    }
    *isCovered = false;
    --_health;
    return true;
}

void Poster::addHealth(GameCell* cell) {
    bool* isCovered = _cells.find(cell);
    if (isCovered && !*isCovered) {
        *isCovered = true;
        ++_health;
    }
}

bool Poster::hasOpenedCell() const {
    return std::ranges::any_of(_cells, [](const auto& entry) { return !entry.second; });
}

void Poster::clearCellsFromPoster() {
    for (const auto& [cell, isCovered] : _cells) {
        cell->activePoster = false;
    }
}

bool Poster::hitTestInPosition(Position position) const {
    return position.x >= _cellTopLeft->posX() && position.x <= _cellBottomRight->posX() &&
           position.y >= _cellTopLeft->posY() && position.y <= _cellBottomRight->posY();
}

// Bounds are inclusive, so sharing a single cell counts as overlap: columns 1 to 2 and 2 to 4 meet
// in column 2.
bool Poster::hitTestPoster(const Poster& other) const {
    return _cellBottomRight->posX() >= other._cellTopLeft->posX() &&
           other._cellBottomRight->posX() >= _cellTopLeft->posX() &&
           other._cellBottomRight->posY() >= _cellTopLeft->posY() &&
           _cellBottomRight->posY() >= other._cellTopLeft->posY();
}

// The size and its index stay as constructed, so the new corners must span the same extent.
void Poster::setPosition(GameCell* topLeft, GameCell* bottomRight) {
    _cellTopLeft = topLeft;
    _cellBottomRight = bottomRight;
}

}  // namespace game::match3
