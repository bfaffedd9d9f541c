#pragma once

#include "farm/field/BuilderField.h"

namespace game::dialogs {

/// The barn on the field, or its empty place. Null off the farm, and once the barn has its highest level.
inline Ref<farm::BuildingBase> getBarnBuildIfCanUpgrade() {
    const farm::BuilderField* const field = farm::BuilderField::instance();
    const auto barn = field ? field->getObjectAs<farm::BuildingBase>(farm::TagSelector{"barn"}) : nullptr;
    return barn && barn->info().upgradeDO ? barn : nullptr;
}

}  // namespace game::dialogs
