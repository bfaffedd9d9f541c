/*
 * Builds the countdown bubbles and keeps their text and bar up to date. The constructor picks a
 * template by the best offer at that moment, construct() builds it, and updateTime() then fills it
 * in. The crop and factory variants reuse this with other templates and add a name or an icon.
 * construct() must come before updateTime(), which needs the bar's full width.
 */
#include "farm/field/overlays/BuildTimerUI.h"

#include <algorithm>

#include "farm/field/objects/FactoryBase.h"
#include "farm/field/overlays/bubbleIcon.h"
#include "platform/tween/Delayed.h"
#include "player/time/TimeUtil.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"
#include "widgets/rewards/timesText.h"

namespace game::farm {

namespace {

constexpr float TIMER_ICON_SIZE = 78;

}  // namespace

BuildTimerUI::BuildTimerUI(BuildingBase& building)
    : BuildTimerUI(building, BUILD_BOOST_ITEMS, building.timeRemain(),
                   {"SpeedUpBoosterTimer", "SpeedUpVideoTimer", "SpeedUpTimer"}) {}

BuildTimerUI::BuildTimerUI(BuildingBase& building, BoostItems items, int secondsLeft, Templates templates)
    : _bld(building), _boosterName(items.booster) {
    const BoostInfo boost(items, secondsLeft);
    _boosterCount = boost.inventoryCount();
    _templateName = boost.offer() == BoostInfo::Offer::Booster ? templates.withBooster
                    : boost.offer() == BoostInfo::Offer::Video ? templates.withVideo
                                                               : templates.withCoins;
}

void BuildTimerUI::construct() {
    UIConstructor::construct();
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::UI, _templateName));
    // Read before updateTime() first changes it, as this is the width of a full bar.
    _timerBarWidth = getElement("TimerProgressBar")->width();
    // A positive count means that the booster template was chosen, so its count and icon are there
    // to fill.
    if (_boosterCount > 0) {
        setTfText("ButtonBuy.tfCount", widgets::timesText(_boosterCount));
        bubbleIcon(*this, "ButtonBuy.ContainerImage", TIMER_ICON_SIZE).updateByName(_boosterName);
    }
    // Virtual, so a crop's bubble also gets its name here.
    onLangChanged();
}

void BuildTimerUI::onLangChanged() {
    if (ui::UIButton* const button = getButtonBuy()) {
        button->setLabel(services::T::domainText("builder", "speedup"));
    }
}

void BuildTimerUI::updateTime(int secondsLeft, int secondsTotal) {
    constexpr float NARROWEST_BAR = 12;
    // Skips the redraw while the second is unchanged. The first call always draws, since nothing
    // is stored yet.
    if (std::exchange(_shownSeconds, secondsLeft) == secondsLeft) {
        return;
    }
    setTfText("tfTimer", player::TimeUtil::formatHMS(secondsLeft, true));
    // A total of 0 gives a full bar instead of a division by zero.
    const float left = secondsTotal > 0 ? static_cast<float>(secondsLeft) / static_cast<float>(secondsTotal) : 0;
    const float done = std::clamp(1 - left, 0.0F, 1.0F);
    // The bar never gets narrower than 12. At full width 112, with 30 of 120 seconds left, 0.75 is
    // done and the width is 0.75 * 100 + 12 = 87.
    getElement("TimerProgressBar")->setWidth(done * (_timerBarWidth - NARROWEST_BAR) + NARROWEST_BAR);
}

void BuildTimerUI::hideOnCreate() {
    setVisible(false);
    tween::Delayed::call(2.5, this, &BuildTimerUI::showDelayedOnCreate);
}

void BuildTimerUI::showDelayedOnCreate() {
    // Drops the pending call when a lesson shows the bubble early.
    tween::Delayed::killCallsTo(this, &BuildTimerUI::showDelayedOnCreate);
    setVisible(true);
}

ContractTimerCropUI::ContractTimerCropUI(const ContractData& contract, FactoryBase& crop)
    : BuildTimerUI(crop, CONTRACT_BOOST_ITEMS, crop.contractTimeRemain(),
                   {"BuildTimerTooltipBooster", "BuildTimerTooltipVideo", "BuildTimerTooltip"}),
      _contract(contract) {}

void ContractTimerCropUI::onLangChanged() {
    BuildTimerUI::onLangChanged();
    setTfText("tfName", services::T::text(_contract.title));
}

void ContractTimerUI::updateContractIcon(const std::string& icon) {
    if (_currentIcon != icon) {
        _currentIcon = icon;
        bubbleIcon(*this, "ContainerImage", TIMER_ICON_SIZE).updateByName(icon);
    }
}

}  // namespace game::farm
