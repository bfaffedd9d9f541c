#pragma once

#include "board_view/gfx/ArmatureGfx.h"

namespace game::board_view {

/// The ice cream. How it rolls is shown by its effects.
class IceCreamGfx : public ArmatureGfx {
public:
    void setStone(const match3::GameStone&) override { setGfx("ice_cream", true, "iceCreamStone"); }
    Ref<BaseStoneGfx> clone() const override { return applyBaseCloneParams(make<IceCreamGfx>()); }

    void playCreateAnimation() override { playInBetween("ice_cream_create"); }
    /// Plays the hop.
    float playEffect(std::string_view /*nameEffect*/) override { return playInBetween(id(), "iceCreamStoneIdle"); }
    void onPlayHint() override { updateArmatureObj(id(), true, "iceCreamStone"); }

    float explodeDuration() const override { return plainExplodeDuration(); }
};

}  // namespace game::board_view
