#pragma once

#include "farm/model/config/BuildingDO.h"
#include "ui/templates/UIConstructor.h"

namespace game::dialogs {

/// A tile, around its origin, with the icon and the title of something that a farm level unlocks.
class DiderUnlockedItem : public ui::UIConstructor {
public:
    explicit DiderUnlockedItem(const farm::BuildingDO& info) : _info(info) {}
    void construct() override;
    /// Gives the whole tile to the icon.
    void hideTitle();

private:
    const farm::BuildingDO& _info;
};

}  // namespace game::dialogs
