/*
 * Makes the waves that drift along the belts, and works out the path of each. initialise() goes
 * through every second cell of a belt, asks getWavePathData() for the unbroken stretch around it,
 * and gives each usable path to a WaveAnimator, which the juggler then drives. Cells whose stretch
 * is a single cell get no wave.
 */
#include "board_view/mechanics/conveyors/ConveyorWaveLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectAnimation.h"
#include "display/tree/Scenery.h"
#include "match3/board/GameCell.h"
#include "match3/mechanics/conveyors/ConveyorController.h"

namespace game::board_view {

using match3::Conveyor;
using match3::Direction;

namespace {

/// The point of a cell through which a wave passes: the middle, or a little towards the inner side of a corner.
Point wavePointOf(const match3::GameCell& cell) {
    constexpr Point INSET{2.5F, 2.5F};
    const Point middle = CellsLayer::getPoint(cell.posX(), cell.posY());
    const match3::ConveyorDirections* const sides = cell.conveyorDirections;
    // On a straight cell the two sides are opposite, so their shifts would cancel out and leave
    // the middle.
    return sides && sides->direction1 && sides->direction2
               ? middle + Direction::approximatePoint(INSET, sides->direction1) +
                     Direction::approximatePoint(INSET, sides->direction2)
               : middle;
}

/// Whether stones slide from this cell directly to the next one, without a portal or a jump.
bool leadsOn(const Conveyor& conveyor, size_t index) {
    // The last cell is followed by the first, so a closed belt needs no special case.
    const size_t next = (index + 1) % conveyor.unionCells.size();
    return !conveyor.getPortalOutDirection(next) &&
           match3::Position::distance(conveyor.unionCells[index]->position(), conveyor.unionCells[next]->position()) ==
               1;
}

}  // namespace

const ClassInfo& ConveyorWaveLayer::info() {
    static const ClassInfo info = ClassInfo::of<ConveyorWaveLayer, BaseLayer>("board_view.mechanics.ConveyorWaveLayer")
                                      .inject(&ConveyorWaveLayer::_conveyorController)
                                      .postConstruct(&ConveyorWaveLayer::initialise);
    return info;
}

void ConveyorWaveLayer::initialise() {
    // At this rate a wave needs 3.2 seconds for 64 pixels.
    constexpr float TIME_PER_PIXEL = 0.05F;
    for (const Conveyor* conveyor : _conveyorController->getConveyors()) {
        for (size_t index = 0; index < conveyor->unionCells.size(); index += 2) {
            if (const WavePathData data = getWavePathData(*conveyor, index); !data.path.empty()) {
                const auto wave = make<EffectAnimation>("conveyor_WAVE_MOVE", true);
                addChild(wave);
                _animators.push_back(make<WaveAnimator>(wave, data, TIME_PER_PIXEL));
                display::Scenery::current->juggler.add(_animators.back().get());
            }
        }
    }
}

void ConveyorWaveLayer::dispose() {
    _animators.clear();
    BaseLayer::dispose();
}

/// The points along which a wave passes this cell. A cell without neighbours on the belt has none.
WavePathData ConveyorWaveLayer::getWavePathData(const Conveyor& conveyor, size_t index) {
    const size_t count = conveyor.unionCells.size();
    if (count < 2) {
        return {};
    }
    size_t behind = 0;
    // Counts the unbroken links behind the cell. Adding count first keeps the unsigned index from
    // going below zero, and the limit ends the search on a closed belt.
    while (behind < count && leadsOn(conveyor, (index + count - behind - 1) % count)) {
        ++behind;
    }
    // Two neighbouring cells lead to each other and would pass for a ring, so a ring needs at
    // least three.
    const bool isRing = behind == count && count > 2;
    // When every link holds there is no natural start, so the path begins at cell 0 and the wave's
    // place in it is simply index.
    behind = behind == count ? index : behind;

    WavePathData data{behind, {}, isRing};
    size_t at = (index + count - behind) % count;
    data.path.push_back(wavePointOf(*conveyor.unionCells[at]));
    while (data.path.size() < count && leadsOn(conveyor, at)) {
        at = (at + 1) % count;
        data.path.push_back(wavePointOf(*conveyor.unionCells[at]));
    }
    if (data.path.size() < 2) {
        return {};
    }
    if (!isRing) {
        std::vector<Point>& path = data.path;
        // Adds a point one step beyond each end by continuing the line of the last two points: 64
        // and 128 give 192 behind them and 0 before them. A ring has no ends and needs none.
        path.push_back(path.back() * 2 - path[path.size() - 2]);
        path.insert(path.begin(), path[0] * 2 - path[1]);
        // The point put in front has moved all others up by one.
        ++data.index;
    }
    return data;
}

}  // namespace game::board_view
