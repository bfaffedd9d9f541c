/*
 * Shows the contract a factory is running as a yield of water, with the time left, the price of a
 * boost and an upgrade button. `initialize` needs a factory with a contract, and then subscribes
 * to a tick each second and to the factory's boost event. Both lead to `updateTime`, which redraws
 * the dialog or closes it when the contract is over. The boost buttons only pass the click on to
 * the factory, and the result comes back through the event.
 */
#include "dialogs/farm/buildings/DovizudivWellDialog.h"

#include <algorithm>

#include "farm/field/farmDialogs.h"
#include "farm/model/FactoryEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmEffectsManager.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"
#include "shell/Ticker.h"
#include "widgets/rewards/timesText.h"

namespace game::dialogs {

const ClassInfo& DovizudivWellDialog::info() {
    using Self = DovizudivWellDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.DovizudivWellDialog")
                                      .bind(&Self::_boost, "PopupCanvas.Boost")
                                      .bind(&Self::_buttonUpgrade, "PopupCanvas.ButtonUpgrade")
                                      .bind(&Self::_progressBar, "PopupCanvas.TimerProgress.StorageProgressBar");
    return info;
}

void DovizudivWellDialog::initialize() {
    DovizudivRequiredBaseDialog::initialize();
    _factory = std::dynamic_pointer_cast<farm::FactoryBase>(params(farm::WELL_DIALOG).build);
    // `waterAmount` reads the contract's data and the first record of the queue, so it must not be
    // reached without a contract.
    if (!_factory || !_factory->contractData()) {
        close();
        return;
    }
    translate(TITLE, "title");
    translate("tfDescr.tfDescr", "desc");
    translate("tfUpgrade.tfUpgrade", "upgrade");
    setTfText("PopupCanvas.tfCount.tfCount", widgets::timesText(waterAmount()));
    // The three buttons share one action, always for the contract at index 0.
    for (const char* const button : {"Boost.ButtonBuy", "Boost.ButtonBuyBooster", "Boost.ButtonBuyVideo"}) {
        onClick(button, "SpeedUpClick", [this] { _factory->boostContractWDialog(0); });
    }
    _buttonUpgrade->updateLevel(*_factory);
    onClick("ButtonUpgrade", "UpgradeClick", [this] {
        if (_factory->uiUpgradeClick()) {
            close();
        }
    });

    // The full width has to be read before the first `updateTime` shrinks the bar, because each
    // later width is a share of it.
    _batWidth = _progressBar->width();
    _listeners.push_back(shell::Ticker::getInstance().listenSec1({this, &DovizudivWellDialog::updateTime}));
    _listeners.push_back(
        _factory->events().listen(farm::FactoryEvent::CONTRACT_BOOSTED, {this, &DovizudivWellDialog::onBoosted}));
    _boost->updateBoost(farm::CONTRACT_BOOST_ITEMS, _factory->contractTimeRemain());
    updateTime();
}

void DovizudivWellDialog::onPostResize(int /*width*/, int /*height*/) {
    // A resize may come when the opener's object was no factory, and `_factory` is null.
    if (_factory) {
        updateTime();
    }
}

int DovizudivWellDialog::waterAmount() const {
    constexpr const char* FINISH = player::RewardAction::FINISH;
    const player::RewardData& yield = _factory->contractData()->reward;
    // The bonus from the farm's effects is optional and is added to the plain yield: 10 with a
    // bonus of 2 shows 12.
    const auto bonus = farm::FarmEffectsManager::rewardEffect(_factory->contracts().front().effects, yield, FINISH);
    return player::RewardManager::getQuantity(yield, FINISH, "water") +
           (bonus ? player::RewardManager::getQuantity(*bonus, FINISH, "water") : 0);
}

void DovizudivWellDialog::updateTime(float /*milliseconds*/) {
    if (closed()) {
        return;
    }
    const int seconds = _factory->contractTimeRemain();
    // These tests guard the calls below, which dereference the active contract and its data.
    if (seconds == 0 || _factory->disposed() || !_factory->activeContractData()) {
        close();
        return;
    }
    const auto total = static_cast<float>(_factory->activeContract()->getStageLengthWEffects());
    // The bar fills as time passes but doesn't drop below a tenth: with 40 of 100 seconds left it
    // is at 0.6, and with 95 left 0.05 is raised to 0.1.
    _progressBar->setWidth(_batWidth * (total > 0 ? std::clamp(1 - seconds / total, 0.1F, 1.0F) : 1));
    setTfText("PopupCanvas.tfTimer.tfTimer", player::TimeUtil::formatHMS(seconds, true));
    _boost->setPrice(farm::FarmGameConfig::instance().contractTimePrice.boostPrice(
        seconds, _factory->activeContractData()->boostReward()));
}

void DovizudivWellDialog::onBoosted(events::Event& /*event*/) {
    _boost->updateBoost(farm::CONTRACT_BOOST_ITEMS, _factory->contractTimeRemain());
    // Shows the shortened time without waiting for the next tick, and closes the dialog at once if
    // the boost has finished the contract.
    updateTime();
}

}  // namespace game::dialogs
