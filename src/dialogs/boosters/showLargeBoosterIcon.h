#pragma once

#include <string>

#include "assets/CoreLoaderBase.h"
#include "ui/elements/UIElement.h"
#include "ui/images/IRewardsIconHelper.h"

namespace game::dialogs {

/// Centres the booster's large icon in a container of the dialog. A booster without one leaves the container empty.
inline void showLargeBoosterIcon(ui::UIElement& dialog, display::DisplayObjectContainer& container,
                                 std::string_view boosterName) {
    const std::string icon = ui::IRewardsIconHelper::getInstance().getBoosterLargeIcon(boosterName);
    if (!icon.empty()) {
        dialog.updateIcon(icon, &container, {.atlasName = assets::CoreLoaderBase::DIALOGS_ATLAS});
    }
}

}  // namespace game::dialogs
