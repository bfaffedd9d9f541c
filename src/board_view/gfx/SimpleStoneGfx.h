#pragma once

#include "board_view/gfx/ArmatureGfx.h"

namespace game::board_view {

/// A stone of a colour, with the bonus that it carries; or any other that has one picture.
class SimpleStoneGfx : public ArmatureGfx {
public:
    void setStone(const match3::GameStone& stone) override;
    void destroy() override;
    Ref<BaseStoneGfx> clone() const override;

    void updateMark(bool value) override;

    void playCreateAnimation() override { playOnceAnimation(); }
    void playOnceAnimation() override { playAnimation("_create"); }
    /// Plays the figure whose id is the stone's with this ending.
    float playAnimation(std::string_view animId) override;
    /// The mark moves.
    float playEffect(std::string_view /*nameEffect*/) override { return _mark ? _mark.play() : 0; }
    void blockersRemoved() override;

    void explode() override;
    float explodeDuration() const override { return plainExplodeDuration(); }

    StoneSubLayer defaultLayer() const override { return _defaultLayer; }
    bool isConstantLayer() const override { return false; }
    bool updateByLevel() const override { return true; }

private:
    void animationCallback() { _armatureObj.play(); }

    ArmaturePoolObject _mark;
    bool _blocker = false;  // shown as it looks under a cover
};

}  // namespace game::board_view
