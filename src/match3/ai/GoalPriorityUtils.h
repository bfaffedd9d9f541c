#pragma once

#include <memory>
#include <span>
#include <string_view>
#include <vector>

namespace game::match3 {

class BonusCollector;
class Combination;
class Direction;
class GameCell;
class GameField;
class GameStone;
class LevelCompleteController;
class LevelRequirement;
class StoneEffect;

/// Knows which stones of a board serve the goals that are still open, and what stones and matches are worth in the
/// score of a move.
class GoalPriorityUtils {
public:
    using Goals = std::vector<std::shared_ptr<LevelRequirement>>;

    /// The live board's goals are judged. The stones are looked at on the other, which is the clone or the live board
    /// again.
    GoalPriorityUtils(GameField& live, GameField& examined, const LevelCompleteController& judge,
                      const BonusCollector& bonusCollector, Goals requirements);

    GameField& live() const { return _live; }
    GameField& examined() const { return _examined; }

    /// Records which stone is the goal in each cell. What a trial puts there for a moment is then no goal.
    void updateGoal();

    bool checkGoal(const GameStone& stone) const;
    /// The same, but in a cell with a recorded goal only that stone counts. False for null.
    bool checkStone(const GameStone* stone) const;
    /// 2 for a stone on the way of a goal that drops in, 1 beside that way, otherwise 0.
    int specialDrop(const GameStone& stone) const;
    /// Whether the combination is a pair of bonuses that an open goal asks for.
    bool bonusBonus(const Combination& combination) const;
    /// The bonus that the combination creates on the live board.
    const StoneEffect* bonusOf(const Combination& combination) const;
    /// A value of the live board's counter.
    int getValue(std::string_view key) const;

    // Parts of a move's score.

    int getStonesPriority(std::span<GameStone* const> stones) const;
    /// The score for swapping a pair of bonuses, or for the bonus that the match creates.
    int getPriority(const Combination& combination) const;
    /// The score for setting off a bonus.
    static int bonusPriority(const Combination& combination);

private:
    struct CellKnowledge {
        const GameStone* goal = nullptr;
        int dropMark = 0;
    };

    void markSpecialDrops();
    bool checkGoalSpecialDrop(const GameStone& stone) const;
    void selectCellsByGravity(const GameCell* cell);
    void selectNeighbor(const GameCell& cell, const Direction* direction);
    int stonePriority(const GameStone& stone) const;
    size_t indexOf(const GameCell& cell) const;
    CellKnowledge knowledgeUnder(const GameStone& stone) const;

    GameField& _live;
    GameField& _examined;
    const LevelCompleteController& _judge;
    const BonusCollector& _bonusCollector;
    Goals _requirements;
    std::vector<CellKnowledge> _cells;
};

}  // namespace game::match3
