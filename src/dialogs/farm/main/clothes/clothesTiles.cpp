/*
 * Builds the tiles of the wardrobe list and keeps a clothing tile in step with the player's skin
 * and inventory. Each construct() runs the base's, builds its template and then fills in named
 * parts, so build() has to come before the lookups. A clothing tile sets its name, picture, rarity
 * and price once, and leaves whatever depends on selection, ownership or wearing to update(),
 * which reads the state afresh from FarmUser.
 */
#include "dialogs/farm/main/clothes/clothesTiles.h"

#include "assets/DovizudivCoreLoader.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/Utf8.h"
#include "player/rewards/Reward.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"
#include "ui/images/IconConinater.h"

namespace game::dialogs {

using services::T;

void MetagameClothesTileBase::showPicture(const std::string& path) const {
    const auto icon = make<ui::IconConinater>();
    icon->targetSize(132, 132);
    icon->updateByUrl(path);
    getContainer("ContainerImage")->addChild(icon);
}

void MetagameClothesTileBack::construct() {
    MetagameClothesTileBase::construct();
    build("ClothesItemBack");
    setName("back");
    setTfText("tfTitle", T::domainText("common", "back"));
    initTouch();
}

void MetagameClothesTileCat::construct() {
    MetagameClothesTileBase::construct();
    build(_isSet ? "SetItemCat" : "ClothesItemCat");
    setName(_subCat);
    setTfText("tfName", _isSet ? T::text("set_" + _subCat) : T::domainText("clothesTab", _subCat));
    // A set "winter" gives "metaGame/icons/skins/winter/set.png", a sub-category "hats" gives
    // "metaGame/icons/skins/categories/hats.png".
    showPicture("metaGame/icons/skins/" + (_isSet ? _subCat + "/set" : "categories/" + _subCat) + ".png");
    initTouch();
}

void MetagameClothesTile::construct() {
    MetagameClothesTileBase::construct();
    build("ClothesItem");
    setName(_item.name);
    setTfText("tfName", T::text(_item.title));
    showPicture(assets::DovizudivCoreLoader::getEntityIcon(_item.type, _item.icon(), 0));
    // An item whose rarity is neither of these two leaves both badges hidden.
    for (const auto& [rarity, path] : {std::pair{"rare", "RareItemBadge"}, {"epic", "EpicItemBadge"}}) {
        setTfText(std::string(path) + ".tfName", utf8::upperCase(T::domainText("common", rarity)));
        getElement(path)->setVisible(_item.params.getParam("rarity").asString() == rarity);
    }
    getButton("ButtonGet")->setLabel(T::domainText("clothesTab", "get"));
    // A price is an entry with a negative quantity: q = -250 labels the button "250". With several
    // such entries the last one decides both the label and the currency icon.
    for (const player::RewardItem& cost : _item.reward.items(player::RewardAction::BUY)) {
        if (cost.q < 0) {
            getButton("ButtonBuy")->setLabel(std::to_string(-cost.q));
            for (const std::string currency : {player::RewardNames::FARM_MONEY, player::RewardNames::COINS}) {
                getElement("ButtonBuy." + currency)->setVisible(cost.itemName == currency);
            }
        }
    }
    update();
}

void MetagameClothesTile::setSelected(bool isSelected) {
    _selected = isSelected;
    update();
}

void MetagameClothesTile::update() const {
    farm::FarmUser& user = farm::FarmUser::instance();
    const bool isOwned = user.skinManager().hasClothesItem(_item);
    const bool isWorn = user.skinManager().isWeared(_item);
    const bool isForSale = _item.params.getParam("buyable").asString() == "buyable";
    getElement("NormalBg")->setVisible(!_selected);
    getElement("NormalSelectedBg")->setVisible(_selected);
    getElement("tfName")->setVisible(_selected);
    // The two ways to get a piece exclude each other through isForSale, and an owned piece shows
    // neither. The dress button doesn't depend on the selection, but a worn piece with
    // "cantTakeOff" loses it, so it can't be undressed from here.
    getElement("ButtonGet")->setVisible(_selected && !isOwned && !isForSale);
    getElement("ButtonBuy")->setVisible(_selected && !isOwned && isForSale);
    getElement("ButtonDress")->setVisible(isOwned && !(isWorn && _item.params.isSet("cantTakeOff")));
    getElement("CheckIconSelected")->setVisible(isWorn);
    getButton("ButtonDress")->setLabel(T::domainText("clothesTab", isWorn ? "undress" : "dress"));
    setAlert(user.inventory().isNewItem(_item));
}

}  // namespace game::dialogs
