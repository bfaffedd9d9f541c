/*
 * Finds near sprites through a grid of cells, each listing the sprites whose bounds touch it. The
 * cells a sprite was filed under are remembered, so it can be taken out after its bounds have
 * changed.
 */
#include "farm/field/iso/RSPHash.h"

#include <algorithm>
#include <cmath>

#include "farm/field/iso/IsoSprite.h"

namespace game::farm {

namespace {

/// Bounds come from the server's data, and may be anything. The limit lies far outside the farm.
int cellIndex(float wholeCells) {
    constexpr float LIMIT = 64;
    // Converting NaN or a huge float to int is undefined, and clamp() lets NaN through. The clamp
    // also limits a sprite to 128 columns and rows.
    return std::isnan(wholeCells) ? 0 : static_cast<int>(std::clamp(wholeCells, -LIMIT, LIMIT));
}

}  // namespace

// With cells 450 wide, bounds from 400 to 500 give left 0 and right 2, so columns 0 and 1.
RSPHash::Cells RSPHash::calcIndexes(const Rectangle& bounds) const {
    return {cellIndex(std::floor(bounds.x / _width)), cellIndex(std::floor(bounds.y / _height)),
            cellIndex(std::ceil(bounds.right() / _width)), cellIndex(std::ceil(bounds.bottom() / _height))};
}

template <class Visit>
void RSPHash::forEachCell(const Cells& cells, Visit visit) {
    for (int column = cells.left; column < cells.right; ++column) {
        for (int row = cells.top; row < cells.bottom; ++row) {
            visit(_hash[calcRectKey(column, row)]);
        }
    }
}

void RSPHash::moveIsoSprite(IsoSprite& sprite) {
    Cells& filed = _filed[&sprite];
    const Cells covered = calcIndexes(sprite.screenBounds);
    if (covered != filed) {
        forEachCell(filed, [&](Sprites& cell) { std::erase(cell, &sprite); });
        forEachCell(covered, [&](Sprites& cell) { cell.push_back(&sprite); });
        filed = covered;
    }
}

void RSPHash::removeIsoSprite(IsoSprite& sprite) {
    // A sprite that was never filed gets empty Cells here, so nothing is visited.
    forEachCell(_filed[&sprite], [&](Sprites& cell) { std::erase(cell, &sprite); });
    _filed.erase(&sprite);
}

const RSPHash::Sprites& RSPHash::getObjectsAt(Point point) {
    // An empty rectangle may have equal ends, so only the starts are used.
    const Cells cells = calcIndexes({point.x, point.y, 0, 0});
    return _hash[calcRectKey(cells.left, cells.top)];
}

const RSPHash::Sprites& RSPHash::getObjectsIntercects(const IsoSprite& sprite) {
    _tempSelectList.clear();
    forEachCell(_filed[&sprite], [this](const Sprites& cell) {
        _tempSelectList.insert(_tempSelectList.end(), cell.begin(), cell.end());
    });
    return _tempSelectList;
}

}  // namespace game::farm
