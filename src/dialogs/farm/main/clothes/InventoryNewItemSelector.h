#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "farm/model/config/BuildingDO.h"
#include "farm/model/user/FarmInventoryManager.h"

namespace game::dialogs {

/// Selects the clothes of the inventory that the player hasn't tried on yet. A filter without a value passes all.
struct InventoryNewItemSelector {
    using Names = std::vector<std::string>;

    bool operator()(const farm::FarmInventoryItem& item) const {
        const farm::EntityParams& params = item.info->params;
        const auto passes = [&](const std::optional<Names>& names, const char* key) {
            return !names || std::ranges::count(*names, farm::textOf(params.getParam(key))) > 0;
        };
        return item.isNew && item.info->type == farm::EntityType::TYPE_CLOTHES &&
               (!elite || *elite == params.getParam("elite").asInt()) && passes(subCats, "cat") && passes(sets, "set");
    }

    std::optional<int> elite = {};
    std::optional<Names> subCats = {};
    std::optional<Names> sets = {};
};

}  // namespace game::dialogs
