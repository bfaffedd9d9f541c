/*
 * Builds rectangles of cells around a row, a column or a cell, from data, or from the overlap of
 * two others. Bounds are exclusive, so a radius of r spans 2r - 1 rows or columns: radius 2 around
 * row 4 gives posY 3 and boundsY 6, which is rows 3 to 5. Radius 1 is the row or column alone.
 */
#include "match3/generation/Area.h"

#include <fmt/format.h>

#include <algorithm>

namespace game::match3 {

Area Area::horizontal(int posY, int radius, int posX, int endX) {
    return {posX, posY - radius + 1, endX, posY + radius};
}

Area Area::vertical(int posX, int radius, int posY, int endY) {
    return {posX - radius + 1, posY, posX + radius, endY};
}

Area Area::radial(int posX, int posY, int radius, int inRadius) {
    Area area{posX - radius + 1, posY - radius + 1, posX + radius, posY + radius};
    // With inRadius 0 this runs from posX + 1 to posX, which is empty, so leavesOut() excludes
    // nothing.
    area.setInTo(posX - inRadius + 1, posY - inRadius + 1, posX + inRadius, posY + inRadius);
    return area;
}

Area Area::fromObj(const Value& data) {
    return {data["x"].toInt(), data["y"].toInt(), data["boundsX"].toInt(), data["boundsY"].toInt()};
}

Area Area::intercect(const Area& a, const Area& b) {
    const Area shared{std::max(a.posX, b.posX), std::max(a.posY, b.posY), std::min(a.boundsX, b.boundsX),
                      std::min(a.boundsY, b.boundsY)};
    // Rectangles that merely touch give posX == boundsX and count as empty. The inner rectangles
    // of a and b are not carried over.
    return shared.posX < shared.boundsX && shared.posY < shared.boundsY ? shared : Area();
}

void Area::setTo(int newX, int newY, int newBoundsX, int newBoundsY) {
    posX = newX;
    posY = newY;
    boundsX = newBoundsX;
    boundsY = newBoundsY;
}

void Area::setInTo(int newX, int newY, int newBoundsX, int newBoundsY) {
    inX = newX;
    inY = newY;
    inBoundsX = newBoundsX;
    inBoundsY = newBoundsY;
}

std::string Area::toString() const {
    return fmt::format("Area: [{}:{}] to [{}:{}]", posX, posY, boundsX, boundsY);
}

}  // namespace game::match3
