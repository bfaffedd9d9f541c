/*
 * Passes requests to unfold a flower from the timeline on to its view. After injection, initialise
 * registers unfold with BoardViews, and unfold then looks the stone's view up in the StoneLayer.
 */
#include "board_view/mechanics/flower/FlowerViews.h"

#include "board_view/mechanics/flower/FlowerGfx.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/timeline/BoardViews.h"

namespace game::board_view {

const ClassInfo& FlowerViews::info() {
    static const ClassInfo info = ClassInfo::of<FlowerViews, Object>("board_view.mechanics.FlowerViews")
                                      .inject(&FlowerViews::_views)
                                      .inject(&FlowerViews::_stones)
                                      .postConstruct(&FlowerViews::initialise);
    return info;
}

void FlowerViews::initialise() {
    _views->add(this, &FlowerViews::unfold);
}

void FlowerViews::unfold(const match3::FlowersViewCreateAction& action) {
    // When no FlowerGfx is found for the stone, the action has no effect.
    if (auto* const flower = _stones->getView<FlowerGfx>(action.stone)) {
        flower->unfold(*action.stone, action.delay);
    }
}

}  // namespace game::board_view
