#pragma once

#include "board_view/gfx/ArmatureGfx.h"

namespace game::board_view {

/// The stone from which the player draws a swipe. It whirls while it is held, and glitter plays over it.
class SwipeGfx : public ArmatureGfx {
public:
    void setStone(const match3::GameStone&) override { setGfx("swipe", true); }
    void beginCreate() override;
    void destroy() override;
    Ref<BaseStoneGfx> clone() const override { return applyBaseCloneParams(make<SwipeGfx>()); }

    void setCapture(bool captured) override;
    /// Under an opaque cover the stone stands still and loses its glitter, but stays visible.
    void setGfxVisible(bool visible) override;
    void playCreateAnimation() override { playInBetween("swipe_create"); }

    void explode() override;
    float explodeDuration() const override { return _explodeDuration; }

private:
    ArmaturePoolObject _bonus;
    float _explodeDuration = 0;
};

}  // namespace game::board_view
