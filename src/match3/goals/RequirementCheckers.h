#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "match3/goals/LevelRequirement.h"
#include "match3/goals/RequirementChecker.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class BossAIController;
class ChestController;
class GameField;
class LevelCompleteController;
class RuneController;
class StoneType;

/// Judges the goals of one board. The counter is passed with each query, because the player, a boss and each camera
/// have their own. A query about a stone or a cell doesn't depend on whether the goal is already reached.
class RequirementCheckers : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Throws std::invalid_argument for a level with a goal that can't be judged.
    static void validate(const LevelRequirements& requirements);

    /// forModeTrigger is for the camera, which moves on when enough of a spreading target is destroyed; without it,
    /// none may be left.
    bool isComplete(const LevelRequirement& goal, const LevelCounter& counter, bool forModeTrigger = false) const;
    /// From 0 to 1; scores and some other goals can exceed 1.
    double progress(const LevelRequirement& goal, const LevelCounter& counter) const;
    int count(const LevelRequirement& goal, const LevelCounter& counter) const;
    std::string_view subType(const LevelRequirement& goal) const;
    /// Whether the counter of that name counts towards the goal.
    bool goalCounterKey(const LevelRequirement& goal, std::string_view key) const;

    /// Whether destroying the stone, or what lies under it, serves the goal.
    bool isGoal(const LevelRequirement& goal, const GameStone& stone) const;
    /// Like isGoal(), for trial moves.
    bool isGoalUnitTest(const LevelRequirement& goal, const GameStone& stone) const;
    bool isGoalStone(const LevelRequirement& goal, const GameStone& stone) const;
    /// False for a null cell.
    bool isGoalCell(const LevelRequirement& goal, const GameCell* cell) const;

    /// Whether the player may go on although the boss has reached all his goals.
    bool mayContinue(const LevelRequirement& bossGoal) const;

    /// Call after stones have moved.
    void reset() { _runePaths.clear(); }

    // What the rules of the goals need to know.

    GameField& field() const { return *_field; }
    const RuneController& runeController() const { return *_runeController; }
    /// Both sides clear the same board, and each has its own counter.
    bool isBossAILevel() const;
    bool hasBossWon(const LevelRequirement& bossGoal) const;
    /// The mean progress of the boss's goals.
    double bossProgress(const LevelRequirement& bossGoal) const;
    /// Whether a rune of that type will fall through the position.
    bool isOnRunePath(std::string_view rune, int x, int y) const;

private:
    struct RunePath {
        std::string rune;
        std::vector<bool> cells;  // row by row
    };

    std::vector<bool> findRunePath(const StoneType* rune) const;
    size_t indexOf(int x, int y) const;
    bool isLightGone() const;

    GameField* _field = nullptr;
    LevelCounter* _counter = nullptr;
    BossAIController* _bossAIController = nullptr;
    RuneController* _runeController = nullptr;
    ChestController* _chestController = nullptr;
    LevelCompleteController* _lCController = nullptr;
    mutable std::vector<RunePath> _runePaths;
};

}  // namespace game::match3
