#pragma once

#include "display/textures/PDParticleSystemOptimized.h"
#include "match3/board/Direction.h"
#include "match3/board/StoneType.h"

namespace game::board_view {

/// Sparks of one colour along edges of cells: one system for the horizontal edges and one for the vertical ones.
class ParticleSystems {
public:
    /// Golden sparks. Both systems are added to the layer, and end with it.
    explicit ParticleSystems(display::DisplayObjectContainer& layer);
    /// Sparks in the stone's colour; white if it has none.
    ParticleSystems(const match3::StoneType* stoneType, display::DisplayObjectContainer& layer);

    /// Lights one side of a cell, until stop().
    void addEdge(match3::Position cell, const match3::Direction* side);
    void stop();
    bool started() const { return _started; }

private:
    Ref<display::PDParticleSystemOptimized> _horisontal;
    Ref<display::PDParticleSystemOptimized> _vertical;
    bool _started = false;
};

}  // namespace game::board_view
