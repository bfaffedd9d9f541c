// What the mechanics and the timeline note on a stone.
//
// A clone copies StoneState as a whole and begins with a new StoneMoveState, so a new field needs nothing but the right
// record. Only a pointer to something on the board that lasts longer than a move needs a word in StoneInfo::cloneTo().
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "match3/timeline/PathItem.h"
#include "platform/base/Boxed.h"

namespace game::match3 {

class CellColor;
class Direction;
class Explosion;
class GameCell;
class GameStone;
class StoneEffect;
struct ChestData;
struct FlowerColorsData;
struct MotionStoneInfo;
struct PlatformTriggerData;
struct RuneStoneInfo;
struct WolfData;
struct WolfStoneInfo;

/// The layers that cover a stone.
struct StoneBlockers {
    int netLevel = 0;
    int amberLevel = 0;
    int sandLevel = 0;
    int inkElementLevel = 0;

    int getBlockersLevel() const { return netLevel + amberLevel + sandLevel + inkElementLevel; }

    bool isNet() const { return netLevel > 0; }
    bool isAmber() const { return amberLevel > 0; }
    bool isSand() const { return sandLevel > 0; }
    bool isInkElement() const { return inkElementLevel > 0; }
    bool notBlocked() const { return netLevel == 0 && amberLevel == 0 && sandLevel == 0 && inkElementLevel == 0; }
};

/// What stays from move to move.
struct StoneState : StoneBlockers {
    /// The stone carries a goal mark.
    bool mark = false;
    bool allowedMove = true;
    bool allowedSwap = true;
    /// Its type was fixed by a list, and is not replaced later to avoid a match.
    bool isDetermined = false;
    /// This is the empty stone that a removed stone left behind.
    bool afterRemove = false;
    /// A swipe stone that may be destroyed now.
    bool destructibleSwipe = false;
    bool mirrored = false;
    int hornCounter = 0;
    int inkwellCounter = 0;

    // Data of the mechanics, each null unless the stone belongs to that mechanic.
    Boxed<ChestData> chestData;
    Boxed<WolfData> wolfData;
    Boxed<PlatformTriggerData> platformTrigger;
    Boxed<FlowerColorsData> flowerColors;
    /// Colours already taken off a flower, each with the stone that took it until the petal has gone.
    std::optional<std::map<int, GameStone*>> removedColorIndexes;

    // What a mechanic notes on its own stones. Ask StoneInfo for it, which knows whether the stone still is one.
    Boxed<RuneStoneInfo> runeInfo;
    Boxed<MotionStoneInfo> motionInfo;
    Boxed<WolfStoneInfo> wolfInfo;

protected:
    int _level = 1;
    int _generatorPosX = -1;
    int _generatorPosY = -1;
    const Direction* _escapedRune = nullptr;
};

/// What a falling stone knows of its fall.
struct StoneFall {
    bool isMoving = false;
    std::vector<PathItem> movePath;
    /// The path finder has visited the stone in this pass.
    bool processed = false;
    bool finishFall = false;

    /// Whether the stone was spawned in this cycle, from which cell, and its number in the run of spawns there.
    bool spawn = false;
    GameCell* spawnedCell = nullptr;
    int spawnIteration = 0;
};

/// What matters within a move only.
struct StoneMoveState : StoneFall {
    bool lockFall = false;
    /// Takes no part in matches: it is falling, exploding or being made.
    bool lockCombination = false;
    bool lockExplode = false;
    /// Changed in the last step, so matches are looked for around it.
    bool lastStepMove = false;

    /// Not a target for bonuses, as the first of two that are swapped together.
    bool skipInBonusSelector = false;
    /// The order in which selections choose it, smaller first.
    int antiPriority = 0;
    int usedKeys = 0;

    /// A stand-in for another stone in a bonus's explosion: it is never counted and has no delayed explosion.
    bool duplicate = false;
    GameStone* duplicateStone = nullptr;
    bool destroyFromSquare = false;
    bool destroyBlockers = false;
    bool silentExplode = false;
    const StoneEffect* counterEffect = nullptr;
    /// For a stone with a delayed explosion: what set it off, and when.
    Explosion* parentExplosion = nullptr;
    float explodeTime = 0;

    bool mirrorComplete = false;
    bool mirrorCopy = false;
    bool mirrorSpawn = false;

    /// The colour that a stone from a chest brings to its cell.
    const CellColor* spawnCellColor = nullptr;
    /// The moves that a climber costs.
    int penalti = 0;
};

}  // namespace game::match3
