#pragma once

#include "farm/field/iso/IsoField.h"
#include "farm/model/roads/RoadGraph.h"

namespace game::farm {

/// The layer of what lies flat on the ground, and the graph along which characters walk.
class RoadLayer : public IsoField {
public:
    explicit RoadLayer(BuilderField* field) : IsoField(field, false) {}

    RoadGraph& graph() { return _graph; }
    /// The cell that is nearest to the iso point on the screen. Null if a radius in pixels is given and none is in it.
    const RoadCell* getRoadCell(Point iso, float radius = 0) const {
        return _graph.getRoadCell(iso, &isoToLocal, radius);
    }
    /// Null where all cells are under fog.
    const RoadCell* getRandomRoadCell() const;

private:
    RoadGraph _graph;
};

}  // namespace game::farm
