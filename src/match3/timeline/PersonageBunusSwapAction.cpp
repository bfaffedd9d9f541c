#include "match3/timeline/PersonageBunusSwapAction.h"

#include <cmath>
#include <numbers>

#include "match3/board/GameStone.h"
#include "match3/board/M3GameConstants.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

namespace {

float pixelsBetween(const GameStone& one, const GameStone& two) {
    const int dx = one.posX() - two.posX();
    const int dy = one.posY() - two.posY();
    return CELL * std::sqrt(static_cast<float>(dx * dx + dy * dy));
}

}  // namespace

float PersonageBunusSwapAnimationAction::crossing() const {
    return pixelsBetween(*one, *two) * SPEED;
}

/// Seconds that a stone flies. Each covers half of the distance; the detour is for the hero's outstretched arm and the
/// curve.
float PersonageBunusSwapAnimationAction::flight() const {
    constexpr float DETOUR = 130;
    return (pixelsBetween(*one, *two) / 2 + DETOUR) * SPEED_FLY;
}

float PersonageBunusSwapAction::makeAnimation(GameStone* stone1, GameStone* stone2) {
    constexpr float FROM_BELOW_RIGHT = std::numbers::pi_v<float> / 4;
    /// An animation that starts between two frames ends a little late.
    constexpr float MARGIN = 0.1f;
    const PersonageBunusSwapAnimationAction animation{stone1, stone2, FROM_BELOW_RIGHT};
    factory->timeline->show(animation);
    return animation.duration() + MARGIN;
}

}  // namespace game::match3
