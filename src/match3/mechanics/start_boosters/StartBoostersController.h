#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "match3/generation/Selectors.h"
#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class BoosterController;
class CharacterController;
class Exploder;
class Explosion;
class GameField;
class GameTimeline;
class LevelCompleteController;
class LevelCounter;
class LevelHost;
class MotionController;
class RandomGenerator;
class SimplificationController;
class SquareSelectors;
class StoneEffect;
struct FieldBuilderDO;
struct StartBoosterData;

/// Puts the boosters on the board that the player took into the level or was given: when the game starts, or after as
/// many moves as the level says. They are written off at the player's next move.
class StartBoostersController : public CycleStartEndMechanicBase, public IGameStartMechanics {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// A booster that the level doesn't have is left out.
    void setupSource();

    bool doExecuteGameStart() override;
    void executeGameStartMechanic() override { executeBoostersMechanic(); }
    bool doExecuteCycleStart(CycleMode mode, LevelStatus levelState) override;
    void executeCycleStartMechanic() override;
    bool doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) override;

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    void stopListening();
    bool checkMoves() const;
    bool executeBoostersMechanic();
    Explosion* createSpawnExplosion(GameStone* stone, const StoneEffect* effect) const;
    Explosion* createSquareExplosion(GameStone* stone) const;
    void completeSpawn();
    void userMarchHandler(events::Event& event);
    void applyStartBoostersHandler(events::Event& event);

    events::EventDispatcher* _ed = nullptr;
    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
    Exploder* _exploder = nullptr;
    SquareSelectors* _selectors = nullptr;
    SimplificationController* _simplification = nullptr;
    MotionController* _motionController = nullptr;
    CharacterController* _character = nullptr;
    BoosterController* _boosterController = nullptr;
    LevelHost* _host = nullptr;
    LevelCompleteController* _lCController = nullptr;
    LevelCounter* _counter = nullptr;
    RandomGenerator* _random = nullptr;

    StoneSelector _stonesForDrop;
    /// The level's data of each booster to place, in the order in which their targets are chosen.
    std::vector<const StartBoosterData*> _selectedBoosters;
    /// How many targets they need together. They are placed only when all are found.
    int64_t _needStones = 0;
};

}  // namespace game::match3
