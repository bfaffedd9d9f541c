// The kinds of moves that hints and bosses tell apart.
#pragma once

#include <span>

namespace game::match3 {

class Combination;
class GameStone;
class GoalPriorityUtils;
class LevelCounter;

/// The numbers are those by which a level's "testData" gives a boss his weights ("type4").
enum class BehaviorType {
    Mark = 1,
    BonusCreate = 2,
    Radius3 = 3,  ///< a goal stone within 2 cells: the radius counts the exploded stone's own cell
    Random = 4,
    Bottom = 5,
    BonusesMerge = 6,
    Chest = 7,
    Keys = 8,
    Horn = 9,
    Posters = 10,  ///< levels may give it a weight, but no move is of this kind
    Barriers = 11,
    Radius2 = 12,  ///< the same within 1 cell
    ColorCells = 13,
    Inkwell = 14,
    SuperCombo = 15,
    AntiColorCells = 16,
    SpecialDrop = 17,
};

/// The weight of a kind of move when the kind is chosen by chance.
struct BehaviorData {
    BehaviorType type;
    /// The configured weight times 1000.
    int percent;
};

/// What a move led to, beside its matches.
struct MoveOutcome {
    const GoalPriorityUtils& goals;
    std::span<GameStone* const> explodedStones;
    /// The counters after the move.
    const LevelCounter& levelCounter;
};

struct MoveBehavior {
    BehaviorType type;
    /// Its rank when a move is chosen in queue order: the lowest that has a move wins.
    int queueSelect;
    /// Whether a match of the move is of this kind. One that accepts may raise or set the match's priority.
    bool (*check)(Combination& combination, const MoveOutcome& outcome);

    /// In the order in which they are asked.
    static std::span<const MoveBehavior> all();
    /// The place in all() of the first that accepts the match. The last accepts every one.
    static size_t getBehaviorIndex(Combination& combination, const MoveOutcome& outcome);
};

}  // namespace game::match3
