// Judges a level by its goals, and tells other classes what counts as a goal.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

#include "match3/board/StoneType.h"
#include "match3/goals/LevelRequirement.h"
#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class BossAIController;
class BossFightController;
class CategoryLevels;
class ChestController;
class GameField;
class GameStone;
class GameTimeline;
class GeneratorContainer;
class LevelCounter;
class RequirementCheckers;
struct FieldBuilderDO;

/// Goals by the kind of stone, effect or blocker that they are about.
using StoneCheckers = std::map<std::string, LevelRequirement*, std::less<>>;

/// Checks the board in each frame with explosions. When these have decided the level, the player's input ends at once,
/// and what follows is settled when the cycle is over: the end-of-level bonus, or the end.
///
/// A goal that was met once on a counter stays met on it, whatever grows again on the board. A win dispatches
/// "progressWon" on the repository, with the level's counter.
class LevelCompleteController : public Object, public ICycleEndController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    // The status of the level.

    virtual LevelStatus getStatus();
    /// Suspends judging until the end of the next cycle. Goals that are met meanwhile may be unmet again by then.
    void lockForOnceCycle() { _lockedForCycle = true; }
    bool hasMovesLeft() const;
    /// The level's progress from 0 to 1; measured by the boss's health if there is a boss.
    double getProgress() const;

    /// Called in each frame.
    void execute();
    bool doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) override;
    CycleEndMechanicResult executeCycleEndMechanic() override;

    // The status of single goals.

    /// forModeTrigger is for the camera: see RequirementCheckers.
    virtual bool checkRequirementComplete(const LevelRequirement& goal, const LevelCounter& counter,
                                          bool forModeTrigger);
    /// Judged by the current goal counter and the current board.
    virtual bool isRequirementComplete(const LevelRequirement& goal) const;
    /// A null counter means the level's own.
    double getRequirementProgress(const LevelRequirement& goal, const LevelCounter* counter = nullptr) const;
    /// The count reached so far; for a goal that was met, the count at that moment.
    int getCount(const LevelRequirement& goal, const LevelCounter& counter) const;
    /// How many pieces are still missing. A target that spreads may grow, so that more are missing than at first.
    int getMissed(const LevelRequirement& goal) const;
    /// Makes the goal be judged again on this counter.
    void resetChecker(const LevelCounter& counter, const LevelRequirement& goal);
    /// Call after stones have moved.
    virtual void resetCheckers();
    /// Keeps the goal unmet, whatever its counter says.
    void freezeRequirement(const LevelRequirement& goal) { _checkerFreeze.insert(&goal); }
    void unfreezeRequirement(const LevelRequirement& goal) { _checkerFreeze.erase(&goal); }
    bool isRequirementFrozen(const LevelRequirement& goal) const { return _checkerFreeze.contains(&goal); }
    /// A boss who is fought has a counter of his own.
    void setGoalCounter(LevelCounter* counter) { _goalCounter = counter; }

    // Whether something serves a goal that isn't met yet.

    bool isGoal(const LevelRequirement& goal, const GameStone& stone) const;
    /// For trial moves.
    bool isGoalUnitTest(const LevelRequirement& goal, const GameStone& stone) const;
    /// Tests the stone, the cell under it, or both.
    bool isGoalTyped(const LevelRequirement& goal, const GameStone& stone, bool goalStone, bool goalCell) const;
    /// Judged by the progress on the camera's own counter.
    bool isStoneGoalForCamera(const LevelRequirement& goal, const GameStone& stone, const LevelCounter& diffCounter,
                              bool doCheckForComplete) const;
    /// Whether the camera shows anything that serves an open goal.
    virtual bool anyTargetVisible() const;

    // Finding goals. An empty subtype stands for any.

    const LevelRequirements& requirements() const;
    static LevelRequirement* findRequirementByType(const LevelRequirements& list, std::string_view type,
                                                   std::string_view subType = {});
    /// The subtype may also be a stone's kind.
    virtual bool hasRequirment(std::string_view type, std::string_view subType) const;
    /// The goal of the player or of the boss that goes by that type, subtype, kind of stone or effect; null for none.
    virtual LevelRequirement* getRequirmentByType(std::string_view type, bool isPlayer) const;
    /// The goals that are currently shown.
    LevelRequirements getCurrentRequirements() const;
    /// The stone types that the goals ask for.
    StoneTypeSet getReqStoneTypes() const;

    static StoneCheckers getStoneCheckers(const LevelRequirements& list);
    /// The player's goals, by what they ask for.
    virtual const StoneCheckers& stoneCheckers() const { return _stoneCheckers; }
    /// Whether a kind is still asked for.
    virtual bool stoneActive(std::string_view kind, const StoneCheckers& goals) const;

    /// What is still missing, as a map by the goals' keys.
    Value getMissedJson() const;

private:
    /// The counter on which a goal was met, and the count at that moment.
    struct Completion {
        const LevelRequirement* goal;
        int counterId;
        int count;
    };

    void initialize();
    const Completion* findCompletion(const LevelRequirement& goal, const LevelCounter& counter) const;
    bool isRequirementPrimary(const LevelRequirement& goal) const;
    bool isLostByCellColors(const LevelRequirement& goal) const;
    bool checkIfLevelRequementAllItemsOnFieldCompelted(const LevelRequirement& goal) const;
    void win();

    FieldBuilderDO* _builderDO = nullptr;
    GameField* _field = nullptr;
    LevelCounter* _levelCounter = nullptr;
    RequirementCheckers* _requirementCheckers = nullptr;
    GameTimeline* _timeline = nullptr;
    CategoryLevels* _statistics = nullptr;
    events::EventDispatcher* _repository = nullptr;
    BossAIController* _bossAIController = nullptr;
    ChestController* _chestController = nullptr;
    GeneratorContainer* _generator = nullptr;
    BossFightController* _bossFightController = nullptr;

    StoneCheckers _stoneCheckers;
    std::vector<Completion> _checkerComplete;
    std::unordered_set<const LevelRequirement*> _checkerFreeze;
    LevelCounter* _goalCounter = nullptr;
    bool _lockedForCycle = false;
    /// The outcome is decided and waits for the end of the cycle.
    bool _executeCycleEnd = false;
    /// The level is won: nothing is judged any more.
    bool _executed = false;
};

}  // namespace game::match3
