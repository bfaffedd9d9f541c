#pragma once

#include <vector>

#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "match3/mechanics/swapblocks/Swapblock.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class GameField;
class GameTimeline;
class LevelCounter;

/// Takes the movable swap blocks along their paths, each after its period of moves. The stones stay where they are.
/// That a block keeps stones from being swapped is GameCell::swapBlocked().
class SwapblockController : public CycleStartEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Builds the blocks. A movable one whose settings are impossible is logged, and stays where it is.
    void setupSource();
    /// The blocks; those that don't move come first.
    const std::vector<Swapblock*>& getSwapblocks() const { return _swapblocks; }

    void executeCycleStartMechanic() override;
    /// Starts all periods again.
    void cameraWasChanged() override;

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    void build(GameCell* cell, SwapblockData* data);
    bool outActiveArea(const Swapblock& block) const;
    /// Moves a block. Returns false if it has nowhere to go.
    bool move(Swapblock& block);

    GameField* _field = nullptr;
    GameTimeline* _gameTimeline = nullptr;
    LevelCounter* _counter = nullptr;

    std::vector<Swapblock*> _swapblocks;  // in the board's arena
};

}  // namespace game::match3
