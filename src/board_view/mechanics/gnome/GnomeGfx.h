#pragma once

#include <algorithm>

#include "board_view/gfx/ArmatureMultilevelGfx.h"
#include "match3/board/StoneType.h"
#include "services/sound/Sounds.h"

namespace game::board_view {

/// A gnome has a cry for each level, and leaves over all other stones.
class GnomeGfx : public ArmatureMultilevelGfx {
public:
    GnomeGfx() : ArmatureMultilevelGfx(*MultilevelLook::of(match3::StoneType::GNOME)) {}

    Ref<BaseStoneGfx> clone() const override { return applyBaseCloneParams(make<GnomeGfx>()); }

    void explode() override {
        ArmatureMultilevelGfx::explode();
        const services::Sounds::Ids& cries = services::Sounds::GNOME;
        playSound(cries[static_cast<size_t>(std::clamp(level(), 1, static_cast<int>(cries.size())) - 1)]);
    }
    bool explodeOnTopLayer() const override { return level() == 1; }
};

}  // namespace game::board_view
