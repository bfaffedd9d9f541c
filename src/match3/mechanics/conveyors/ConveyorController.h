#pragma once

#include <vector>

#include "match3/mechanics/activation/CarrierController.h"
#include "match3/mechanics/conveyors/Conveyor.h"

namespace game::match3 {

/// Moves the belts that are due at the end of a cycle. The cells of a belt stay where they are; its stones and the
/// layers under them (ice, colour, mirror, puddle, ink, poster) all go so many cells further at once.
class ConveyorController : public CarrierController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    ConveyorController() : CarrierController("CONVEYOR") {}

    /// Builds the belts. One whose settings are impossible is logged and left out.
    void setupSource();
    /// Sorted by id.
    const std::vector<Conveyor*>& getConveyors() const { return _conveyors; }

    void executeCycleStartMechanic() override;

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    void buildConveyor(GameCell* cell);
    bool outActiveArea(const Conveyor& conveyor) const;
    void moveStones(const Conveyor& conveyor);
    void movePoster(GameCell* topLeft);
    void updateMechanics();

    std::vector<Conveyor*> _conveyors;  // in the board's arena
};

}  // namespace game::match3
