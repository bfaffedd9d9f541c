#pragma once

#include "farm/field/objects/BuilderObjectBase.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

/// The upgrade button of a building's dialog, which names the building's present level.
class UIButtonBuildingUpgrade : public ui::UIButton {
public:
    void updateLevel(const farm::BuilderObjectBase& building) {
        setLabel(services::T::text("popup_upgrade_button_text", {{std::to_string(building.info().viewLevel())}}));
    }
};

}  // namespace game::dialogs
