#pragma once

#include "board_view/gfx/ArmatureGfx.h"

namespace game::board_view {

/// The view of a coloured stone with the bonus that it carries, or of any other stone with a single picture.
class SimpleStoneGfx : public ArmatureGfx {
public:
    void setStone(const match3::GameStone& stone) override;
    void destroy() override;
    Ref<BaseStoneGfx> clone() const override;

    void updateMark(bool value) override;

    void playCreateAnimation() override { playOnceAnimation(); }
    void playOnceAnimation() override { playAnimation("_create"); }
    /// Plays the armature whose id is the stone's id plus this suffix.
    float playAnimation(std::string_view animId) override;
    /// Animates the goal mark.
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
