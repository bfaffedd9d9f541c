#pragma once

#include <span>
#include <vector>

#include "match3/mechanics/activation/CarrierController.h"
#include "match3/mechanics/platforms/Platform.h"

namespace game::match3 {

class FlowerController;

/// Moves the platforms that are due at the end of a cycle. Their cells are put elsewhere in the FieldTable, in place of
/// the holes there, and new holes open behind them: whoever remembers a hole's cell must ask for it again.
class PlatformController : public CarrierController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    PlatformController() : CarrierController("PLATFORM") {}

    /// Builds the platforms. One whose settings are impossible is logged and left out.
    void setupSource();
    /// Sorted by id.
    const std::vector<Platform*>& platforms() const { return _platforms; }

    void executeCycleStartMechanic() override;

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    void buildPlatform(GameCell* cell);
    const PlatformData* fundPlatform(const GameCell* cell) const;
    bool outActiveArea(const Platform& platform) const;

    void planMove(Platform& platform) const;
    bool availabeleNextCells(const Platform::Positions& targets, bool ignoreArea) const;

    void movePlatforms(std::span<Platform* const> moving);
    void liftCells(Platform& platform);
    void putCells(Platform& platform);
    void updateMechanics();

    FlowerController* _flowerController = nullptr;

    std::vector<Platform*> _platforms;  // in the board's arena
};

}  // namespace game::match3
