#pragma once

#include "farm/field/objects/BuilderObjectBase.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

/// The button of a building's dialog that leads to the building's next level, or to its first.
class UIButtonBuildingUpgrade : public ui::UIButton {
public:
    void updateLevel(const farm::BuilderObjectBase& building) {
        using services::T;
        setLabel(building.info().construct()
                     ? T::domainText("metagameBuildBuyDialog", "build_first")
                     : T::text("popup_upgrade_button_text", {{std::to_string(building.info().viewLevel())}}));
    }
};

}  // namespace game::dialogs
