/*
 * Supplies the table of idle animations, where a row joins a selector for stones with a condition,
 * a way to play and a timing. The conditions read the state of the stone, and some also ask the
 * hints or the field. The play functions then start something on the wrapper, its view or the
 * layer of climb exits. None of these functions keeps state of its own: what they need beyond the
 * wrapper comes in through IdleBoard.
 */
#include "board_view/idle/idleKinds.h"

#include "board_view/hints/HintsLayer.h"
#include "board_view/mechanics/climb/ClimbOutLayer.h"
#include "board_view/mechanics/ghost/GhostGfx.h"
#include "board_view/mechanics/wolf/WolfGfx.h"
#include "board_view/panels/IGameFieldUI.h"
#include "board_view/stones/StoneLayer.h"
#include "board_view/stones/StoneWrapper.h"
#include "match3/board/FlowerColorsData.h"
#include "match3/board/GameField.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/generation/mechanicSelectors.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

using match3::GameStone;

namespace {

// Conditions under which a stone may play its idle animation.

bool isUnlocked(const IdleBoard& /*board*/, const StoneWrapper& wrapper) {
    return !wrapper.stone().lockFall && !wrapper.stone().lockCombination;
}

bool isOutOfAmber(const IdleBoard& /*board*/, const StoneWrapper& wrapper) {
    return !wrapper.stone().isAmber();
}

bool isNotHinted(const IdleBoard& board, const StoneWrapper& wrapper) {
    return !board.hints.isShowed(&wrapper.stone());
}

bool isPlayableSquare(const IdleBoard& board, const StoneWrapper& wrapper) {
    return board.field.active && isNotHinted(board, wrapper) && isUnlocked(board, wrapper);
}

// The flower data can be missing, so it is tested before `created` is read.
bool isOpenFlower(const IdleBoard& /*board*/, const StoneWrapper& wrapper) {
    return wrapper.stone().flowerColors && wrapper.stone().flowerColors->created;
}

bool isFreeSwirl(const IdleBoard& /*board*/, const StoneWrapper& wrapper) {
    return wrapper.stone().notBlocked() && wrapper.stoneType() == match3::StoneType::SWIRL;
}

bool isAlive(const IdleBoard& /*board*/, const StoneWrapper& wrapper) {
    return wrapper.stone().getLevel() > 0;
}

// The parent must be the stone's default layer. playOnTop moves the wrapper to the top layer until
// its effect is over, so this test also keeps a second jump from starting during the first.
bool isRestingIceCream(const IdleBoard& board, const StoneWrapper& wrapper) {
    return wrapper.stone().notBlocked() && !board.hints.hasHintAnimation(&wrapper.stone()) &&
           wrapper.parent() == &board.stones.getDefaultLayer(wrapper.defaultLayer());
}

// What a stone plays.

void playOwnEffect(const IdleBoard& /*board*/, StoneWrapper& wrapper) {
    wrapper.view()->playEffect({});
}

/// Ghosts make no sound while the player is away.
void playMarkOrGhost(const IdleBoard& board, StoneWrapper& wrapper) {
    // The cast gives null for other views, which go straight on to the effect. A ghost gets its
    // flag before the effect starts and anew at each turn, because the player may have left or
    // come back since the last one.
    if (auto* const ghost = dynamic_cast<GhostGfx*>(wrapper.view())) {
        ghost->isGameActive = board.ui.isGameActive();
    }
    playOwnEffect(board, wrapper);
}

// The name is a template argument because `playView` is a plain function pointer and can't carry
// data. It is a reference, as a string_view itself isn't allowed as a template argument.
template <const std::string_view& name>
void playNamedEffect(const IdleBoard& /*board*/, StoneWrapper& wrapper) {
    wrapper.view()->playEffect(name);
}

// These stand at namespace scope because a template argument that is a reference needs an object
// with static storage.
constexpr std::string_view ACTIVE_ENDING = "_active";
constexpr std::string_view IDLE_ENDING = "_idle";
constexpr std::string_view SUPER_ACTIVE = "superActive";
constexpr std::string_view SWIRL_ACTIVE = "swirlActiveLvl";

template <const std::string_view& animId>
void playNamedAnimation(const IdleBoard& /*board*/, StoneWrapper& wrapper) {
    wrapper.view()->playAnimation(animId);
}

void playSand(const IdleBoard& /*board*/, StoneWrapper& wrapper) {
    wrapper.playBlockersActiveAnimation(Blocker::Sand);
}

void playClimbExit(const IdleBoard& board, StoneWrapper& wrapper) {
    board.climbExits.play(wrapper.stone().posX(), wrapper.stone().posY());
}

/// An ice cream jumps out of its cell, so it lies above the other stones until it has landed.
void playOnTop(const IdleBoard& board, StoneWrapper& wrapper) {
    // The effect starts first, since the length it returns is how long the wrapper stays on top.
    const float seconds = wrapper.view()->playEffect({});
    board.stones.wrapperToTop(wrapper);
    tween::Delayed::call(seconds, &wrapper, [&stones = board.stones, &wrapper] {
        // Something else may have moved the wrapper in the meantime. It is put back only if it
        // still lies in the top layer.
        if (wrapper.parent() == stones.topLayer.get()) {
            stones.wrapperToDefault(wrapper);
        }
    });
}

}  // namespace

// The table is a static local, so the span stays valid after the return. Columns left out take the
// defaults: no random delay and no restart. Wolf stones have two independent rows: one effect
// comes every 7 to 14 seconds, the other every 20 to 30, and only the second starts its timer anew
// on a touch.
std::span<const IdleKind> idleKinds() {
    using namespace match3::selectors;
    using enum IdleKind::Restart;
    // clang-format off
    static const IdleKind KINDS[] = {
        {ANIMATED_STONES,     isOutOfAmber,      playMarkOrGhost,                            3},
        {SAND_ACTIVE_IDLE,    isUnlocked,        playSand,                                   5, 0, OnHintSwitch},
        {SQUARE_STONE,        isPlayableSquare,  playNamedAnimation<ACTIVE_ENDING>,          4, 0, OnHintSwitch},
        {SUPER_STONE,         isNotHinted,       playNamedAnimation<SUPER_ACTIVE>,           3, 0, OnHintSwitch},
        {withEffect<match3::StoneEffect::ICE_CREAM>, isRestingIceCream, playOnTop,           4},
        {CLIMB_STONE_ANIMATE, isUnlocked,        playNamedAnimation<ACTIVE_ENDING>,          4},
        {CLIMB_OUT_VISISIBLE, isUnlocked,        playClimbExit,                              3},
        {ENERGY_STONES,       isUnlocked,        playNamedAnimation<IDLE_ENDING>,            4},
        {FLOWER_STONES,       isOpenFlower,      playOwnEffect,                              5},
        {RUNE,                isUnlocked,        playOwnEffect,                              5},
        {CRAFT,               isUnlocked,        playOwnEffect,                              4},
        {WATER_ACTIVE_IDLE,   isUnlocked,        playOwnEffect,                              7},
        {SWIRL_STONE,         isFreeSwirl,       playNamedAnimation<SWIRL_ACTIVE>,           10},
        {WOLF_STONES,         isAlive,           playNamedEffect<WolfGfx::STONE_IDLE_ACTIVE>, 7, 7},
        {WOLF_STONES,         isAlive,           playNamedEffect<WolfGfx::STONE_HOWL>,       20, 10, OnTouch},
    };
    // clang-format on
    return KINDS;
}

}  // namespace game::board_view
