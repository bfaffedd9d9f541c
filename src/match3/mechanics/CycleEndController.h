// In which order the mechanics of a board have their turns, and when a move is over.
#pragma once

#include <vector>

#include "match3/mechanics/CycleMechanics.h"
#include "platform/context/Injector.h"

namespace game::match3 {

class GameField;
class GameTimeline;

class CycleEndController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    virtual void gameStart();
    virtual void cycleStart(CycleMode mode);
    /// Whether the cycle is over: all mechanics had their turns, and none had anything more to do. Then the player may
    /// move again, unless the level has ended or it is a boss's turn.
    virtual bool cycleEnd(CycleEndMode mode);

    // Forwarded to all mechanics that have turns at the end of a cycle.

    void cameraIsChanging();
    void cameraWasChanged();

private:
    using CycleEndMechanics = std::vector<ICycleEndController*>;

    void initialize();
    static bool finish(const CycleEndMechanics& mechanics, CycleEndMode mode, LevelStatus levelState);

    context::Injector* _injector = nullptr;
    GameField* _field = nullptr;
    GameTimeline* _gameTimeline = nullptr;

    std::vector<IGameStartMechanics*> _gameStartMechanics;
    std::vector<ICycleStartController*> _cycleStartMechanics;
    CycleEndMechanics _cycleEndMechanics;
    /// These have their turns when all of the others are done.
    CycleEndMechanics _cycleFinishMechanics;
};

/// For the clone: no mechanic has a turn, and a cycle is over with its last explosion.
class CycleEndControllerClone : public CycleEndController {
public:
    void gameStart() override {}
    void cycleStart(CycleMode) override {}
    bool cycleEnd(CycleEndMode) override { return true; }
};

}  // namespace game::match3
