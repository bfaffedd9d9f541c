/*
 * Shows the state of the piggy bank in three dialogs: one to buy its coins, one with the rules,
 * and one that plays after a level. All the numbers come from the event controller, and nothing is
 * stored here. The buying dialog redraws itself whenever the controller reports a change, while
 * the other two read the numbers once on opening. The dialog after a level closes on a timer, and
 * its close() passes control back to the opener.
 */
#include "dialogs/offers/piggyBankDialogs.h"

#include <fmt/format.h>

#include "net/ApiConnector.h"
#include "platform/tween/Delayed.h"
#include "player/billing/BillingItem.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/events/PiggyBankEventController.h"
#include "services/scenery/TextStyleHelper.h"
#include "ui/elements/whenClicked.h"
#include "ui/templates/BitmapFontsManager.h"

namespace game::dialogs {

using player::PiggyBankEventController;

namespace {

// Puts a text into a named slot of the skeletal clip, so that it moves with the animation. The
// pivot is centred, which places the middle of the text on the slot's origin. If the clip has no
// such slot, the text is dropped.
void addPiggyText(const animation::SkeletalAnimationClip& clip, std::string_view slotName, Point size,
                  std::string_view text, float fontSize) {
    const auto field = make<display::TextField>(
        size.x, size.y, text, ui::BitmapFontsManager::getInstance().defaultFont(), fontSize, 0xFFD52C);
    // The glow grows with the font: size 80 gives 12 and size 60 gives 9.
    field->setStyle(services::TextStyleHelper::createGlow(fontSize * 0.15F, 0x8D172F));
    field->setAutoScale(true);
    field->alignPivot();
    field->setName(std::string(slotName));
    if (const Ref<display::DisplayObjectContainer> slot = clip.getBoneSlot(slotName)) {
        slot->addChild(field);
    }
}

}  // namespace

void PiggyBankBuyDialog::initialize() {
    translate("tfTitle.tfTitle", "title");
    wireButton("ButtonClose");
    wireButton("ButtonInfo", {}, {this, &PiggyBankBuyDialog::showInfo});
    wireButton("ButtonGet", {}, {this, &PiggyBankBuyDialog::buy});
    // Subscribes before the first update(), and dispose() releases the hold, so no event reaches a
    // disposed dialog.
    _listening = PiggyBankEventController::getInstance().listen(PiggyBankEventController::CHANGE,
                                                                {this, &PiggyBankBuyDialog::onEvent});
    update();
}

void PiggyBankBuyDialog::dispose() {
    _listening.release();
    NoticeDialog::dispose();
}

void PiggyBankBuyDialog::update() {
    const PiggyBankEventController& bank = PiggyBankEventController::getInstance();
    part<display::TextField>("tfPrice.tfDescr").setText(std::to_string(bank.getCurCount()));
    // Three states: full, enough to buy, and too little, where the text names the minimum.
    if (bank.hasMinimumToBy()) {
        translate("tfDescr.tfDescr", bank.isFull() ? "descr_full" : "descr_min");
    } else {
        translate("tfDescr.tfDescr", "descr_no_min", {{std::to_string(bank.getMinCount())}});
    }
    const Ref<player::BillingItem> item = bank.getBillingItem();
    auto& button = part<ui::UIButton>("ButtonGet");
    button.setEnabled(bank.hasMinimumToBy());
    // The price appears only when the item is known and the connection is up. Otherwise the label
    // is the plain common word.
    button.setLabel(item && net::ApiConnector::getInstance().online() ? text("buy", {{item->priceText()}})
                                                                      : services::T::domainText("common", "buy"));
}

void PiggyBankBuyDialog::buy() {
    PiggyBankEventController& bank = PiggyBankEventController::getInstance();
    // A purchase does not close the dialog; the controller's CHANGE events bring it up to date
    // through update().
    bank.hasMinimumToBy() ? bank.buy() : close();
}

void PiggyBankBuyDialog::showInfo() {
    player::openDialog(player::PIGGY_BANK_INFO_DIALOG, nullptr, {.top = true});
}

void PiggyBankInfoDialog::initialize() {
    const PiggyBankEventController& bank = PiggyBankEventController::getInstance();
    ui::whenClicked(this, getButton("TopRightBlock.ButtonClose"), [this] { close(); });
    translate("tfTitle.tfTitle", "title");
    // The parameters are positional, so their order must match the placeholders in the translated
    // text: coins for a level, for a hard level, the minimum and the maximum.
    translate("tfContinue.tfContinue", "text",
              services::T::Params{std::to_string(bank.getLevelCoins()), std::to_string(bank.getHardLevelCoins()),
                                  std::to_string(bank.getMinCount()), std::to_string(bank.getMaxCount())});
    translate("BeansFillBlock.tfDescr", "bonus");
    for (int step = 1; step <= 3; ++step) {
        // Step 1 fills tfTitle_1.tfTitle_1 with the text pic1, and so on up to 3.
        translate(fmt::format("tfTitle_{0}.tfTitle_{0}", step), fmt::format("pic{}", step));
    }
}

void PiggyBankProgressDialog::initialize() {
    constexpr double FULL_SECONDS = 1;
    const PiggyBankEventController& bank = PiggyBankEventController::getInstance();
    auto& clip = part<animation::SkeletalAnimationClip>("animation_AnimBeansFill");
    // Zero means that the level added nothing. The dialog then shows the text for a full bank with
    // its own animation, and closes after one second instead of the clip's length.
    const int earned = bank.lastEarnedCoins();
    addPiggyText(clip, "ContainerCount_1", {100, 90}, "+", 80);
    addPiggyText(clip, "ContainerCount_2", {100, 90}, std::to_string(earned), 80);
    addPiggyText(clip, "ContainerText", {180, 80}, earned > 0 ? std::to_string(bank.getCurCount()) : text("full"), 60);
    clip.gotoAndPlay(earned > 0 ? "AnimBeansFill" : "AnimBeansFull", 1);
    // By the clock rather than the clip's event, so that the level's end goes on whatever happens to the clip.
    tween::Delayed::call(earned > 0 ? clip.getAnimLength("AnimBeansFill") : FULL_SECONDS, this,
                         &PiggyBankProgressDialog::close);
}

void PiggyBankProgressDialog::close() {
    // The callback may drop the last reference to this dialog, and the base close() still has to
    // run after it.
    const Ref<Object> keptDuringCall = refTo(this);
    // Cancels the timer if the dialog is closed early, so that close() is not called a second time
    // by it.
    tween::Delayed::killCallsTo(this, &PiggyBankProgressDialog::close);
    if (const auto opener = std::dynamic_pointer_cast<shell::DialogWindowParams>(_params)) {
        // Emptied before the call, so the level's end continues once even if close() is entered
        // again.
        std::exchange(opener->callback, {})();
    }
    NoticeDialog::close();
}

}  // namespace game::dialogs
