// The kinds of overlay. A drawer works its holes out anew for each layout, from where its objects are now.
#pragma once

#include <vector>

#include "flow/tutorial/overlay/TutorialViewBlocker.h"
#include "player/tutorial/TutorialActionsData.h"

namespace game::flow {

/// An elliptic or rounded hole around a point of a display object. Its sizes are in that object's units.
struct CircleBlockerData {
    Ref<display::DisplayObject> sprite;
    Point offset = {};
    float radiusX = 0;
    float radiusY = 0;
    /// The hole shrinks into its place from the size of the screen, and lets no touch pass until then.
    bool animate = false;
};

class DrowerBase {
public:
    virtual ~DrowerBase() = default;

    virtual std::vector<OverlayHole> render(const display::DisplayObject& blocker) const = 0;
    /// Returns whether the holes have changed.
    virtual bool advanceTime(float /*seconds*/) { return false; }
};

/// No hole at all.
class DrawDialogBlocker : public DrowerBase {
    std::vector<OverlayHole> render(const display::DisplayObject& /*blocker*/) const override { return {}; }
};

/// One rounded hole, a little larger than a rectangle in the sprite's coordinates.
class DrawBlockerForUI : public DrowerBase {
public:
    DrawBlockerForUI(Ref<display::DisplayObject> sprite, const Rectangle& bounds)
        : _sprite(std::move(sprite)), _bounds(bounds) {}

private:
    std::vector<OverlayHole> render(const display::DisplayObject& blocker) const override;

    Ref<display::DisplayObject> _sprite;
    Rectangle _bounds;
};

/// Any number of ellipses, or of rounded rectangles.
class DrawMultiCircle : public DrowerBase {
public:
    enum class Shape { Circle, Round };

    DrawMultiCircle(std::vector<CircleBlockerData> list, Shape shape) : _list(std::move(list)), _shape(shape) {}

private:
    std::vector<OverlayHole> render(const display::DisplayObject& blocker) const override;
    bool advanceTime(float seconds) override;

    std::vector<CircleBlockerData> _list;
    Shape _shape;
    float _timePass = 0;
};

/// One hole over a set of the board's cells.
class DrawFieldGrid : public DrowerBase {
public:
    DrawFieldGrid(std::vector<player::TutorialCellData> points, Ref<display::DisplayObject> cellsLayer)
        : _points(std::move(points)), _grid(std::move(cellsLayer)) {}

private:
    std::vector<OverlayHole> render(const display::DisplayObject& blocker) const override;

    std::vector<player::TutorialCellData> _points;
    Ref<display::DisplayObject> _grid;
};

}  // namespace game::flow
