/*
 * Picks a random road cell by handing the farm's test for revealed ground to the graph.
 */
#include "farm/field/iso/RoadLayer.h"

#include "farm/field/BuilderField.h"

namespace game::farm {

const RoadCell* RoadLayer::getRandomRoadCell() const {
    return _graph.getRandomRoadCell(&BuilderField::isRevealedIso);
}

}  // namespace game::farm
