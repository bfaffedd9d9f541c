/*
 * Keeps the piggy bank button in step with PiggyBankEventController, which holds all the state. A
 * change event redraws everything through update(), while a tick each second refreshes only the
 * visibility and the timer. Both subscriptions start at initialization and are released on
 * destruction.
 */
#include "widgets/menu/UIPiggyButton.h"

#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/events/PiggyBankEventController.h"
#include "player/time/TimeUtil.h"
#include "services/text/T.h"
#include "shell/Ticker.h"

namespace game::widgets {

using player::PiggyBankEventController;

const ClassInfo& UIPiggyButton::info() {
    static const ClassInfo info = ClassInfo::of<UIPiggyButton, UIButton>("widgets.UIPiggyButton")
                                      .bind(&UIPiggyButton::_colorState, "color_state")
                                      .bind(&UIPiggyButton::_grayState, "gray_state")
                                      .bind(&UIPiggyButton::_tfTimer, "tfTimer")
                                      .bind(&UIPiggyButton::_tfCount, "tfCount");
    return info;
}

void UIPiggyButton::onUIInitialized() {
    _listening = PiggyBankEventController::getInstance().listen(PiggyBankEventController::CHANGE,
                                                                {this, &UIPiggyButton::onEventChange});
    _ticking = shell::Ticker::getInstance().listenSec1({this, &UIPiggyButton::onTick});
    update();
}

void UIPiggyButton::onDesrtoying() {
    _listening.release();
    _ticking.release();
}

// Picks one of the two looks, coloured or grey, and writes either the coin count or the translated
// word for a full bank. A language change also comes here, because that word and the timer depend
// on the language.
void UIPiggyButton::update() {
    const PiggyBankEventController& bank = PiggyBankEventController::getInstance();
    _colorState->setVisible(bank.hasMinimumToBy());
    _grayState->setVisible(!bank.hasMinimumToBy());
    // Sets the visibility and the timer now, so that they needn't wait for the next second. The
    // argument is ignored.
    onTick(0);
    _tfCount->setText(bank.isFull() ? services::T::domainText("piggyBankBuy", "full")
                                    : std::to_string(bank.getCurCount()));
}

void UIPiggyButton::onTick(float /*milliseconds*/) {
    const PiggyBankEventController& bank = PiggyBankEventController::getInstance();
    // The tick comes from the Ticker and goes on while the button is hidden, so the button can
    // show itself again.
    setVisible(bank.isShown());
    _tfTimer->setText(
        player::TimeUtil::formatDynamicDate(bank.getTimeLeft(), services::T::currentLang().value_or("en"), true));
}

void UIPiggyButton::triggered() {
    player::openDialog(player::PIGGY_BANK_BUY_DIALOG);
}

}  // namespace game::widgets
