#pragma once

#include "board_view/gfx/ArmatureGfx.h"
#include "board_view/gfx/MultilevelLook.h"

namespace game::board_view {

/// The view of a piece that takes several hits and looks different after each.
class ArmatureMultilevelGfx : public ArmatureGfx {
public:
    explicit ArmatureMultilevelGfx(const MultilevelLook& look) : _look(look) {}

    const MultilevelLook& look() const { return _look; }

    void beginCreate() override;
    void destroy() override;
    Ref<BaseStoneGfx> clone() const override { return applyBaseCloneParams(make<ArmatureMultilevelGfx>(_look)); }

    float playAnimation(std::string_view animId) override;
    float playEffect(std::string_view nameEffect) override;

    /// Plays the break animation of the shown level, and afterwards shows the piece's current level.
    void explode() override;
    float explodeDuration() const override { return _explodeDuration; }
    StoneSubLayer defaultLayer() const override { return _look.layer; }
    bool updateByLevel() const override { return _look.updateByLevel; }

protected:
    std::string withLevel(std::string_view name) const { return MultilevelLook::withLevel(name, level()); }
    /// Shows the picture of its level.
    void updateCurrentFrame();

private:
    bool isCraft() const { return _look.figure == "craft"; }

    const MultilevelLook& _look;
    float _explodeDuration = 0;
};

}  // namespace game::board_view
