/*
 * Shows what a building's next level brings and costs, and starts the construction when its
 * requirements are met. `initialize` finds the building and its `_upgInfo`, wires the buttons and
 * ends with `refresh`, which compares the cost with the player's current coins and stars.
 * `refresh` runs again when the farm money changes and when the coin shop closes, so the amounts
 * are not stored here. `onBildClick` checks the requirements once more before it starts the build.
 */
#include "dialogs/farm/buildings/DovizudivBuildBuyDialog.h"

#include <fmt/format.h>

#include "dialogs/farm/common/DovizudivUpgradeDescriptionHelper.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/tasks/FarmTaskManagerModule.h"
#include "farm/model/user/FarmUser.h"
#include "player/UIEvent.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"
#include "player/user/User.h"

namespace game::dialogs {

using farm::FarmAction;
using player::RewardManager;
using player::RewardNames;
using services::T;

const ClassInfo& DovizudivBuildBuyDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<DovizudivBuildBuyDialog, DialogWindowScenery>("dialogs.DovizudivBuildBuyDialog")
            .bind(&DovizudivBuildBuyDialog::_icon, "PopupCanvas.ContainerImage")
            .bind(&DovizudivBuildBuyDialog::_buttonBuild, "PopupCanvas.ButtonBuild");
    return info;
}

void DovizudivBuildBuyDialog::initialize() {
    DovizudivRequiredBaseDialog::initialize();
    _building = std::dynamic_pointer_cast<farm::BuildingBase>(params(farm::BUILD_BUY_DIALOG).build);
    // Null when the object is no building or has no next level. The dialog then closes before
    // anything is wired, and `close` has to cope with the null.
    _upgInfo = _building ? _building->infoView().upgradeDO : nullptr;
    if (!_upgInfo) {
        close();
        return;
    }
    const T::Params level{std::to_string(_upgInfo->viewLevel())};
    part<display::TextField>(TITLE).setText(T::text(_upgInfo->title, level));
    setTfText("PopupCanvas.tfDescr.tfDescr",
              DovizudivUpgradeDescriptionHelper::getUpgradeDescription(_building->infoView(), true));
    const auto tasks =
        player::User::instance().tasks().getModule<farm::FarmTaskManagerModule>()->getActiveTasksForEntity(*_upgInfo);
    // Of several active tasks for this level, only the first is named.
    if (!tasks.empty()) {
        setTfText("PopupCanvas.tfQuestTitle.tfQuestTitle", T::text(tasks.front()->config->title, level));
    }
    _icon->targetSize(190, 190);
    _icon->updateDO(*_upgInfo);

    // Clearing is tested before the level, so it keeps its own label at any level. Otherwise level
    // 3 gets "build" with its number, and level 1 gets "build_first".
    _buttonBuild->setLabel(DovizudivUpgradeDescriptionHelper::isClearing(*_upgInfo) ? text("clear")
                           : _upgInfo->viewLevel() > 1                              ? text("build", level)
                                                                                    : text("build_first"));
    _buttonBuild->takesDoubleClicks = false;
    onClick("ButtonBuild", "BildClick", [this] { onBildClick(); });
    // The shop's result doesn't matter, since `refresh` reads the balance again either way.
    const auto onShopClosed = [this](bool /*success*/, const auto& /*item*/) { refresh(); };
    // The cost blocks exist twice, on their own and inside "BlockCoinsStars". Both sets are wired,
    // because `refresh` decides later which of them is seen.
    for (const std::string blocks : {"", "BlockCoinsStars."}) {
        translate(blocks + "BlockGetStars.tfNoStars", "no_stars");
        wireButton(
            blocks + "BlockGetCoins.ButtonBuy", "buy_money", Delegate<void()>::closure(this, [this, onShopClosed] {
                farm::showFarmCoinsShop(player::ShopCoinsWindowParams::CloseCallback::closure(this, onShopClosed));
            }));
    }
    // Only changes of farm money are heard, not those of stars. `onDesrtoying` releases the hold.
    _hearingTheUser = farm::FarmUser::instance().listen(
        farm::FarmGameEvent::FARM_MONEY_CHANGED,
        Delegate<void(events::Event&)>::closure(this, [this](events::Event&) { refresh(); }));
    refresh();
}

void DovizudivBuildBuyDialog::refresh() {
    // The shop's callback may come after this dialog has closed.
    if (closed() || disposed()) {
        return;
    }
    const bool costsMoney =
        RewardManager::existRequirement(_upgInfo->reward, FarmAction::CREATE, RewardNames::FARM_MONEY);
    const bool costsStars =
        RewardManager::existRequirement(_upgInfo->reward, FarmAction::CREATE, RewardNames::FARM_STARS);
    // At most one of the three is visible: the combined block for a cost in both currencies, a
    // single one for one currency, and none if neither is required.
    part("BlockCoinsStars").setVisible(costsMoney && costsStars);
    part("BlockGetCoins").setVisible(costsMoney && !costsStars);
    part("BlockGetStars").setVisible(costsStars && !costsMoney);

    // The prefix picks the set to fill. Both of its blocks are filled, even if one is hidden.
    const std::string blocks = costsMoney && costsStars ? "BlockCoinsStars." : "";
    const farm::FarmUser& user = farm::FarmUser::instance();
    showCost(blocks + "BlockGetCoins", RewardNames::FARM_MONEY, user.farmMoney(), "ButtonBuy");
    showCost(blocks + "BlockGetStars", RewardNames::FARM_STARS, user.farmStars(), "tfNoStars");
    // The active state is the button's grey look, hence the negation: it is set while something is
    // lacking. The button can still be tapped then.
    _buttonBuild->setActive(!RewardManager::getInstance().checkRequirements(
        RewardManager::getRequirements(_upgInfo->reward, FarmAction::CREATE)));
}

void DovizudivBuildBuyDialog::showCost(const std::string& block, const char* currency, int have,
                                       std::string_view remedy) const {
    const int need = RewardManager::getRequirementQuantity(_upgInfo->reward, FarmAction::CREATE, currency);
    auto& count = part<display::TextField>(block + ".tfCount");
    // With 50 of 80 the text is "50/80" in red and the remedy is shown; from 80 on, the check mark
    // takes its place.
    count.setText(fmt::format("{}/{}", have, need));
    count.setColor(have < need ? 0xFF0000 : 0xFFD52C);
    part(block + ".CheckIconSelected").setVisible(have >= need);
    part(fmt::format("{}.{}", block, remedy)).setVisible(have < need);
}

void DovizudivBuildBuyDialog::onBildClick() {
    // The balance may have changed since the last `refresh`, and the button's look blocks nothing,
    // so this test decides. If it fails, the dialog stays open.
    if (RewardManager::getInstance().checkRewardRequirements(_upgInfo->reward, FarmAction::CREATE)) {
        _building->startBuild();
        close();
    }
}

void DovizudivBuildBuyDialog::close() {
    // Only missing stars send the event; missing coins alone don't. The test of `closed` comes
    // before the base call, so that closing again doesn't send it twice.
    if (_upgInfo && !closed() &&
        !RewardManager::getInstance().checkRewardRequirement(_upgInfo->reward, FarmAction::CREATE,
                                                             RewardNames::FARM_STARS)) {
        eventDispatcher().dispatchEvent(player::UIEvent(player::UIEvent::SHOW_RETURN_ARROW));
    }
    DovizudivRequiredBaseDialog::close();
}

}  // namespace game::dialogs
