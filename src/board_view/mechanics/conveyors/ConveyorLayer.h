#pragma once

#include <string>

#include "board_view/cells/CellBoundLayer.h"
#include "board_view/mechanics/conveyors/ConveyorPortalLayer.h"

namespace game::match3 {
class Conveyor;
class ConveyorController;
struct ConveyorDirections;
}  // namespace game::match3

namespace game::board_view {

/// A ConveyorTile under each cell of each belt, straight or round a corner.
class ConveyorLayer : public CellBoundLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    ConveyorLayer() : CellBoundLayer("layer_field_conveyor") {}

    /// The belts' portals. They have a place of their own among the board's layers, above the stones.
    const Ref<ConveyorPortalLayer> portals = make<ConveyorPortalLayer>();

    /// Runs a belt's tiles once for each step of its last move.
    void play(const match3::Conveyor& conveyor);

    struct TileNames {
        /// The clips for a running belt and for one that stands.
        std::string effectName;
        std::string idleEffect;
        bool isCorner;
    };
    /// At least one of the directions must be there.
    static TileNames getEffectNames(const match3::ConveyorDirections& directions);

private:
    void initialise();
    void preDestroy();
    void createCellGraphic(const match3::GameCell& cell);
    /// Runs the tiles for one step. Returns its seconds.
    float animate(const match3::Conveyor& conveyor);

    match3::ConveyorController* _conveyorController = nullptr;
};

}  // namespace game::board_view
