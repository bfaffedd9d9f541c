/*
 * Holds the common groundwork of dialogs about the chest event, and EventCallDialog, which is
 * built on it. setUp() derives the text keys from the current action type and hides the timer, and
 * addTimer() shows it again if there is an end to count down to. A dialog therefore calls setUp()
 * before addTimer().
 */
#include "dialogs/events_chest/ChestEventDialog.h"

#include <cctype>

#include "platform/tween/Delayed.h"
#include "player/user/M3User.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using player::M3User;
using services::T;

const ClassInfo& ChestEventDialog::info() {
    using Self = ChestEventDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.ChestEventDialog")
                                      .bind(&Self::_buttonClose, "PopupCanvas.ButtonClose")
                                      .bind(&Self::_buttonOk, "PopupCanvas.ButtonOk")
                                      .bind(&Self::_tfSaleDescr, "PopupCanvas.tfSaleDescr.tfSaleDescr")
                                      .bind(&Self::_timerBlock, "PopupCanvas.TimerSaleBlock")
                                      .bind(&Self::_tfTimer, "PopupCanvas.TimerSaleBlock.tfTimer");
    return info;
}

void ChestEventDialog::setUp(const char* templateName, std::string kind, std::string_view descriptionId,
                             std::string_view buttonId) {
    const std::string& type = M3User::instance().chests().actionType();
    // With the kind "eventCall" and an action type "abc", the domain is "eventCallabcDialog", the
    // analytics key "EventCallabcDialog" and the title's id "window_title_abc".
    const std::string domain = std::move(kind) + type + "Dialog";
    _analyticsKey = domain;
    _analyticsKey.front() = static_cast<char>(std::toupper(domain.front()));
    setTemplates({.socialLandscape = templateName});
    setTfText("PopupCanvas.tfTitle.tfTitle", T::domainText(domain, "window_title_" + type));
    _tfSaleDescr->setText(T::domainText(domain, descriptionId));
    _buttonOk->setLabel(T::domainText(domain, buttonId));
    _timerBlock->setVisible(false);
}

void ChestEventDialog::loadImage(const std::string& file) const {
    const std::string folder = "misc/actionsResources/Events/" + M3User::instance().chests().actionType() + "/";
    loadImageToContainer("PopupCanvas.ContainerEventImage", folder + file, "center", "bottom");
}

void ChestEventDialog::addTimer(double expires, Delegate<void()> onEnd) {
    // Without an end time the block stays hidden and onEnd is never called.
    if (expires <= 0) {
        return;
    }
    _timerBlock->setVisible(true);
    _countdown = make<widgets::Countdown>(*_tfTimer, expires, onEnd, [](int seconds) {
        return player::TimeUtil::formatDynamicDate(seconds, shell::ApplicationConfig::getInstance().serverLang());
    });
    if (_countdown->secondsLeft() == 0) {
        // A countdown that starts at zero still has to report its end. The short delay lets the
        // caller's initialize() finish first, since onEnd may close the dialog.
        tween::Delayed::call(0.1, this, [onEnd] { onEnd(); });
    }
}

void ChestEventDialog::close() {
    // Dropped before the base closes, so that the countdown cannot call onEnd, which may be
    // close() itself, on a dialog that is going away.
    _countdown = nullptr;
    DialogWindowScenery::close();
}

void EventCallDialog::initialize() {
    player::UserRewardEvent& event = M3User::instance().chests();
    setUp("PopupEventCall", "eventCall", "eventCallDescription", "continue");
    loadImage("ContainerEventCall.png");
    // Set as soon as the window is built, however it is closed later.
    event.eventCallWindowShowed = true;
    ui::whenClicked(this, _buttonClose, [this] { close(); });
    ui::whenClicked(this, _buttonOk, [this] { close(); });
    // Running out of time closes the dialog just as the two buttons do.
    addTimer(event.expires(), {this, &EventCallDialog::close});
}

}  // namespace game::dialogs
