/*
 * Draws and animates goal icons for the HUD's panels, which keep ownership of the containers they
 * pass in.
 */
#include "screens/level/hud/goalIcons.h"

#include "assets/CoreLoaderBase.h"
#include "display/tree/tweenProperties.h"
#include "platform/tween/Tweens.h"
#include "platform/util/Cc.h"
#include "ui/images/AtlasManager.h"
#include "widgets/rewards/RequirementsIconsHelper.h"

namespace game::screens {

void showGoalIcon(ui::UIElement& panel, display::DisplayObjectContainer& container,
                  const match3::LevelRequirement& goal) {
    using assets::CoreLoaderBase;
    std::string icon = widgets::RequirementsIconsHelper::getIcon(goal);
    // The name is checked first, so that updateIcon() gets the default icon in place of a missing
    // one.
    if (!ui::AtlasManager::getAtlases(CoreLoaderBase::UI_ATLAS)->getTexture(icon, true)) {
        Cc::error("Requirement icon not found name = " + icon);
        icon = widgets::RequirementsIconsHelper::DEFAULT_ICON;
    }
    panel.updateIcon(icon, &container, {.atlasName = CoreLoaderBase::UI_ATLAS});
}

void pulseGoalIcon(display::DisplayObjectContainer& container) {
    // The target is relative to the current scale: a pulse begun at 1.1 would aim for 1.32 instead
    // of 1.2, and return to 1.1.
    tween::Tweens::finishTweensOf(&container);  // which gives it its own size again
    tween::to(&container, 0.2, {{display::SCALE, 1.2 * container.scale()}}).yoyo().repeat(1);
}

}  // namespace game::screens
