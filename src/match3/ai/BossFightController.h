#pragma once

#include <vector>

#include "match3/goals/LevelRequirement.h"
#include "match3/mechanics/CycleEndMechanicBase.h"
#include "platform/base/ClassInfo.h"

namespace game::events {
class EventDispatcher;
}

namespace game::match3 {

class BossFightSpawnBlockers;
class GameTimeline;
class LevelCompleteController;
class LevelCounter;
class RandomGenerator;
class RequirementCheckers;

/// A goal through which the player can hurt the boss now, or soon.
struct BossFightData {
    Ref<LevelRequirement> requirement;
    /// Ends of cycles until it deals damage.
    int movesToActive = 0;
    /// The next reordering gives it a new countdown.
    bool needUpdateMoves = true;
    /// Its countdown has just run out, and the reordering hasn't made it the current task yet.
    bool decrementComplete = false;

    bool availableDamage() const { return movesToActive == 0; }
};

/// Runs levels with a goal "boss_fight". That goal's count is the boss's health, and the level's counter of that name
/// the damage dealt. The level's other goals are his tasks: a few are active at a time, each piece collected for one
/// deals its damage, and a finished task is replaced by the next by its queue number. Where the settings say so, only
/// one of the active tasks deals damage at a time, in turns.
///
/// Tasks are judged on the boss's own counter, which has only what was collected while it hurt him.
class BossFightController : public CycleEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    virtual bool isBossLevel() const { return _boss != nullptr; }
    // Both are null on levels without a fight.
    LevelRequirement* boss() const { return _boss; }
    LevelCounter* bossCounter() const { return _bossCounter.get(); }
    /// The stage of the boss's look: 1 at first, 2 after a third of his health is lost, 3 after two thirds.
    int bossStage() const { return _bossStage; }

    /// The active tasks, in the order in which they became active.
    const std::vector<BossFightData>& active() const { return _active; }
    virtual LevelRequirements activeRequirements() const;
    /// Whether an active task is the same as this goal.
    virtual bool isRequirementActive(const LevelRequirement& goal) const;

    /// Turns what was collected since the last call into damage.
    virtual void updateDamage();

    /// On the clone: takes over how the live fight stands.
    void applyFrom(const BossFightController& live);

    /// The countdowns go on at the end of every cycle.
    void cameraWasChanged() override {}

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    void init();
    void addTasks(int count);
    bool isComplete(const LevelRequirement& task) const;
    bool wasFinished(const LevelRequirement& task) const;
    const LevelRequirement* goalCounterKey(std::string_view key) const;
    void dealDamage(std::string_view key, int pieces);
    void changeBossState();
    void finishTask(const Ref<LevelRequirement>& task);
    void updateActive();
    void reorder(bool byChance);
    BossFightData* findCurrentActive();

    events::EventDispatcher* _ed = nullptr;
    LevelCompleteController* _lCController = nullptr;
    RequirementCheckers* _checkers = nullptr;
    LevelCounter* _counter = nullptr;
    BossFightSpawnBlockers* _spawner = nullptr;
    RandomGenerator* _random = nullptr;
    GameTimeline* _timeLine = nullptr;

    LevelRequirement* _boss = nullptr;
    Ref<BossSettings> _bossSettings;
    Ref<LevelCounter> _bossCounter;
    /// The level's counter when damage was last dealt.
    Ref<LevelCounter> _copyCounter;
    std::vector<BossFightData> _active;
    LevelRequirements _complete;
    int _bossStage = 1;
};

}  // namespace game::match3
