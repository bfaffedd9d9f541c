/*
 * Unchecks and hides the box unless the player is logged in and has a connection; it never shows
 * the box again.
 */
#include "widgets/social/UIShareCheckBox.h"

#include "player/social/SocialApi.h"
#include "services/device/InternetExtension.h"

namespace game::widgets {

void UIShareCheckBox::updateVisibility() {
    if (player::SocialApi::getInstance().isLoginedIn() && services::InternetExtension::isConnectionAvaliable()) {
        return;
    }
    setVisible(false);
    setChecked(false);
    // The caption is looked up among the siblings, so it needs a parent.
    if (parent()) {
        setVisibleIfPresent(parent()->getChildByName("tfShare"), false);
    }
}

}  // namespace game::widgets
