// Wolves: what they hunt, how they walk, and what stuns them.
#pragma once

#include <optional>
#include <unordered_set>
#include <vector>

#include "match3/generation/Selectors.h"
#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "match3/mechanics/wolf/Pathfinder.h"

namespace game::match3 {

class Explosion;
class GameField;
class GameTimeline;
class LevelCompleteController;

/// The stone that a wolf goes for in this cycle.
struct WolfTarget {
    GameStone* stone;
    /// The cells from the first step to the stone.
    Pathfinder::Path path;
    /// The priority of the wolf's requirement that the stone serves; the smallest goes first.
    int priority;
};

/// After every move each free wolf walks one cell towards a stone that its own requirements name, and eats it when it
/// is next to it. A hit stuns a wolf: it takes no further hits but from boosters, and stands still at the end of that
/// move and of the next. The state of a wolf is its WolfStoneInfo.
class WolfController : public CycleStartEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Gives the wolves of the level their first facing.
    void setupSource();

    /// Whether an explosion may hit its stone.
    bool availableExplode(const Explosion* explosion) const;
    /// Called for every stone that is about to be hit.
    void update(const Explosion* explosion);
    /// Stuns the stone if it is an uncovered wolf, and returns whether it is one. A wolf that is hit shows its stun by
    /// itself; for other causes, `animate` has it shown.
    bool wolfStan(GameStone* stone, bool animate);

    void executeCycleStartMechanic() override;
    bool doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) override;

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    using Stones = std::vector<GameStone*>;
    /// Stones that wolves have claimed in this cycle: their targets, and the stones in their next cells.
    using Claims = std::unordered_set<const GameStone*>;

    Stones selectWolfs(SelectType selectType = SelectType::ACTIVE_FIELD) const;
    void updateAllTargets(const Stones& wolves) const;
    /// All stones that the wolf hunts and can reach.
    std::vector<WolfTarget> findTargets(const GameStone& wolf, const Claims& locked) const;
    /// The priority of the wolf's first requirement that the stone serves; nothing when it is no prey.
    std::optional<int> priorityOf(const GameStone& wolf, const GameStone& stone) const;
    /// Queues the wolf's step or its recovery. Returns whether it takes a step.
    bool updateWolf(GameStone* wolf) const;

    GameField* _field = nullptr;
    GameTimeline* _gameTimeline = nullptr;
    LevelCompleteController* _lCController = nullptr;
};

}  // namespace game::match3
