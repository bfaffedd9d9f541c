/*
 * Shows an inkwell with the multilevel look for its stone type, and adds a spitting animation
 * after which updateCurrentFrame takes over again.
 */
#pragma once

#include "board_view/gfx/ArmatureMultilevelGfx.h"
#include "match3/board/StoneType.h"

namespace game::board_view {

class InkwellGfx : public ArmatureMultilevelGfx {
public:
    InkwellGfx() : ArmatureMultilevelGfx(*MultilevelLook::of(match3::StoneType::INKWELL)) {}

    Ref<BaseStoneGfx> clone() const override { return applyBaseCloneParams(make<InkwellGfx>()); }

    /// Lets the inkwell spit, unless it is doing so already.
    void playOnceAnimation() override {
        // The name is built from the current level, so the comparison below blocks a restart of
        // just that level's animation.
        const std::string spread = withLevel("inkwellSpreadLvl#");
        if (_armatureObj && _armatureObj.animationName() != spread) {
            _armatureObj.onComplete({this, &InkwellGfx::updateCurrentFrame});
            _armatureObj.play(spread);
        }
    }
};

}  // namespace game::board_view
