#pragma once

#include <optional>

#include "display/drawing/QuadBatch.h"
#include "display/tree/BaseLayer.h"

namespace game::farm {

class BuilderField;
class RoadGraph;

/// What the developers' console can draw over the farm: the grid, the road graph and a character's radius. It can also
/// edit the road graph by taps, and print the result.
class IsoDebugLayer : public display::BaseLayer {
public:
    explicit IsoDebugLayer(BuilderField& field) : BaseLayer("debugLayer"), _field(field) { touchable = false; }

    void toggleGrid();
    void togglePath();
    /// Without a centre the circle is removed. Both are in tiles.
    void toggleCharacterRadius(std::optional<Point> center, float radius);

    /// While editing, a tap removes the road cell under it, or else adds one; with bit 0 of the flags it always adds.
    void pathEditStart(int flags);
    void pathEditStop();
    void debugPathEdit(Point iso, int flags);
    void switchDebugPathReset();
    /// Logs the graph in the form of the farm's fixed path.
    void switchDebugPathPrint() const;

private:
    RoadGraph& graph() const;
    Ref<display::Sprite> drawPath() const;
    void replace(Ref<display::Sprite>& drawing, Ref<display::Sprite> by);
    void redrawPath();
    void updateNeighbour(Point iso);

    BuilderField& _field;
    Ref<display::Sprite> _grid;
    Ref<display::Sprite> _path;
    Ref<display::Sprite> _characterRadius;
};

}  // namespace game::farm
