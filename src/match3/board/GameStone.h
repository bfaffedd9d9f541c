// One stone on a board.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "match3/board/Direction.h"
#include "match3/board/StoneEffect.h"
#include "match3/board/StoneInfo.h"
#include "match3/board/StoneType.h"
#include "match3/timeline/PathItem.h"
#include "platform/base/Object.h"

namespace game::match3 {

class CellColor;
class Explosion;
class GameCell;
struct ChestData;
struct FlowerColorsData;
struct PlatformTriggerData;
struct WolfData;

/// The properties that stones exchange in a shuffle.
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
class GameStone {
public:
    GameStone(const StoneType* stoneType, int posX, int posY, const StoneEffect* effect = nullptr);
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

    StoneInfo& getInfo() { return _info; }
    const StoneInfo& getInfo() const { return _info; }

    /// The stored hit points; getLevel() differs in returning 0 for empty stones.
    int level() const { return _level; }
    int getLevel() const { return _info.getLevel(); }
    void setLevel(int level) { _level = level; }
    int getBlockersLevel() const { return netLevel + amberLevel + sandLevel + inkElementLevel; }
    int getTotalLevel() const { return getLevel() + getBlockersLevel(); }

    bool isNet() const { return netLevel > 0; }
    bool isAmber() const { return amberLevel > 0; }
    bool isSand() const { return sandLevel > 0; }
    bool isInkElement() const { return inkElementLevel > 0; }
    bool notBlocked() const { return netLevel == 0 && amberLevel == 0 && sandLevel == 0 && inkElementLevel == 0; }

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

    bool lockFall = false;
    /// Takes no part in matches: it is falling, exploding or being made.
    bool lockCombination = false;
    bool isMoving = false;
    bool lockExplode = false;
    /// Not a target for bonuses, as the first of two that are swapped together.
    bool skipInBonusSelector = false;
    /// Changed in the last step, so matches are looked for around it.
    bool lastStepMove = false;
    bool allowedMove = true;
    bool allowedSwap = true;
    /// Its type was fixed by a list, and is not replaced later to avoid a match.
    bool isDetermined = false;
    /// A stand-in for another stone in a bonus's explosion: it is never counted and has no delayed explosion.
    bool duplicate = false;
    GameStone* duplicateStone = nullptr;
    /// The direction back to the cell it came from; null after a diagonal move.
    const Direction* lastMove = nullptr;
    std::vector<PathItem> movePath;
    /// The stone carries a goal mark.
    bool mark = false;
    bool destroyFromSquare = false;
    /// The order in which selections choose it, smaller first.
    int antiPriority = 0;
    const StoneEffect* counterEffect = nullptr;

    int netLevel = 0;
    int amberLevel = 0;
    int sandLevel = 0;
    int inkElementLevel = 0;

    // Data of the mechanics, each null unless the stone belongs to that mechanic.
    ChestData* chestData = nullptr;
    WolfData* wolfData = nullptr;
    PlatformTriggerData* platformTrigger = nullptr;
    FlowerColorsData* flowerColors = nullptr;
    /// Colours already taken off a flower.
    std::optional<std::map<int, GameStone*>> removedColorIndexes;
    const CellColor* spawnCellColor = nullptr;

    /// A swipe stone that may be destroyed now.
    bool destructibleSwipe = false;
    int usedKeys = 0;
    int hornCounter = 0;
    int inkwellCounter = 0;
    bool silentExplode = false;
    /// This is the empty stone that a removed stone left behind.
    bool afterRemove = false;
    int penalti = 0;
    bool mirrorComplete = false;
    bool mirrorCopy = false;
    bool mirrorSpawn = false;
    bool mirrored = false;
    bool destroyBlockers = false;
    /// Belongs to a cloned board.
    bool isClone = false;

    /// For a stone with a delayed explosion: what set it off, and when.
    Explosion* parentExplosion = nullptr;
    float explodeTime = 0;

    /// Whether the stone was spawned in this cycle, from which cell, and its number in the run of spawns there.
    bool spawn = false;
    GameCell* spawnedCell = nullptr;
    int spawnIteration = 0;

    /// The path finder has visited the stone in this pass.
    bool processed = false;
    bool finishFall = false;

private:
    int _posX;
    int _posY;
    int _level = 1;
    int _generatorPosX = -1;
    int _generatorPosY = -1;
    const Direction* _escapedRune = nullptr;
    StoneInfo _info;
};

}  // namespace game::match3
