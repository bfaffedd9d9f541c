#pragma once

#include "board_view/gfx/ArmatureGfx.h"

namespace game::match3 {
class Direction;
}

namespace game::board_view {

/// A rune. It is dull under a cover, and leaves the board in the direction of its exit.
class RuneGfx : public ArmatureGfx {
public:
    void setStone(const match3::GameStone& stone) override;
    Ref<BaseStoneGfx> clone() const override;

    float playEffect(std::string_view nameEffect) override;
    void blockersRemoved() override;

    void explodeUpdate(const match3::GameStone& stone) override;
    void explode() override;
    float explodeDuration() const override { return _explodeDuration; }

    StoneSubLayer defaultLayer() const override { return _defaultLayer; }
    bool isConstantLayer() const override { return false; }
    bool updateByBlockersLevel() const override { return true; }

private:
    bool _blocker = false;
    /// Whether the rune was shown under a cover and its uncovering hasn't been shown yet.
    bool _wasBlocked = false;
    /// The direction of its escape; null if a booster took it.
    const match3::Direction* _dirrection = nullptr;
    float _explodeDuration = 0;
};

}  // namespace game::board_view
