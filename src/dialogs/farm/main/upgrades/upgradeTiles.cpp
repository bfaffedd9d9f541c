#include "dialogs/farm/main/upgrades/upgradeTiles.h"

#include <fmt/format.h>

#include <algorithm>

#include "assets/DovizudivCoreLoader.h"
#include "dialogs/farm/common/DovizudivUpgradeDescriptionHelper.h"
#include "farm/field/BuilderState.h"
#include "farm/field/farmDialogs.h"
#include "farm/field/scenes/upgradeScenes.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "platform/util/Cc.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/RewardManager.h"
#include "services/text/T.h"
#include "shell/Ticker.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using farm::BuildingDO;
using farm::FarmGameConfig;
using services::T;

namespace {

std::vector<UpgradeItemData> newProducts(const BuildingDO& info) {
    if (info.contracts.empty() || info.upgradeDO->contracts.empty()) {
        Cc::error(fmt::format("Error contract config in farm {}, on levels >= {}", info.name, info.level));
        return {};
    }
    std::vector<UpgradeItemData> products;
    for (const farm::ContractData* contract : info.upgradeDO->contracts) {
        if (std::ranges::count(info.contracts, contract) == 0) {
            products.push_back({contract->icon});
        }
    }
    return products;
}

/// The level that the cowshed needs for this animal; 0 if the animal has no such requirement.
int getOpenedLevel(const BuildingDO& animal) {
    const player::GlobalRequirementItem* const shed = animal.requirements.getByType("building");
    return shed ? shed->level : 0;
}

std::vector<UpgradeItemData> newAnimals(const BuildingDO& cowshed) {
    std::vector<UpgradeItemData> items;
    for (const BuildingDO* animal : FarmGameConfig::instance().buildingInfo.getAllWithParentID(cowshed.tag)) {
        if (getOpenedLevel(*animal) == cowshed.level + 1 && !animal->contracts.empty()) {
            items.push_back({animal->contracts.front()->icon});
            items.push_back({animal->name, T::domainText("main_dialog", "factory_" + animal->name)});
        }
    }
    return items;
}

template <class Scene>
void playScene(const Ref<farm::BuildingBase>& building) {
    if (const farm::BuilderState* const state = farm::BuilderState::instance()) {
        state->animations().add(make<Scene>(building));
    }
}

}  // namespace

const ClassInfo& MetagameUpgradeBaseTile::info() {
    static const ClassInfo info =
        ClassInfo::of<MetagameUpgradeBaseTile, UIOrientation>("dialogs.MetagameUpgradeBaseTile")
            .bind(&MetagameUpgradeBaseTile::_tfName, "tfName")
            .bind(&MetagameUpgradeBaseTile::_containerImage, "ContainerImage");
    return info;
}

Ref<MetagameUpgradeBaseTile> MetagameUpgradeBaseTile::create(const Ref<farm::BuildingBase>& building) {
    if (building->isJobFinished()) {
        return make<MetagameUpgradeFinishedTile>(building);
    }
    if (building->isBusy()) {
        return make<MetagameUpgradeProgressTile>(building);
    }
    if (building->canUpgrade()) {
        return make<MetagameUpgradeTile>(building);
    }
    return make<MetagameUpgradeLockedTile>(building);
}

void MetagameUpgradeBaseTile::updateView() {
    _tfName->setText(FarmGameConfig::instance().buildingInfo.getUpgradeTitle(next(), false));
    _containerImage->targetSize(128, 128);
    _containerImage->updateByUrl(assets::DovizudivCoreLoader::getEntityIcon(next().type, next().icon(), 0));
}

// The building that can be upgraded.

const ClassInfo& MetagameUpgradeTile::info() {
    static const ClassInfo info =
        ClassInfo::of<MetagameUpgradeTile, MetagameUpgradeBaseTile>("dialogs.MetagameUpgradeTile")
            .bind(&MetagameUpgradeTile::_requiredCouns, "BlockRequiredBuild_2")
            .bind(&MetagameUpgradeTile::_buttonBuild, "ButtonBuild")
            .bind(&MetagameUpgradeTile::_buttonGo, "ButtonGo")
            .bind(&MetagameUpgradeTile::_priceOfGo, "ButtonGo.Price");
    return info;
}

void MetagameUpgradeTile::updateView() {
    MetagameUpgradeBaseTile::updateView();
    setTfText("tfDescr", DovizudivUpgradeDescriptionHelper::getUpgradeDescription(present(), true));
    _buttonBuild->setLabel(T::domainText("upgradeTab", "upgrade_btn"));
    ui::whenClicked(this, _buttonBuild, [this] { _building->uiUpgradeClick(); });
    updateTilesItems();
    _buttonGo->setLabel(T::domainText("upgradeTab", "upgrade_btn"));
    ui::whenClicked(this, _buttonGo, [this] { playScene<farm::UpgradeOfferTileScanario>(_building); });
    showPrice();
}

