/*
 * Starts a burst of fireworks within the stage, measured anew at each call, and keeps the caller's
 * delegate for onBurntOut to pass on.
 */
#include "screens/map/location/LocationFireworks.h"

#include "shell/Repository.h"
#include "shell/layout/GameResizer.h"

namespace game::screens {

void LocationFireworks::playFireworks(Delegate<void()> callback) {
    constexpr float FREE_MARGIN = 160;
    const shell::GameResizer& screen = *shell::Repository::getInstance()->resizer();
    const float scale = screen.scaleStage();
    // The margin comes off both sides before scaling: a stage 1000 wide leaves 680 times the
    // scale.
    const Rectangle area{FREE_MARGIN * scale, FREE_MARGIN * scale, (screen.stageWidth() - 2 * FREE_MARGIN) * scale,
                         (screen.stageHeight() - 2 * FREE_MARGIN) * scale};
    _callback = std::move(callback);
    startAnimation({.amount = 7, .area = area}, {this, &LocationFireworks::onBurntOut});
}

}  // namespace game::screens
