/*
 * Shows the time left of a running construction or factory contract, and offers to shorten it for
 * coins, a booster or a video. `initialize` takes the job, chooses the template, fills the texts
 * and joins the juggler; from then on `advanceTime` redraws the time and the price, and closes the
 * dialog when the job is gone. The contract dialog replaces only the hooks that deal with the job,
 * and these rely on `takeJob` having run and on `isJobGone` being false. `_boostInfo` holds the
 * current offer and exists only once `initialize` has found a live job.
 */
#include "dialogs/farm/buildings/DovizudivBuildBoostDialog.h"

#include "display/tree/Scenery.h"
#include "farm/field/farmDialogs.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/user/FarmUser.h"
#include "player/time/TimeUtil.h"
#include "ui/elements/whenClicked.h"
#include "widgets/rewards/timesText.h"

namespace game::dialogs {

using farm::FarmGameConfig;
using player::TimeUtil;
using services::T;

const ClassInfo& DovizudivBuildBoostDialog::info() {
    using Self = DovizudivBuildBoostDialog;
    // The booster's image is optional because it is used only with the template that `initialize`
    // sets for offers other than coins.
    static const ClassInfo info =
        ClassInfo::of<Self, DialogWindowScenery>("dialogs.DovizudivBuildBoostDialog")
            .bind(&Self::_timerBar, "PopupCanvas.TimerProgress")
            .bind(&Self::_icon, "PopupCanvas.BlockResIcon.ContainerImage")
            .bind(&Self::_buttonBoosterImage, "PopupCanvas.ButtonBooster.ContainerImage", ClassInfo::Need::Optional);
    return info;
}

DovizudivBuildBoostDialog::DovizudivBuildBoostDialog(std::string analyticsKey, farm::BoostItems items)
    : DovizudivRequiredBaseDialog("PopupBoosterSpeedUpNormal", "metagameBoostDialog", std::move(analyticsKey)),
      _items(items) {}

void DovizudivBuildBoostDialog::initialize() {
    takeJob();
    // The job may already be over when the dialog opens. Returning here leaves `_boostInfo` empty
    // and the dialog outside the juggler, so `advanceTime` doesn't run without a job.
    if (isJobGone()) {
        close();
        return;
    }
    _boostInfo.emplace(_items, timeRemain());
    if (_boostInfo->offer() != farm::BoostInfo::Offer::Coins) {
        setTemplates({.socialLandscape = "PopupBoosterSpeedUp"});
        onClick("ButtonVideo", "free", "VideoClick", [this] {
            _video.watchVideo(_boostInfo->videoBillingItem(), {this, &DovizudivBuildBoostDialog::onSuccessVideo});
        });
        getButtonBooster()->takesDoubleClicks = false;
        ui::whenClicked(this, getButtonBooster(), [this] { onBoosterClick(); });
        _buttonBoosterImage->targetSize(78, 78);
        _buttonBoosterImage->updateByName(_items.booster);
    }
    DovizudivRequiredBaseDialog::initialize();
    translate(TITLE, "title");
    part("ButtonBuy").takesDoubleClicks = false;
    onClick("ButtonBuy", "buttonSpeedup", "SpeedUpClick", [this] { onBuyClick(); });
    _timerBar->setBarName("StorageProgressBar");
    _icon->targetSize(150, 150);
    showJob();
    updateTime();
    // Joining comes last, since `advanceTime` reads `_boostInfo` and `_timerBar`, which are set up
    // above.
    display::Scenery::current->juggler.add(this);
}

void DovizudivBuildBoostDialog::completeTweenOpen() {
    DovizudivRequiredBaseDialog::completeTweenOpen();
    dispatchEventWith(OPEN_COMPLETE);
}

void DovizudivBuildBoostDialog::onPostResize(int /*width*/, int /*height*/) {
    // A live job has at least one second left, so 0 differs from its remaining time and the next
    // `advanceTime` draws the bar again.
    _shownSeconds = 0;  // the rebuild has filled the bar
}

void DovizudivBuildBoostDialog::close() {
    // `advanceTime` itself calls `close` when the job is gone; leaving the juggler keeps later
    // ticks from coming back to it.
    leaveJuggler();
    DovizudivRequiredBaseDialog::close();
}

void DovizudivBuildBoostDialog::dispose() {
    leaveJuggler();
    DovizudivRequiredBaseDialog::dispose();
}

ui::UIButton* DovizudivBuildBoostDialog::getTutorialTarget() const {
    return getButtonBooster() && getButtonBooster()->visible() ? getButtonBooster() : &part<ui::UIButton>("ButtonBuy");
}

void DovizudivBuildBoostDialog::tutorialState() {
    DovizudivRequiredBaseDialog::tutorialState();
    _tutorial = true;
    updateTime();  // the lesson's price
}

// The time.

/// The building counts down twice a second, and also when a boost has been answered.
void DovizudivBuildBoostDialog::advanceTime(float /*time*/) {
    // This test comes first because everything below reads the building and `_boostInfo`.
    if (isJobGone()) {
        close();
        return;
    }
    // The two counts may differ while the building is locked, so the offer is rebuilt only after
    // that. The buttons show it at the next `updateTime`.
    const int owned = farm::FarmUser::instance().inventory().getCountName(_items.booster);
    if (owned > _boostInfo->inventoryCount() && !_building->isLocked()) {
        _boostInfo.emplace(_items, timeRemain());  // the booster was refused, so the player still has it
    }
    if (timeRemain() != _shownSeconds) {
        updateTime();
    }
}

void DovizudivBuildBoostDialog::updateTime() {
    _shownSeconds = timeRemain();
    // A double keeps the division below from being an integer one: with 30 of 120 seconds left,
    // the bar stands at 0.75. If more than the total is left it stays at 0, and a total of 0 shows
    // it full.
    const double total = timeTotal();
    setTfText("PopupCanvas.ButtonBuy.tfPrice", std::to_string(_tutorial ? 0 : getBoostPrice()));
    setTfText("PopupCanvas.tfTimer.tfTimer", TimeUtil::formatHMS(_shownSeconds, true));
    _timerBar->setProgress(total > 0 ? std::max(0.0, 1 - _shownSeconds / total) : 1, false);
    updateBoosterButtons();
}

// Boosters and videos.

void DovizudivBuildBoostDialog::updateBoosterButtons() {
    ui::UIButton* const buttonBooster = getButtonBooster();
    // The template for coins alone has no booster button, and then there is nothing to update.
    if (!buttonBooster) {
        return;
    }
    const farm::BuildingDO* const booster = FarmGameConfig::instance().buildingInfo.getByName(_items.booster);
    const int boosterTime = booster ? booster->params.getParam("boosterTime").asInt() : 0;
    // With a `boosterTime` of 300 and 240 seconds left, the boost finishes the job, and the key
    // becomes "boosterTextFinish" or "videoTextFinish". The video uses the booster's time too,
    // because both go through `useBoost`.
    const bool finishes = boosterTime >= timeRemain();
    const bool isVideo = _boostInfo->offer() == farm::BoostInfo::Offer::Video;
    part("ButtonVideo").setVisible(isVideo);
    buttonBooster->setVisible(!isVideo);
    buttonBooster->setLabel(finishes ? text("buttonSpeedup") : T::domainText("builder", "speedup"));
    buttonBooster->setTfText("tfCount", widgets::timesText(_boostInfo->inventoryCount()));
    translate("tfSpeedUpAdd.tfSpeedUpAdd",
              std::string(isVideo ? "videoText" : "boosterText") + (finishes ? "Finish" : ""),
              {{TimeUtil::secondToString(boosterTime)}});
}

void DovizudivBuildBoostDialog::onBoosterClick() {
    // A locked building would ignore the booster.
    if (_boostInfo->inventoryCount() < 1 || _building->isLocked()) {
        return;
    }
    farm::CategoryMetagame::trackDialog("BoosterClick");
    // In the lesson the click takes the path of the coin button, which passes `_tutorial` on, and
    // `_boostInfo` is not touched.
    if (_tutorial) {
        onBuyClick();
        return;
    }
    _boostInfo->useInventory();
    useBoost();
    // Only the buttons are redrawn here; the timer and the price follow in `advanceTime` once the
    // remaining time has changed.
    updateBoosterButtons();
}

void DovizudivBuildBoostDialog::onSuccessVideo(const player::BillingApiSuccessData& /*data*/) {
    // The dialog can close by itself while the video is playing, so the job and the offer are used
    // only if it is still open.
    if (!closed()) {
        useBoost();
        _boostInfo->useVideo();
        updateBoosterButtons();
    }
}

// A construction.

void DovizudivBuildBoostDialog::takeJob() {
    // A cast that doesn't fit gives null, which `isJobGone` reports as a job that is gone.
    _building = std::dynamic_pointer_cast<farm::BuildingBase>(params(farm::BUILD_BOOST_DIALOG).build);
}

bool DovizudivBuildBoostDialog::isJobGone() const {
    // The order matters: the null test guards the calls after it. A false result also promises
    // `getBoostPrice` and `showJob` an `upgradeInfo` they can dereference.
    return !_building || _building->disposed() || !_building->data().upgradeInfo || timeRemain() < 1;
}

int DovizudivBuildBoostDialog::getBoostPrice() const {
    return FarmGameConfig::instance().buildingTimePrice.boostPrice(timeRemain(),
                                                                   _building->data().upgradeInfo->boostReward());
}

void DovizudivBuildBoostDialog::showJob() {
    const farm::BuildingDO& next = *_building->data().upgradeInfo;
    translate("tfDescr.tfDescr", "timerText");
    translate("tfSpeedUp.tfSpeedUp",
              _building->isCompletedBuilding() ? "description_upgrade" : "description_construction");
    setTfText("PopupCanvas.BlockResIcon.tfContinue", T::text(next.title));
    _icon->updateDO(next);
}

void DovizudivBuildBoostDialog::onBuyClick() {
    // If the boost doesn't go through, the dialog stays open and the opener's callback is not run.
    if (_building->uiBoostBuild(_tutorial)) {
        params(farm::BUILD_BOOST_DIALOG).callback();
        close();
    }
}

// A contract.

void DovizudivBoostContractDialog::takeJob() {
    const farm::MetagameBoostDialogParams& job = params(farm::BOOST_CONTRACT_DIALOG);
    // Both pointers are set, because the shared code of the base class, such as its lock test,
    // works on `_building`.
    _building = _factory = std::dynamic_pointer_cast<farm::FactoryBase>(job.build);
    _index = job.index;
    _contract = _factory ? _factory->activeContractData() : nullptr;
}

/// Every reply replaces the records of the queue, so the contract is known by its place and its kind.
bool DovizudivBoostContractDialog::isJobGone() const {
    // The subtraction gives the active record's place in the queue. When the second record becomes
    // active it yields 1, so a dialog opened for `_index` 0 closes even if both contracts are of
    // the same kind. Comparing the data first rules out a missing active contract before its place
    // is computed.
    return !_contract || _factory->disposed() || _factory->activeContractData() != _contract ||
           _factory->activeContract() - _factory->contracts().data() != _index || timeRemain() < 1;
}

int DovizudivBoostContractDialog::getBoostPrice() const {
    return FarmGameConfig::instance().contractTimePrice.boostPrice(timeRemain(), _contract->boostReward());
}

void DovizudivBoostContractDialog::showJob() {
    translate("tfDescr.tfDescr", "timerTextContract");
    setTfText("PopupCanvas.tfSpeedUp.tfSpeedUp", T::domainText("boostContractDialog", "description"));
    setTfText("PopupCanvas.BlockResIcon.tfContinue", T::text(_contract->title));
    _icon->updateByName(_contract->icon);
}

void DovizudivBoostContractDialog::onBuyClick() {
    // Unlike the purchase for a construction, this closes the dialog without looking at a result.
    _factory->boostContract(_index, _tutorial);
    close();
}

}  // namespace game::dialogs
