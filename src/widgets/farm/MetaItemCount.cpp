/*
 * Fills the tiles of farm rewards: two of the classes choose an icon's name and size, with special
 * cases for money, and the third only chooses a template.
 */
#include "widgets/farm/MetaItemCount.h"

#include "farm/model/config/BuildingDO.h"

namespace game::widgets {

void MetaItemCount::construct() {
    ItemCountRewardShop::construct();
    _icon = make<MetagameIconConinater>();
    _icon->targetSize(getIconContainerSize(), getIconContainerSize());
    _iconContainer->addChild(_icon);
}

void MetaItemCount::initIcon(const std::string& iconName) {
    constexpr float COIN_SIZE = 90;
    const bool isMoney = iconName == "farmMoney";
    const float size = isMoney ? COIN_SIZE : getIconContainerSize();
    // Set on each call, so that a tile that showed coins at 90 returns to its own size for the
    // next icon.
    _icon->targetSize(size, size);
    _icon->updateByName(isMoney ? "IconCoinBig" : iconName);
}

void MetaBlockResReward::initIcon(const std::string& iconName) {
    _icon->setIconOptions({.isForceImageLoader = iconName == "farmMoney"});
    _icon->updateByName(iconName == "xp" ? "IconExpBig" : iconName);
}

// The rarity ends the template's name: "clothes" with "epic" gives "BlockClothItem_epic", and
// "collection_item" with "common" gives "BlockColItem_normal".
MetaBlockItemReward::MetaBlockItemReward(std::string_view type, std::string_view rarity)
    : _templateName(type == farm::EntityType::TYPE_CLOTHES ? "BlockClothItem_" : "BlockColItem_") {
    _templateName += rarity == "rare" || rarity == "epic" ? rarity : "normal";
}

void MetaBlockItemReward::construct() {
    ItemCount::construct();
    setTfText("tfQuestion", "?");
}

}  // namespace game::widgets
