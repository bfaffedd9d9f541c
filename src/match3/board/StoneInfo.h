// How a stone behaves: can it match, move, be destroyed, which kind does it count as.
#pragma once

#include <vector>

#include "match3/board/Position.h"
#include "match3/board/StoneEffect.h"
#include "match3/board/StoneType.h"

namespace game::match3 {

class Direction;
class GameCell;
class GameField;
class GameStone;
struct MotionSwap;
struct WolfTarget;

/// The rune mechanic's state of a rune.
struct RuneStoneInfo {
    /// The path to the nearest exit; null until one is chosen.
    const std::vector<Position>* runePath = nullptr;
    int pathIndex = 0;
};

/// The motion mechanic's state of a stone that travels along a road.
struct MotionStoneInfo {
    int id = 0;
    bool created = false;
    bool isMoving = false;
    bool inPortal = false;
    int lockCount = 0;
    int swapIndex = 0;
    std::vector<MotionSwap*> swaps;
    bool neighbour = false;
    bool finished = false;
    std::vector<GameCell*> roadCells;
    int currentIndex = 0;
    const Direction* direction = nullptr;

    /// For a copy: leaves the planned steps behind, and finds its road on another board.
    void moveTo(const GameField& field);
};

/// The wolf mechanic's state of a wolf.
struct WolfStoneInfo {
    bool destroyed = false;
    bool stunned = false;
    bool stunnCanRemoved = false;
    bool skipCycle = false;
    WolfTarget* target = nullptr;
    const Direction* direction = nullptr;
    const Direction* oldDirection = nullptr;
};

struct StoneBehaviour;

/// The behaviour is chosen by a stone's effect first and by its kind second: a red stone that carries "effect_super"
/// behaves like the super stone. Asks its stone for levels and blockers; the stone adds some conditions of its own, so
/// prefer the queries of GameStone unless a rule is about the behaviour alone.
class StoneInfo {
public:
    explicit StoneInfo(GameStone& stone) : _stone(stone) {}
    StoneInfo(const StoneInfo&) = delete;
    StoneInfo& operator=(const StoneInfo&) = delete;

    /// Resets the behaviour for another type or effect. With the same two as before nothing changes: an exploded bomb
    /// stays exploded, and a mechanic keeps its state.
    void serve(const StoneType* kind, const StoneEffect* effect);

    GameStone& getStone() const { return _stone; }
    const StoneType* getStoneType() const { return _stoneType; }
    /// The kind that the stone counts as.
    const StoneType* relativeStoneType() const { return _relativeType; }
    /// Never null: NONE for no effect.
    const StoneEffect* getEffect() const { return _effect ? _effect : StoneEffect::NONE; }
    /// The effect as it was set; may be null.
    const StoneEffect* realEffect() const { return _effect; }
    /// The effect under which goals count the stone.
    const StoneEffect* counterEffect() const;

    int getLevel() const;
    /// Gives the stone the level that its effect asks for.
    void updateLevel();

    bool availableExplode() const;
    bool isIndestructible() const;
    bool isDestroyed() const;
    /// Whether stones of this kind can be moved at all; GameStone::isMovable() tells it of this one.
    bool isMovableKind() const { return _movable; }
    bool isBarrier() const;
    bool canMatch() const { return relativeStoneType()->canMatch && !isDelayedExplosion(); }
    /// Whether the stone was hit once and explodes later.
    bool isDelayedExplosion() const { return _delayed && waitsToGoOff(); }
    void resetDelayed() { _delayed = false; }
    bool availableMarkExplode() const;
    /// Whether a shuffle may give the stone this kind.
    bool availableShuffle(const StoneType* offered, const StoneTypeSet& types) const;

    // A mechanic's own state; null for stones that are not its own. Pointers stay valid as long as the stone, even if
    // its type has changed since.
    RuneStoneInfo* rune() const;
    MotionStoneInfo* motion() const;
    WolfStoneInfo* wolf() const;

    /// Gives the stone at the same place of a cloned board the same behaviour, and the same StoneState.
    void cloneTo(StoneInfo& target, GameField& field) const;

private:
    bool waitsToGoOff() const;

    GameStone& _stone;
    const StoneBehaviour* _behaviour = nullptr;
    const StoneType* _stoneType = nullptr;
    const StoneType* _relativeType = nullptr;
    const StoneEffect* _effect = nullptr;
    bool _movable = false;
    bool _delayed = false;
};

}  // namespace game::match3
