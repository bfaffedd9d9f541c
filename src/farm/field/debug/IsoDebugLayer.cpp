/*
 * Draws debugging aids over the farm and edits its road graph. Each drawing is a Sketch held in a
 * member, where null means hidden, and replace() swaps it. For editing, a tool installed on the
 * field turns touches into iso points and passes them to debugPathEdit(), which changes the graph
 * and redraws it. This is the field's live graph, the same one in which the chickens look for
 * their paths, so an edit affects them at once.
 */
#include "farm/field/debug/IsoDebugLayer.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "display/drawing/Quad.h"
#include "display/text/TextField.h"
#include "farm/field/BuilderField.h"
#include "platform/util/Cc.h"
#include "ui/templates/BitmapFontsManager.h"

namespace game::farm {

namespace {

constexpr uint32_t DEBUG_RED = 0xFF0000;
constexpr uint32_t DEBUG_GREEN = 0x00FF00;
constexpr uint32_t DEBUG_CYAN = 0x00FFFF;

/// Lines, marks and labels at iso points.
class Sketch : public display::Sprite {
public:
    // The batch is added first, so labels, which become later children, lie above the lines and
    // marks.
    void construct() override {
        Sprite::construct();
        addChild(_batch);
    }

    // The ends are in tiles but the thickness is in pixels. Length and angle are taken after the
    // projection to the screen, because the iso axes don't run along those of the screen.
    void line(Point fromIso, Point toIso, float thickness, uint32_t color) {
        const Point way = IsoField::isoToLocal(toIso - fromIso);
        const auto bar = make<display::Quad>(std::hypot(way.x, way.y), thickness, color);
        bar->alignPivot("left", "center");
        // With the pivot at the middle of the left edge, the bar turns around its starting point
        // and reaches exactly to the other end.
        bar->setRotation(std::atan2(way.y, way.x));
        add(fromIso, *bar);
    }

    void mark(Point iso, float size, uint32_t color) {
        const auto square = make<display::Quad>(size, size, color);
        square->alignPivot();
        add(iso, *square);
    }

    void label(Point iso, const std::string& text, uint32_t color) {
        const auto field = make<display::TextField>(IsoField::TILE_WIDTH, IsoField::TILE_HEIGHT, text,
                                                    display::TextField::FALLBACK_FONT, 20.0F, color);
        UILayer::updatePosition(iso, *field);
        // The field is one tile wide, so moving it left by half of that centres it on the point.
        field->setX(field->x() - IsoField::TILE_WIDTH / 2);
        addChild(field);
    }

private:
    void add(Point iso, display::Quad& quad) {
        UILayer::updatePosition(iso, quad);
        _batch->addQuad(quad);
    }

    const Ref<display::QuadBatch> _batch = make<display::QuadBatch>();
};

Ref<Sketch> drawGrid() {
    constexpr float TILES = 100;
    constexpr float LABEL_STEP = 4;
    const auto grid = make<Sketch>();
    for (float i = 0; i < TILES; ++i) {
        grid->line({i, 0}, {i, TILES}, 1, DEBUG_RED);
        grid->line({0, i}, {TILES, i}, 1, DEBUG_RED);
    }
    // A label at every tile would be unreadable and slow; at every fourth there are 25 by 25, or
    // 625 text fields.
    for (float x = 0; x < TILES; x += LABEL_STEP) {
        for (float y = 0; y < TILES; y += LABEL_STEP) {
            grid->label({x, y}, fmt::format("{}:{}", x, y), 0);
        }
    }
    return grid;
}

Ref<Sketch> drawRadius(Point center, float radius) {
    constexpr int STEPS = 628;  // of a hundredth of a radian
    // Angle 0 points along the y axis, since the sine feeds x. The points are computed in tiles
    // and projected later by line(), so the circle is distorted on the screen just as the ground
    // is.
    const auto onCircle = [&](int step) {
        const float angle = static_cast<float>(step) / 100;
        return center + Point{std::sin(angle) * radius, std::cos(angle) * radius};
    };
    const auto circle = make<Sketch>();
    circle->mark(center, 4, DEBUG_CYAN);
    circle->label(center, fmt::format("{}:{} , {}", center.x, center.y, radius), DEBUG_CYAN);
    for (int step = 1; step < STEPS; ++step) {
        circle->line(onCircle(step - 1), onCircle(step), 4, DEBUG_CYAN);
    }
    return circle;
}

Point placeOf(const RoadCell& cell) {
    return {cell.x, cell.y};
}

/// Hands each touch to the debug layer.
class PathEditTool : public BaseTool {
public:
    explicit PathEditTool(int flags) : _flags(flags) {}