/// What costs stars has one button, and all else the other, which leads to the building.
void MetagameUpgradeTile::showPrice() const {
    _requiredCouns->reset();
    _priceOfGo->reset();
    _buttonBuild->reset();
    const bool costsStars = player::RewardManager::existRequirement(next().reward, farm::FarmAction::CREATE,
                                                                    player::RewardNames::FARM_STARS);
    showCreateCosts(next().reward, costsStars ? *_requiredCouns : *_priceOfGo, *_buttonBuild);
    _buttonGo->setVisible(!_buttonBuild->visible());
}

std::vector<UpgradeItemData> MetagameUpgradeTile::getDataList(const BuildingDO& info) {
    if (info.upgradeDO && info.type == farm::EntityType::TYPE_FACTORY) {
        return newProducts(info);
    }
    if (info.type == farm::EntityType::TYPE_BUILDIG && info.tag == "cowshed") {
        return newAnimals(info);
    }
    return {};
}

void MetagameUpgradeTile::updateTilesItems() const {
    constexpr size_t PLACES = 6;
    constexpr float ICON_SIZE = 44;
    const std::vector<UpgradeItemData> items = getDataList(present());
    for (size_t i = 0; i < PLACES; ++i) {
        const std::string block = fmt::format("BlockContainerItem_{}", i);
        getElement(block)->setVisible(i < items.size());
        if (i < items.size()) {
            const auto icon = make<widgets::MetagameIconConinater>();
            icon->targetSize(ICON_SIZE, ICON_SIZE);
            icon->updateByName(items[i].icon);
            getContainer(block + ".ContainerItem")->addChild(icon);
            setTfText(block + ".tfCount", items[i].text);
        }
    }
}

// The upgrade that runs.

const ClassInfo& MetagameUpgradeProgressTile::info() {
    static const ClassInfo info =
        ClassInfo::of<MetagameUpgradeProgressTile, MetagameUpgradeBaseTile>("dialogs.MetagameUpgradeProgressTile")
            .bind(&MetagameUpgradeProgressTile::_boost, "BlockBoost")
            .bind(&MetagameUpgradeProgressTile::_progress, "TimerProgress");
    return info;
}

void MetagameUpgradeProgressTile::updateView() {
    MetagameUpgradeBaseTile::updateView();
    updateTime(false);
    _boost->updateBoost(farm::BUILD_BOOST_ITEMS, _building->timeRemain());
    ui::whenClicked(this, _boost, [this] {
        player::openDialog(farm::BUILD_BOOST_DIALOG, make<farm::MetagameBuildingDialogParams>(_building),
                           {.top = true});
    });
    _listeners.push_back(farm::FarmUser::instance().listen(farm::FarmGameEvent::BLD_BOOSTED,
                                                           {this, &MetagameUpgradeProgressTile::onBoosted}));
    _listeners.push_back(shell::Ticker::getInstance().listenSec1({this, &MetagameUpgradeProgressTile::onTick}));
}

void MetagameUpgradeProgressTile::dispose() {
    _listeners.clear();
    MetagameUpgradeBaseTile::dispose();
}

void MetagameUpgradeProgressTile::updateTime(bool animate) const {
    const int secondsLeft = _building->timeRemain();
    _progress->show(secondsLeft, _building->data().getStageLengthWEffects(), animate);
    _boost->setPrice(FarmGameConfig::instance().buildingTimePrice.boostPrice(secondsLeft, present().reward));
}

void MetagameUpgradeProgressTile::onTick(float /*milliseconds*/) {
    if (!disposed()) {
        updateTime(true);
    }
}

void MetagameUpgradeProgressTile::onBoosted(events::Event& /*event*/) {
    if (!disposed()) {
        _boost->updateBoost(farm::BUILD_BOOST_ITEMS, _building->timeRemain());
        updateTime(true);
    }
}

// The upgrade that is over, and the one that can't begin.

void MetagameUpgradeFinishedTile::updateView() {
    MetagameUpgradeBaseTile::updateView();
    setTfText("tfDescr", T::domainText("upgradeTab", "finish_descr"));
    ui::UIButton* const button = getButton("ButtonEnd");
    button->setLabel(T::domainText("builder", "finish"));
    ui::whenClicked(this, button, [this] { playScene<farm::UpgradeFinishTileScanario>(_building); });
}

void MetagameUpgradeLockedTile::updateView() {
    MetagameUpgradeBaseTile::updateView();
    setTfText("tfDescr", getLockReason());
}

std::string MetagameUpgradeLockedTile::getLockReason() const {
    if (std::string reason = DovizudivUpgradeDescriptionHelper::getUpgradeLockReason(next()); !reason.empty()) {
        return reason;
    }
    // The text names what has to be built first, which for a placeholder is the building itself.
    return T::domainText("upgradeTab", "locked", {{T::text(present().title)}});
}

}  // namespace game::dialogs
