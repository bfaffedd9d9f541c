#pragma once

#include <vector>

#include "board_view/mechanics/conveyors/WaveAnimator.h"
#include "display/tree/BaseLayer.h"

namespace game::match3 {
class Conveyor;
class ConveyorController;
}  // namespace game::match3

namespace game::board_view {

/// Small arrows that drift along the belts all the time, one for every second cell, to show which way a belt runs.
class ConveyorWaveLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    ConveyorWaveLayer() : BaseLayer("layer_field_stone_wave") { touchable = false; }
    void dispose() override;

    /// The path of the wave that starts at one of a belt's cells: the whole belt, or the unbroken stretch around the
    /// cell.
    static WavePathData getWavePathData(const match3::Conveyor& conveyor, size_t index);

private:
    void initialise();

    match3::ConveyorController* _conveyorController = nullptr;
    std::vector<Ref<WaveAnimator>> _animators;
};

}  // namespace game::board_view
