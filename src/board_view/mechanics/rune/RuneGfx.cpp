/*
 * Picks the rune's animations by names built from the stone's name and its state. explodeUpdate()
 * has to come before explode(), which reads the direction stored there.
 */
#include "board_view/mechanics/rune/RuneGfx.h"

#include <fmt/format.h>

#include "match3/board/Direction.h"
#include "match3/board/GameStone.h"

namespace game::board_view {

void RuneGfx::setStone(const match3::GameStone& stone) {
    const std::string name(stone.countsAs()->name);
    _blocker = !stone.notBlocked();
    // Stays set when a later call brings an uncovered stone; only blockersRemoved() clears it, so
    // the uncovering is played once.
    _wasBlocked = _wasBlocked || _blocker;
    setGfx(name, true, _blocker ? name + "_blocker" : "");
}

Ref<BaseStoneGfx> RuneGfx::clone() const {
    const auto copy = make<RuneGfx>();
    copy->_blocker = _blocker;
    return applyBaseCloneParams(copy);
}

float RuneGfx::playEffect(std::string_view /*nameEffect*/) {
    // Once explode() has set a duration, effects are ignored, so they don't break off the exit.
    if (_explodeDuration == 0) {
        playInBetween(id(), id() + (_blocker ? "_blocker_active" : "_active"));
    }
    return 0;
}

void RuneGfx::blockersRemoved() {
    if (std::exchange(_wasBlocked, false)) {
        setGfxVisible(true);
        playInBetween(id(), id() + "_blocker_out");
    }
}

void RuneGfx::explodeUpdate(const match3::GameStone& stone) {
    _dirrection = stone.getEscaped();
}

void RuneGfx::explode() {
    using match3::Direction;
    if (!_armatureObj) {
        return;
    }
    // A null direction ends up at "top" too. For the id "rune" and LEFT the animation is
    // "rune_finish_left_effect".
    const std::string_view way = _dirrection == Direction::LEFT     ? "left"
                                 : _dirrection == Direction::RIGHT  ? "right"
                                 : _dirrection == Direction::BOTTOM ? "bottom"
                                                                    : "top";
    // Drops a handler that an earlier animation may have left, so that it doesn't fire when the
    // exit ends.
    _armatureObj.onComplete({});
    _explodeDuration = _armatureObj.play(fmt::format("{}_finish_{}_effect", id(), way));
}

}  // namespace game::board_view