    // The interface stays hidden for as long as the tool is active; destroy() shows it again.
    void init(BuilderField& field) override {
        BaseTool::init(field);
        field.hideUI();
    }
    void destroy() override { _field->showUI(); }
    void processTouchBegan(Point point) override {
        _field->debugLayer().debugPathEdit(IsoField::localToIso(point), _flags);
    }

private:
    int _flags;
};

}  // namespace

RoadGraph& IsoDebugLayer::graph() const {
    return _field.getRoadLayer().graph();
}

// Takes the old drawing off the layer before it shows the new one. A null replacement just hides
// it, which the toggles rely on. The member is passed by reference, so that it always tells
// whether something is shown.
void IsoDebugLayer::replace(Ref<display::Sprite>& drawing, Ref<display::Sprite> by) {
    if (drawing) {
        drawing->removeFromParent(true);
    }
    drawing = std::move(by);
    if (drawing) {
        addChild(drawing);
    }
}

void IsoDebugLayer::toggleGrid() {
    replace(_grid, _grid ? nullptr : drawGrid());
}

void IsoDebugLayer::togglePath() {
    replace(_path, _path ? nullptr : drawPath());
}

// Despite its name this doesn't switch back and forth: a second call with a centre draws a new
// circle in place of the old one.
void IsoDebugLayer::toggleCharacterRadius(std::optional<Point> center, float radius) {
    replace(_characterRadius, center ? drawRadius(*center, radius) : nullptr);
}

Ref<display::Sprite> IsoDebugLayer::drawPath() const {
    const auto path = make<Sketch>();
    for (const RoadCell& cell : graph().roadCells()) {
        path->mark(placeOf(cell), 12, DEBUG_RED);
        // Each cell draws the links in its own list. A link that both ends list is drawn twice, in
        // the same place.
        for (const RoadCell* neighbour : cell.neighbours) {
            path->line(placeOf(cell), placeOf(*neighbour), 4, DEBUG_GREEN);
        }
    }
    return path;
}

// Also draws the path if it was hidden, so any edit makes it visible.
void IsoDebugLayer::redrawPath() {
    replace(_path, drawPath());
}

// Editing.

void IsoDebugLayer::pathEditStart(int flags) {
    _field.setTool(make<PathEditTool>(flags));
}

void IsoDebugLayer::pathEditStop() {
    _field.setDefaultTool();
}

void IsoDebugLayer::debugPathEdit(Point iso, int flags) {
    constexpr float REACH = 25;  // pixels
    // With bit 0 set the search is skipped, so a new cell can be placed close to an existing one.
    const RoadCell* const tapped = (flags & 1) == 0 ? _field.getRoadLayer().getRoadCell(iso, REACH) : nullptr;
    if (tapped) {
        // The list is copied first, because the removal takes the cell that holds it out of the
        // graph. The former neighbours are then linked anew, which can close the gap.
        const std::vector<const RoadCell*> neighbours = tapped->neighbours;
        graph().removeRoadCell(*tapped);
        for (const RoadCell* neighbour : neighbours) {
            updateNeighbour(placeOf(*neighbour));
        }
    } else {
        // Cuts the coordinates to two decimals, which keeps the printed path short: 12.3456
        // becomes 12.34.
        updateNeighbour({std::trunc(iso.x * 100) / 100, std::trunc(iso.y * 100) / 100});
    }
    redrawPath();
}

/// Links the cell, which is made if it is missing, to the two nearest cells around it.
void IsoDebugLayer::updateNeighbour(Point iso) {
    constexpr float REACH = 50;  // pixels
    RoadCell& cell = graph().getOrCreateRoadCell(iso);
    // Clears this cell's own list only; the lists of other cells aren't touched here.
    cell.neighbours.clear();
    const auto distance = [&](Point other) {
        const Point way = IsoField::isoToLocal(other - placeOf(cell));
        return std::hypot(way.x, way.y);
    };
    // The places are gathered before any link is added, so the graph isn't changed while its cells
    // are being walked through.
    std::vector<Point> near;
    for (const RoadCell& other : graph().roadCells()) {
        // A distance of 0 leaves out the cell itself. With others at 12, 30, 45 and 60 pixels, the
        // last is out of reach and the first two get linked.
        if (const float pixels = distance(placeOf(other)); pixels > 0 && pixels < REACH) {
            near.push_back(placeOf(other));
        }
    }
    std::ranges::stable_sort(near, {}, distance);
    // The minimum matters when fewer than two cells are near: resizing to 2 would pad the list
    // with default points and link the cell to those.
    near.resize(std::min<size_t>(near.size(), 2));
    for (const Point other : near) {
        graph().addBuildPathLine(placeOf(cell), other);
    }
}

void IsoDebugLayer::switchDebugPathReset() {
    graph() = {};
    redrawPath();
}

// Collects the cells first, so that a cell's position in this list can serve as its number. A link
// is then written as the number of the neighbour: if the first cell lists the second, its "l"
// holds 1.
void IsoDebugLayer::switchDebugPathPrint() const {
    std::vector<const RoadCell*> cells;
    for (const RoadCell& cell : graph().roadCells()) {
        cells.push_back(&cell);
    }
    Value entries = Value::list();
    for (const RoadCell* cell : cells) {
        Value links = Value::list();
        for (const RoadCell* neighbour : cell->neighbours) {
            links.append(static_cast<int>(std::ranges::find(cells, neighbour) - cells.begin()));
        }
        entries.append(Value::map({{"x", cell->x}, {"y", cell->y}, {"l", links}}));
    }
    Cc::log("path: " + entries.toText());
}

}  // namespace game::farm
