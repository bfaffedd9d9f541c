#include "widgets/farm/MetagameIconConinater.h"

#include <fmt/format.h>

#include <algorithm>

#include "farm/model/config/FarmGameConfig.h"

namespace game::widgets {

using farm::EntityType;

void MetagameIconConinater::updateByName(const std::string& name) {
    const farm::BuildingDO* const info = farm::FarmGameConfig::instance().buildingInfo.getByName(name);
    _type = info ? info->type : "";
    updateInternal(info ? info->icon() : name, true);
}

void MetagameIconConinater::updateDO(const farm::BuildingDO& info) {
    _type = info.type;
    if (_type == EntityType::TYPE_RESOURCE || _type == EntityType::TYPE_COLLECTION_ITEM) {
        updateInternal(info.icon(), true);
    } else {
        updateInternal(fmt::format("metaGame/icons/{}.png", info.icon()), false);
    }
}

std::string MetagameIconConinater::getUrl(const std::string& icon) const {
    constexpr float SMALL = 78;
    constexpr float MEDIUM = 150;
    const float size = std::max(target().x, target().y);
    if (_options.isMarket || _isCommon) {
        return fmt::format("metaGame/icons/{}/{}.png", _options.isMarket ? "market" : "common", icon);
    }
    if (_type == EntityType::TYPE_COLLECTION_ITEM) {
        return fmt::format("metaGame/icons/collections/{}{}.png", icon, size >= MEDIUM ? "_big" : "");
    }
    const char* const folder = size >= MEDIUM ? "medium" : size == 0 || size >= SMALL ? "small" : "tiny";
    return fmt::format("metaGame/icons/resources/{}/{}.png", folder, icon);
}

}  // namespace game::widgets
