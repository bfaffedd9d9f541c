#pragma once

#include "board_view/gfx/ArmatureGfx.h"

namespace game::board_view {

/// The super stone. How it goes off is shown by its effect.
class AnimatedSuperGfx : public ArmatureGfx {
public:
    void setStone(const match3::GameStone&) override { setGfx("super", true); }
    Ref<BaseStoneGfx> clone() const override { return applyBaseCloneParams(make<AnimatedSuperGfx>()); }

    void playCreateAnimation() override { playInBetween("super_create"); }
    float playAnimation(std::string_view animId) override {
        playInBetween(id(), animId);
        return 0;
    }

    float explodeDuration() const override { return plainExplodeDuration(); }
    bool explodeOnTopLayer() const override { return true; }
};

}  // namespace game::board_view
