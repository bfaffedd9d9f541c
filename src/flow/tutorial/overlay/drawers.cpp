/*
 * Works out the holes of the overlay in the blocker's own coordinates. Each render here takes a
 * box in the units of its display object, maps it through global space with mapBox and passes the
 * touchable part through asTarget, which logs it. DrawMultiCircle also depends on time:
 * advanceTime counts the seconds that its render turns into the size of the holes.
 */
#include "flow/tutorial/overlay/drawers.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "board_view/cells/CellsLayer.h"
#include "platform/util/Cc.h"
#include "shell/Repository.h"

namespace game::flow {

namespace {

constexpr float HOLE_CORNER = 22;
constexpr float SHRINK_SECONDS = 0.35F;

/// The box in the coordinates of `to`. Its size is positive even if one of the objects is mirrored.
Rectangle mapBox(const Rectangle& box, const display::DisplayObject& from, const display::DisplayObject& to) {
    // Opposite corners change sides when an object is mirrored, hence the minimum and the absolute
    // differences: x values of 300 and 100 give a left edge of 100 and a width of 200.
    const Point a = to.globalToLocal(from.localToGlobal({box.x, box.y}));
    const Point b = to.globalToLocal(from.localToGlobal({box.right(), box.bottom()}));
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)};
}

Rectangle boxAround(Point middle, float radiusX, float radiusY) {
    return {middle.x - radiusX, middle.y - radiusY, 2 * radiusX, 2 * radiusY};
}

Rectangle asTarget(const Rectangle& box) {
    Cc::logch("Tutorial",
              fmt::format("Add target x: {}, y: {}, siseX: {}, siseY: {}", box.x, box.y, box.width, box.height));
    return box;
}

}  // namespace

std::vector<OverlayHole> DrawBlockerForUI::render(const display::DisplayObject& blocker) const {
    constexpr float ADITION_RADIUS = 11;
    // The margin is part of the target too, so touches pass in the whole hole, unlike in
    // DrawFieldGrid, where they pass only in the cell itself.
    const Rectangle box = mapBox(_bounds.inflated(ADITION_RADIUS, ADITION_RADIUS), *_sprite, blocker);
    return {{box, HOLE_CORNER, asTarget(box)}};
}

std::vector<OverlayHole> DrawMultiCircle::render(const display::DisplayObject& blocker) const {
    const shell::Repository& repository = *shell::Repository::getInstance();
    const auto startRadius = static_cast<float>(std::max(repository.stageWidth(), repository.stageHeight()));
    std::vector<OverlayHole> holes;
    for (const CircleBlockerData& item : _list) {
        // The share of the way still to go falls from 1 to 0, fast at first: after 0.175 of the
        // 0.35 seconds it is 0.5 cubed, or 0.125, so a radius of 80 that starts from 1000 is then
        // 195. The maximum keeps it at 0 afterwards.
        const float left = item.animate ? std::pow(std::max(1 - _timePass / SHRINK_SECONDS, 0.0F), 3.0F) : 0;
        const Rectangle box = mapBox(boxAround(item.offset, std::lerp(item.radiusX, startRadius, left),
                                               std::lerp(item.radiusY, startRadius, left)),
                                     *item.sprite, blocker);
        // An item that is still shrinking doesn't reach asTarget, so its moving box isn't logged
        // at each render.
        holes.push_back({box, _shape == Shape::Round ? std::optional(HOLE_CORNER) : std::nullopt,
                         left > 0 ? Rectangle() : asTarget(box)});
    }
    return holes;
}

bool DrawMultiCircle::advanceTime(float seconds) {
    // This is tested before the time is added, so the step that passes the end still returns true
    // and the final size gets drawn: from 0.34 a step of 0.02 returns true, the next one false.
    const bool isShrinking = _timePass < SHRINK_SECONDS && std::ranges::any_of(_list, &CircleBlockerData::animate);
    _timePass += seconds;
    return isShrinking;
}

std::vector<OverlayHole> DrawFieldGrid::render(const display::DisplayObject& blocker) const {
    constexpr float ADITION_RADIUS = 10;  // in pixels of the board, as the cell's size
    constexpr float HALF_CELL = board_view::CELL / 2;
    std::vector<OverlayHole> holes;
    for (const player::TutorialCellData& point : _points) {
        const Rectangle cell = boxAround(board_view::CellsLayer::getPoint(point.x, point.y), HALF_CELL, HALF_CELL);
        const Rectangle target = mapBox(cell, *_grid, blocker);
        // The left edges of the two boxes differ by the margin in the blocker's units. If the
        // board is drawn at half size, the margin is 5 and the corner radius 6.5.
        const Rectangle box = mapBox(cell.inflated(ADITION_RADIUS, ADITION_RADIUS), *_grid, blocker);
        // The corner radius is hardly larger than the margin, so that neighbouring holes join smoothly.
        holes.push_back({box, 1.3F * (target.x - box.x), asTarget(target)});
    }
    return holes;
}

}  // namespace game::flow
