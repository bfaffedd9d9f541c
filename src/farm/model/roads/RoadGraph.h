#pragma once

#include <functional>
#include <list>
#include <map>
#include <vector>

#include "platform/geom/Point.h"

namespace game::farm {

/// A point that characters can walk to, in tiles.
struct RoadCell {
    bool isBlocked() const { return weight <= 0; }

    float x = 0;
    float y = 0;
    float weight = 1;
    /// In the order of linking, which decides between paths of equal length.
    std::vector<const RoadCell*> neighbours = {};
};

/// The farm's roads: cells that are linked both ways. Cells keep their addresses.
class RoadGraph {
public:
    /// Tells cells apart to a tenth of a tile.
    static int getKey(float x, float y);

    RoadCell& getOrCreateRoadCell(Point place);
    /// Links the cells at the two places, which are made where they are missing.
    void addBuildPathLine(Point a, Point b);
    /// For the path editor. Also removes the links that lead to the cell.
    void removeRoadCell(const RoadCell& cell);

    /// In the order of their making.
    const std::list<RoadCell>& roadCells() const { return _roadCells; }

    /// The cell that is nearest on the screen, where `isoToLocal` puts a place; the first of equally near ones. Null
    /// without cells, or when a radius above 0 is given and no cell is within it.
    const RoadCell* getRoadCell(Point place, const std::function<Point(Point)>& isoToLocal, float radius = 0) const;
    /// Any of the cells that aren't under fog; null where there is none.
    const RoadCell* getRandomRoadCell(const std::function<bool(Point)>& isRevealedIso) const;

private:
    std::list<RoadCell> _roadCells;
    std::map<int, RoadCell*> _byKey;
};

}  // namespace game::farm
