/*
 * Turns a name or an entity into the address of an icon. updateByName() looks for an entity of
 * that name and passes a match to updateDO(), which remembers its type. getUrl() reads that type,
 * the options and the target size to choose where the picture comes from.
 */
#include "widgets/farm/MetagameIconConinater.h"

#include <algorithm>

#include "assets/DovizudivCoreLoader.h"
#include "farm/model/config/FarmGameConfig.h"

namespace game::widgets {

using assets::DovizudivCoreLoader;
using farm::EntityType;

void MetagameIconConinater::updateByName(const std::string& name) {
    const farm::BuildingDO* const info = farm::FarmGameConfig::instance().buildingInfo.getByName(name);
    if (info) {
        updateDO(*info);
    } else {
        // Otherwise the type of an entity shown earlier would still steer getUrl().
        _type.clear();
        updateInternal(name, true);
    }
}

void MetagameIconConinater::updateDO(const farm::BuildingDO& info) {
    _type = info.type;
    if (_type == EntityType::TYPE_RESOURCE || _type == EntityType::TYPE_COLLECTION_ITEM) {
        updateInternal(info.icon(), true);
    } else {
        updateInternal(DovizudivCoreLoader::getEntityIcon(_type, info.icon(), 0), false);
    }
}

std::string MetagameIconConinater::getUrl(const std::string& icon) const {
    constexpr float SMALL = 78;
    constexpr float MEDIUM = 150;
    // The larger side decides. For a plain icon 150 takes the large file, 100 the small one and 50
    // the tiny one, while 0 counts as small. Market and common icons ignore the size.
    const float size = std::max(_target.x, _target.y);
    if (_options.isMarket) {
        return DovizudivCoreLoader::getMarketIcon(icon);
    }
    if (_isCommon) {
        return DovizudivCoreLoader::getCommonIcon(icon);
    }
    if (_type == EntityType::TYPE_COLLECTION_ITEM) {
        return DovizudivCoreLoader::getCollectionIcon(size >= MEDIUM ? icon + "_big" : icon);
    }
    if (size >= MEDIUM) {
        return DovizudivCoreLoader::getIconUrl(icon);
    }
    return size == 0 || size >= SMALL ? DovizudivCoreLoader::getSmallIconUrl(icon)
                                      : DovizudivCoreLoader::getTinyIconUrl(icon);
}

std::string CollectionIconConinater::getUrl(const std::string& icon) const {
    return DovizudivCoreLoader::getCollectionIcon(icon);
}

}  // namespace game::widgets
