#pragma once

#include <vector>

#include "match3/ai/boss/BossBlockerData.h"
#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "platform/base/ClassInfo.h"

namespace game::events {
class Event;
class EventDispatcher;
}  // namespace game::events

namespace game::match3 {

class BossFightController;
class GameField;
class GameTimeline;
class InkController;
class InkwellController;
class LevelCompleteController;
class LevelCounter;
class LevelRequirement;
class LevelsSettings;
class PosterController;
class RandomGenerator;
class SandController;
class StateDescription;
class StoneCounter;
class WaterController;
struct BossSettings;

/// Lets a boss of either kind throw blockers at the board every few moves of the player's. He takes the blocker in hand
/// one move before; a player who hurts him enough with that move makes him drop it.
class BossFightSpawnBlockers : public CycleStartEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Prepares the throws by the settings of the boss's goal.
    void setup(const LevelRequirement& boss);

    /// What he throws; null on levels where he throws nothing.
    virtual const BossBlockerData* getBlockerData() const { return _blockerData; }

    bool doExecuteCycleStart(CycleMode mode, LevelStatus levelState) override {
        return _canExecute && mode == CycleMode::USER_MOVE && levelState == LevelStatus::PLAYING;
    }
    void cameraWasChanged() override;

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    void applyBoosterHandler(events::Event&) { _applyBooster = true; }
    void cycleEnded();
    bool resetSpawn(bool cameraChanged);
    int progressPercent() const;
    void throwBlockers();
    std::vector<GameStone*> findCandidates() const;
    bool checkGoal(const GameStone& stone) const;
    void spawnBlockers(const std::vector<GameStone*>& stones);
    void updateManagers(GameStone* stone);
    void updateBlockerCount();
    void play(const Ref<StateDescription>& state);

    GameField* _field = nullptr;
    LevelCounter* _counter = nullptr;
    PosterController* _posterController = nullptr;
    events::EventDispatcher* _ed = nullptr;
    GameTimeline* _timeline = nullptr;
    LevelsSettings* _settings = nullptr;
    RandomGenerator* _random = nullptr;
    BossFightController* _bossFightController = nullptr;
    LevelCompleteController* _lCController = nullptr;
    StoneCounter* _stoneCounter = nullptr;
    SandController* _sandController = nullptr;
    InkController* _inkController = nullptr;
    InkwellController* _inkwellController = nullptr;
    WaterController* _waterController = nullptr;

    const BossSettings* _bossSettings = nullptr;
    const BossBlockerData* _blockerData = nullptr;
    /// The counter of the boss's goal, and its value at 100 percent.
    std::string _counterKey;
    int _needCount = 0;
    /// The progress when he last took a blocker in hand or dropped one.
    int _lastPercents = 0;
    /// A throw that was due found no target, and is tried again after each move.
    bool _waitFreeStones = false;
    /// A booster was used since the last move that counted.
    bool _applyBooster = false;
};

}  // namespace game::match3
