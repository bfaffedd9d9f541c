#pragma once

#include "farm/model/config/BuildingDO.h"
#include "ui/templates/UIConstructor.h"

namespace game::dialogs {

/// A tile, around its origin, with the icon and the title of something that a farm level unlocks.
class DiderUnlockedItem : public ui::UIConstructor {
public:
    DiderUnlockedItem(const farm::BuildingDO& info, const char* templateName)
        : _info(info), _templateName(templateName) {}
    void construct() override;

private:
    const farm::BuildingDO& _info;
    const char* const _templateName;
};

}  // namespace game::dialogs
