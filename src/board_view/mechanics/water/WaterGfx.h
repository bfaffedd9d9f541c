#pragma once

#include "board_view/gfx/ArmatureMultilevelGfx.h"

namespace game::board_view {

/// Water. It wells up when it floods a stone, and again when it deepens.
class WaterGfx : public ArmatureMultilevelGfx {
public:
    WaterGfx();

    void beginCreate() override;
    Ref<BaseStoneGfx> clone() const override;

    float playEffect(std::string_view nameEffect) override;
    void explode() override;

    /// It never plays a create animation, as copies don't.
    bool silentCreate = false;

private:
    /// Plays the animation of shallow water, or its counterpart for deep water, and then idles again.
    float playOnce(std::string_view shallowName);

    /// The level that was last built; 0 before the first beginCreate().
    int _builtLevel = 0;
};

}  // namespace game::board_view
