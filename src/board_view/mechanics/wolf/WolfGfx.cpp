/*
 * Turns what happens to the wolf into chains of animation names. playChain() replaces the chain,
 * and playNext() takes its first name, plays it and registers itself for the end of the clip,
 * until an empty chain leads to an idle. The idle and the mirroring are read from the state when a
 * clip starts, so it matters whether a method changes the state before or after playChain().
 * _playing keeps the current name without its level, and decides about sounds, food and whether an
 * effect may begin.
 */
#include "board_view/mechanics/wolf/WolfGfx.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/Direction.h"
#include "match3/board/GameStone.h"

namespace game::board_view {

namespace {

constexpr std::string_view STONE_IDLE = "wolf_stone_idle_";
constexpr std::string_view STONE_IDLE_BLOCKED = "wolf_stone_idle_blocked_";
constexpr std::string_view STONE_OUT_BLOCKED = "wolf_stone_out_blocked_";
constexpr std::string_view STONE_DAMAGE = "wolf_stone_damage_";
constexpr std::string_view STONE_DAMAGE_STUN = "wolf_stone_damage_stun_";
constexpr std::string_view STONE_DEFEAT = "wolf_stone_defeat_";
constexpr std::string_view STONE_EAT = "wolf_stone_eat_";
constexpr std::string_view STONE_IN_STUN = "wolf_stone_in_stun_";
constexpr std::string_view STONE_OUT_STUN = "wolf_stone_out_stun_";
constexpr std::string_view STONE_IDLE_STUN = "wolf_stone_idle_stun_";
constexpr std::string_view ROTATE_LEFT = "wolf_stone_rotate_left_";

/// The wolf has animations up to this level.
constexpr int HIGHEST_WOLF = 5;

}  // namespace

void WolfGfx::setStone(const match3::GameStone& stone) {
    _blocked = !stone.notBlocked();
    // Stays set even if a later call finds the stone uncovered, so that blockersRemoved() still
    // knows that there is an uncovering to show.
    _wasBlocked = _wasBlocked || _blocked;
    if (const match3::WolfStoneInfo* const wolf = stone.getInfo().wolf()) {
        _direction = wolf->direction;
        _stunned = wolf->stunned;
    }
}

void WolfGfx::beginCreate() {
    if (!_armatureObj) {
        updateArmatureObj("wolf", false);
    }
    playChain({});
}

void WolfGfx::destroy() {
    removeFood();
    ArmatureGfx::destroy();
}

Ref<BaseStoneGfx> WolfGfx::clone() const {
    // The running chain, the food and the hit aren't copied, so the copy starts from its idle.
    const auto copy = make<WolfGfx>();
    copy->_direction = _direction;
    copy->_blocked = _blocked;
    copy->_stunned = _stunned;
    return applyBaseCloneParams(copy);
}

// Chains of animations.

void WolfGfx::playChain(Chain chain) {
    // Food of a chain that was broken off must not stay in the wolf's mouth.
    removeFood();
    _chain = std::move(chain);
    playNext();
}

void WolfGfx::playNext() {
    if (!_armatureObj) {
        return;
    }
    // The eating clip has just ended, so the food is gone.
    if (_playing == STONE_EAT) {
        removeFood();
    }
    if (_chain.empty()) {
        // A cover outranks a stun: a wolf with both shows the blocked idle.
        _playing = _blocked ? STONE_IDLE_BLOCKED : _stunned ? STONE_IDLE_STUN : STONE_IDLE;
        // Without this the idle would still call playNext() through the handler of the clip
        // before.
        _armatureObj.onComplete({});
    } else {
        _playing = _chain.front();
        _chain.pop_front();
        _armatureObj.onComplete({this, &WolfGfx::playNext});
    }
    setScaleX(_direction == match3::Direction::LEFT ? -1 : 1);
    // Level 7 plays the clips of level 5, and level 0 those of level 1.
    _playingSeconds = _armatureObj.play(fmt::format("{}{}", _playing, std::clamp(level(), 1, HIGHEST_WOLF)));

    if (_playing == STONE_EAT) {
        playSound("wolf_destroy");
        if (_food) {
            _armatureObj.slot("containerStone")->addChild(_food);
        }
    } else if (_playing == STONE_IDLE_ACTIVE) {
        playSound("wolf_roar");
    } else if (_playing == STONE_HOWL) {
        playSound("wolf_default");
    }
}

void WolfGfx::removeFood() {
    if (const Ref<display::DisplayObject> food = std::exchange(_food, nullptr)) {
        food->removeFromParent(true);
    }
}

// What the wolf does.

void WolfGfx::turn(const match3::Direction* direction) {
    // The order matters: playChain() has already started the turn with the old mirroring when the
    // direction changes.
    playChain({ROTATE_LEFT});
    _direction = direction;
}

/// Takes over the stone's new direction, and returns the animation of its step.
std::string_view WolfGfx::startWalk(const match3::GameStone& stone, match3::Position from) {
    setStone(stone);
    // Rows are counted downwards, so a step from row 4 to row 3 goes to the top. Steps to the left
    // use the clip for the right, which playNext() mirrors.
    return stone.posY() < from.y   ? "wolf_stone_top_"
           : stone.posY() > from.y ? "wolf_stone_bottom_"
                                   : "wolf_stone_right_";
}

void WolfGfx::walk(const match3::GameStone& stone, match3::Position from) {
    playChain({startWalk(stone, from)});
}

void WolfGfx::walkAndEat(const match3::GameStone& stone, match3::Position from, Ref<display::DisplayObject> food) {
    playChain({startWalk(stone, from), STONE_EAT});
    // Set only now, because playChain() throws away any food. It is hung into the armature when
    // the eating clip starts.
    _food = std::move(food);
}

void WolfGfx::setStunned(bool stunned) {
    _stunned = stunned;
    playChain({stunned ? STONE_IN_STUN : STONE_OUT_STUN});
}

float WolfGfx::playEffect(std::string_view nameEffect) {
    if (_playing == STONE_IDLE) {
        // Any name but the howl gives the roar. The result is 0 even when a clip starts.
        playChain({nameEffect == STONE_HOWL ? STONE_HOWL : STONE_IDLE_ACTIVE});
    }
    return 0;
}

void WolfGfx::blockersRemoved() {
    // The exchange lets the uncovering play once for each cover. _blocked is cleared first, so
    // that the chain ends in an uncovered idle.
    if (std::exchange(_wasBlocked, false)) {
        _blocked = false;
        playChain({STONE_OUT_BLOCKED});
    }
}

// Hits.

void WolfGfx::explodeUpdate(const match3::GameStone& stone) {
    // Has to be called before explode(), which chooses between defeat and damage by it.
    _isDefeated = stone.isDestroyed();
}

void WolfGfx::setFlyEffects(std::span<const match3::FlyToPanelData> flyEffects) {
    _flyStone = isFlyStone(flyEffects, "wolf");
}

void WolfGfx::explode() {
    constexpr float EARLIER = 0.05F;
    /// The part of the animation after which a flight to the goals replaces the wolf.
    constexpr float FLY_SHARE = 0.8F;
    if (!_armatureObj) {
        return;
    }
    const bool wasStunned = std::exchange(_stunned, true);
    if (_isDefeated) {
        playChain({STONE_DEFEAT});
        // Takes away the handler that playNext() has just set, so that a defeated wolf doesn't go
        // back to an idle.
        _armatureObj.onComplete({});
    } else {
        playChain(wasStunned ? Chain{STONE_DAMAGE_STUN} : Chain{STONE_DAMAGE, STONE_IN_STUN});
    }
    // Only the first clip of the chain counts, as the fall into the stun hasn't started yet. A
    // clip of 1 second gives 0.95, or 0.76 with a flight.
    _explodeDuration = (_playingSeconds - EARLIER) * (_flyStone ? FLY_SHARE : 1);
}

}  // namespace game::board_view
