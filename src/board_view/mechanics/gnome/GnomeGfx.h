#pragma once

#include <algorithm>

#include "board_view/gfx/ArmatureMultilevelGfx.h"
#include "match3/board/StoneType.h"

namespace game::board_view {

/// A gnome has a cry for each level, and leaves over all other stones.
class GnomeGfx : public ArmatureMultilevelGfx {
public:
    GnomeGfx() : ArmatureMultilevelGfx(*MultilevelLook::of(match3::StoneType::GNOME)) {}

    Ref<BaseStoneGfx> clone() const override { return applyBaseCloneParams(make<GnomeGfx>()); }

    void explode() override {
        constexpr int CRIES = 4;
        ArmatureMultilevelGfx::explode();
        playSound(MultilevelLook::withLevel("gnome_0#", std::min(level(), CRIES)));
    }
    bool explodeOnTopLayer() const override { return level() == 1; }
};

}  // namespace game::board_view
