// Judges a level by its goals, and answers for all others what is a goal.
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

class CategoryLevels;
class GameField;
class GameStone;
class GameTimeline;
class LevelCounter;
class RequirementCheckers;
struct FieldBuilderDO;

/// Goals by the kind of stone, effect or blocker that they are about.
using StoneCheckers = std::map<std::string, LevelRequirement*, std::less<>>;

/// Looks at the board in each frame with explosions. When these have decided the level, the player's input ends at
/// once, and what follows is settled when the cycle is over: the end-of-level bonus, or the end.
///
/// A goal that was met once on a counter stays met on it, whatever grows again on the board. That a level is won tells
/// "progressWon" on the repository, with the level's counter.
class LevelCompleteController : public Object, public ICycleEndController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    // How the level stands.

    virtual LevelStatus getStatus();
    /// It isn't judged before the end of the next cycle.
    void lockForOnceCycle() { _lockedForCycle = true; }
    bool hasMovesLeft() const;
    /// How far it has come, from 0 to 1, by the boss's health where there is one.
    double getProgress() const;

    /// In each frame.
    void execute();
    bool doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) override;
    CycleEndMechanicResult executeCycleEndMechanic() override;

    // How single goals stand.

    /// forModeTrigger is for the camera: see RequirementCheckers.
    virtual bool checkRequirementComplete(const LevelRequirement& goal, const LevelCounter& counter,
                                          bool forModeTrigger);
    /// On the counter that counts for goals now, and as the board is now.
    virtual bool isRequirementComplete(const LevelRequirement& goal) const;
    /// Without a counter, on the level's own.
    double getRequirementProgress(const LevelRequirement& goal, const LevelCounter* counter = nullptr) const;
    /// What was reached; for a goal that was met, what it took.
    int getCount(const LevelRequirement& goal, const LevelCounter& counter) const;
    /// Has it judged anew on the counter.
    void resetChecker(const LevelCounter& counter, const LevelRequirement& goal);
    /// Stones have moved.
    virtual void resetCheckers();
    /// Not met before what completes it has arrived where the player sees it.
    void freezeRequirement(const LevelRequirement& goal) { _checkerFreeze.insert(&goal); }
    void unfreezeRequirement(const LevelRequirement& goal) { _checkerFreeze.erase(&goal); }
    bool isRequirementFrozen(const LevelRequirement& goal) const { return _checkerFreeze.contains(&goal); }
    /// A boss who is fought has a counter of his own.
    void setGoalCounter(LevelCounter* counter) { _goalCounter = counter; }

    // Whether something serves a goal that isn't met yet.

    bool isGoal(const LevelRequirement& goal, const GameStone& stone) const;
    /// While moves are tried out.
    bool isGoalUnitTest(const LevelRequirement& goal, const GameStone& stone) const;
    /// Asks for the stone, for the cell under it, or for both.
    bool isGoalTyped(const LevelRequirement& goal, const GameStone& stone, bool goalStone, bool goalCell) const;
    /// As far as the camera's own counter has come.
    bool isStoneGoalForCamera(const LevelRequirement& goal, const GameStone& stone, const LevelCounter& diffCounter,
                              bool doCheckForComplete) const;
    /// Whether the camera shows anything that does.
    virtual bool anyTargetVisible() const;

    // Finding goals. An empty subtype stands for any.

    const LevelRequirements& requirements() const;
    static LevelRequirement* findRequirementByType(const LevelRequirements& list, std::string_view type,
                                                   std::string_view subType = {});
    /// The subtype may also be a stone's kind.
    virtual bool hasRequirment(std::string_view type, std::string_view subType) const;
    /// The goal of the player or of the boss that goes by that type, subtype, kind of stone or effect; null for none.
    virtual LevelRequirement* getRequirmentByType(std::string_view type, bool isPlayer) const;
    /// Those that are shown now.
    LevelRequirements getCurrentRequirements() const;
    /// The kinds of stones that they ask for.
    StoneTypeSet getReqStoneTypes() const;

    static StoneCheckers getStoneCheckers(const LevelRequirements& list);
    /// The player's.
    virtual const StoneCheckers& stoneCheckers() const { return _stoneCheckers; }
    /// Whether a kind is still asked for.
    virtual bool stoneActive(std::string_view kind, const StoneCheckers& goals) const;

    /// What is still missing, as a map by the goals' keys.
    Value getMissedJson() const;

private:
    /// On which counter a goal was met, and with how much.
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

    StoneCheckers _stoneCheckers;
    std::vector<Completion> _checkerComplete;
    std::unordered_set<const LevelRequirement*> _checkerFreeze;
    LevelCounter* _goalCounter = nullptr;
    bool _lockedForCycle = false;
    /// The outcome was seen and waits for the end of the cycle.
    bool _executeCycleEnd = false;
    /// Won: nothing is judged any more.
    bool _executed = false;
};

}  // namespace game::match3
