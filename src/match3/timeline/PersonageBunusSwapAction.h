#pragma once

#include "match3/timeline/BonusSwapAction.h"
#include "platform/geom/Point.h"

namespace game::match3 {

/// A view action: the heroine swaps two stones, which have changed places on the board already. The rules wait for as
/// long as her steps take, so these times are theirs.
struct PersonageBunusSwapAnimationAction {
    // The seconds in which the heroine flies in, picks up one stone, and exchanges the two in her hands.
    static constexpr float ARRIVAL = 0.6f;
    static constexpr float PICKING = 0.4f;
    static constexpr float SWAPPING = 0.55f;
    /// Seconds for each pixel that the heroine flies, and that the stones fly.
    static constexpr float SPEED = 0.0013f;
    static constexpr float SPEED_FLY = 0.0025f;

    /// The seconds in which she flies from one stone to the other, in which the stones fly to their new cells, and of
    /// the whole animation.
    float crossing() const;
    float flight() const;
    float duration() const { return ARRIVAL + 2 * PICKING + 1.5f * crossing() + SWAPPING + flight(); }

    GameStone* one;
    GameStone* two;
    /// The side from which she comes, as an angle in radians, clockwise from the right.
    float startAngel;
};

/// The swap booster, played by the heroine.
class PersonageBunusSwapAction : public BonusSwapAction {
public:
    using BonusSwapAction::BonusSwapAction;

protected:
    float makeAnimation(GameStone* stone1, GameStone* stone2) override;
};

}  // namespace game::match3
