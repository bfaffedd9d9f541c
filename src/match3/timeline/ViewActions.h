// View actions: the pictures and sounds of a board. These are given to GameTimeline::show() and reach their views
// through BoardViews. The times are those for which the rules wait: the animations must last as long.
#pragma once

#include <string>
#include <vector>

#include "match3/board/M3GameConstants.h"
#include "match3/timeline/PathItem.h"
#include "platform/geom/Point.h"

namespace game::match3 {

class Combination;
class ConcreteEffect;
class Direction;
class Explosion;
class GameCell;
class GameStone;
class Poster;

// Swaps. The board has changed already, or was changed back.

/// A swap that a wall blocks.
struct BlockedSwapViewAction {
    GameStone* stone;
    const Direction* direction;
};

struct PlayerSwapViewAction {
    static constexpr float DURATION = M3GameConstants::SWAP_DURATION;

    GameStone* one;
    GameStone* two;
};

/// A failed swap: the stones move there and back.
struct DummySwapViewAction {
    static constexpr float DURATION = 2 * M3GameConstants::SWAP_DURATION;

    GameStone* one;
    GameStone* two;
};

/// One stone moves towards an empty place and back.
struct OneDummySwapViewAction {
    static constexpr float DURATION = 2 * M3GameConstants::SWAP_DURATION;

    GameStone* one;
    GameStone* two;
};

/// Two bonuses become one.
struct MergeSwapViewAction {
    static constexpr float DURATION = 2 * M3GameConstants::DURATION_STONE_MOVE;

    GameStone* one;
    GameStone* two;
};

/// Each stone moves straight from the other's cell. The rules hold the cycle until a frame after that.
struct RegularSwapViewAction {
    GameStone* one;
    GameStone* two;
    float duration;
};

/// The same for one stone, between two points of the board.
struct MoveStoneSwapActionView {
    GameStone* stone;
    Point fromPoint;
    Point toPoint;
    float duration;
};

/// Removes the swap booster's marks from the stones.
struct RemoveBoosterMarksAction {
    /// The name of the mark's clip in a stone's wrapper.
    static constexpr const char* BOOSTER_MARK_NAME = "boosterMark";

    std::vector<GameStone*> stones;
};

// Falling.

/// One step of a fall, with its duration; the next step may follow at once.
struct FallStoneViewAction {
    GameStone* stone;
    std::vector<PathItem> movePath;
    float duration;
};

// Explosions.

struct ShowStoneStartEffectAction {
    const Explosion* explosion;
};
struct ShowStoneExploisionViewAction {
    const Explosion* explosion;
};
struct ExplodeCellsViewAction {
    const Explosion* explosion;
};
/// Something happens on a cell without an explosion; EffectsConfiguration says for how long.
struct PlayConcrateEffectAction {
    const ConcreteEffect* effect;
    int posX;
    int posY;
    int level = 1;
};
/// Plays a clip on a cell, rotated by an angle in radians.
struct ShowEffectAnimationAction {
    int posX;
    int posY;
    std::string assetId;
    float rad = 0;
};
/// Removes a stone's view at once, whatever is left of the stone.
struct ExplodeStoneViewAction {
    const GameStone* stone;
};
struct ShowExplosionScoreAction {
    const Explosion* explosion;
};
/// What the explosion collected flies to the goals.
struct ShowFlyToPanelAction {
    const Explosion* explosion;
};
/// The stones of a match gather in the bonus that they earned.
struct CombineStoneAction {
    const Explosion* explosion;
};

// Stones and cells that changed.

struct UpdateStonesAction {
    std::vector<GameStone*> stones;
};
struct UpdateCellsAction {
    std::vector<GameCell*> cells;
};

struct PlayAnimationAction {
    static constexpr bool LOCKS_OLD_CYCLE = false;

    GameStone* stone;
    std::string animId;
};
struct PlayOnceAnimationAction {
    std::vector<GameStone*> stones;
};
struct SetVisibleStoneAction {
    static constexpr bool LOCKS_OLD_CYCLE = false;

    GameStone* stone;
    bool visible;
};
struct CreateStoneWrapper {
    GameStone* stone;
};
struct RedrawCellsBackLayer {};

// A shuffle: the stones fly together, then to their new places.

struct ShuffleStartAction {
    std::vector<GameStone*> stones;
};
struct ShuffleReverseAction {
    std::vector<GameStone*> stones;
};
struct ShuffleEndAction {};

// Camera moves on a large board.

struct CameraMoveStartAction {
    float moveTime;
};
struct CameraMoveEndAction {};

// Around the board.

/// Updates a goal's counter without anything flying to it.
struct UpdateCounterAction {
    /// The goal's type, or else its subtype.
    std::string type;
    int count = 0;
};
struct PosterFlyAction {
    const Poster* poster;
};
/// Shows the points earned for a goal of a live event.
struct ShowEventGoalScoreAction {
    std::string key;
    int count;
    std::vector<const Explosion*> explosions;
};
struct ActivateBoostersAction {};
struct DeactivateBoostersAction {};
struct FieldGlowAction {
    bool show;
};
struct ToggleHintsLayerAction {
    bool show;
};
struct HintShowCombinationAction {
    const Combination* combination;
};
/// Praise for the scores of a move.
struct ShowComplementAction {
    int scoresCombo;
};
struct PlaySoundViewAction {
    std::string sound;
};
struct PlayMusicViewAction {
    std::string music;
};
struct PlayJingleViewAction {
    std::string jingle;
};

// Help for a player who hesitates: possible moves, friends, glowing platforms, and pieces that play by themselves.

/// Starts or stops the timers after which friends and platforms offer help.
struct HelpTimersAction {
    bool run;
};
struct RestartFieldAnimationsAction {};
struct LockHintsAction {};
struct UnlockHintsAction {
    double delay;
    bool friendsToo;
};
struct UpdateMovesCountAction {};
/// A number leaves the moves counter: "+5" for moves that a perk has added, "-2" for those that a climber has taken.
struct ShowMovesChangeAction {
    int change;
};

}  // namespace game::match3
