// One stone on a board.
#pragma once

#include <string>

#include "match3/board/Direction.h"
#include "match3/board/StoneEffect.h"
#include "match3/board/StoneInfo.h"
#include "match3/board/StoneState.h"
#include "match3/board/StoneType.h"

namespace game::match3 {

/// What a stone is under its blockers: the properties that stones exchange in a shuffle.
struct GameStoneShuffleData {
    const StoneType* stoneType;
    const StoneEffect* effect;
    bool mark;
    int level;
};

/// Lives in its board's arena (see FieldTable::createStone) and knows its position, but not its cell.
///
/// A stone has two kinds. ownKind() is what it was made as; countsAs() is what matching, goals and views see: a red
/// stone that carries "effect_super" counts as "super".
class GameStone : public StoneState, public StoneMoveState {
public:
    GameStone(const StoneType* stoneType, int posX, int posY, const StoneEffect* effect = nullptr);
    ~GameStone();
    GameStone(const GameStone&) = delete;
    GameStone& operator=(const GameStone&) = delete;

    int posX() const { return _posX; }
    int posY() const { return _posY; }
    /// Also records the direction back to the old position as the last move.
    void setPosition(int x, int y);

    const StoneType* ownKind() const { return _info.getStoneType(); }
    const StoneType* countsAs() const { return _info.relativeStoneType(); }
    /// Keeps the stone's level.
    void setStoneType(const StoneType* stoneType) { _info.serve(stoneType, _info.realEffect()); }

    /// Never null: NONE for no effect.
    const StoneEffect* effect() const { return _info.getEffect(); }
    /// Also gives the stone the level that goes with the effect.
    void updateStoneEffect(const StoneEffect* effect);
    void setEffect(const StoneEffect* effect) { updateStoneEffect(effect); }

    /// Becomes such a stone itself, under the same blockers as before.
    void take(const GameStoneShuffleData& data);

    StoneInfo& getInfo() { return _info; }
    const StoneInfo& getInfo() const { return _info; }

    /// The stored hit points; getLevel() differs in returning 0 for empty stones.
    int level() const { return _level; }
    int getLevel() const { return _info.getLevel(); }
    void setLevel(int level) { _level = level; }
    int getTotalLevel() const { return getLevel() + getBlockersLevel(); }

    bool canMatch() const { return _info.canMatch() && !isAmber() && !isSand() && inkElementLevel < 2; }
    bool isDestroyed() const { return _level < 1 && _info.isDestroyed(); }
    bool isIndestructible() const { return lockExplode || _info.isIndestructible(); }
    bool isMovable() const { return _info.isMovableKind() && allowedMove && notBlocked(); }
    bool canFall() const { return !lockFall && isMovable(); }
    bool isBarrier() const { return _info.isBarrier(); }
    bool isDelayedExplosion() const { return _info.isDelayedExplosion(); }
    void resetDelayed() { _info.resetDelayed(); }
    bool availableMarkExplode() const { return _info.availableMarkExplode(); }
    bool availableShuffle(const GameStoneShuffleData& data, const StoneTypeSet& types) const {
        return _info.availableShuffle(data.stoneType, types);
    }
    /// Whether an explosion's view waits for this stone's own animation.
    bool waitForExplosion() const;

    /// Applies one hit: removes the outermost layer.
    void applyExplode();

    /// Records the effect to count for a goal, at the hit that finishes a bonus or sets off a bomb. The record stays
    /// until it is cleared.
    void saveCounterEffect();
    void clearCounterEffect() { counterEffect = nullptr; }

    /// The position of the generator that made the stone; -1 for none.
    int generatorPosX() const { return _generatorPosX; }
    int generatorPosY() const { return _generatorPosY; }
    void setGeneratorPositon(int x, int y);

    /// The direction in which a rune left the board.
    const Direction* getEscaped() const { return _escapedRune; }
    void setEscaped(const Direction* direction) { _escapedRune = direction; }

    /// For messages: "red|effect_none(3,4)" and what is special about the stone.
    std::string debugInfoString() const;

    /// The direction back to the cell it came from; null after a diagonal move.
    const Direction* lastMove = nullptr;
    /// Belongs to a cloned board.
    bool isClone = false;

private:
    int _posX;
    int _posY;
    StoneInfo _info;
};

}  // namespace game::match3
