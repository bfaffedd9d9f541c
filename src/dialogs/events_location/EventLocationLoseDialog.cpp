/*
 * Handles a lost event level, offering a retry or a way out. A press is tracked first, then leads
 * to replay or leaveLevel. Both take hold of the level state, close the dialog and only then tell
 * the state what to do. A panel of coins and lives is shown along with the dialog and is held by
 * _livesPanel, so releasing that hold takes it away.
 */
#include "dialogs/events_location/EventLocationLoseDialog.h"

#include "dialogs/events_location/eventLocation.h"
#include "player/M3Repository.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/dialogs/BuyLifesWindowParams.h"
#include "player/dialogs/ILevelState.h"
#include "player/dialogs/openDialog.h"
#include "player/user/M3User.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

void EventLocationLoseDialog::initialize() {
    showEventPoints(*this, *loss().event);
    setTfText("PopupCanvas.tfTitle.tfTitle", services::T::domainText("eventLocationLoseDialog", "title"));
    translate("tfDescr.tfDescr", "txtDescr");
    wireButton("ButtonClose", {}, {this, &EventLocationLoseDialog::onCloseClick});
    wireButton("ButtonRetry", "btnReplay", {this, &EventLocationLoseDialog::onRetryClick});
    showLivesPanel(true);
}

void EventLocationLoseDialog::showLivesPanel(bool isShown) {
    if (!isShown) {
        // Calls may repeat in either direction: hiding twice does no harm, and showing again keeps
        // the panel that is already held.
        _livesPanel.release();
    } else if (!_livesPanel) {
        _livesPanel = widgets::RewardEffectsLayer::getInstance().showCoinsAndLifes(
            {.hideAddButtons = true, .place = std::string(player::EVENT_LEVEL_LOOSE_DIALOG.id)});
    }
}

void EventLocationLoseDialog::updateVisibility(bool visible) {
    NoticeDialog::updateVisibility(visible);
    // A dialog that is closed but still changes its visibility must not bring the panel back.
    showLivesPanel(visible && !closed());
}

void EventLocationLoseDialog::trackClick(std::string_view button) const {
    // The level state is held weakly and may be gone; the click is then tracked with level 0.
    const Ref<player::ILevelState> state = loss().state.lock();
    player::CategoryInterface::buttonClickDialog(button, player::M3Analytics::areaLevel(state ? state->getLevel() : 0));
}

bool EventLocationLoseDialog::onEscapeButtonClicked() {
    if (!closed()) {
        onCloseClick();
    }
    // Reports the key as handled even when the dialog is already closed, so it is not passed on
    // during the closing.
    return true;
}

void EventLocationLoseDialog::onCloseClick() {
    trackClick("btnClose");
    leaveLevel();
}

void EventLocationLoseDialog::onRetryClick() {
    trackClick("btnRetry");
    const player::GameEventData& config = loss().event->eventConfig();
    // A zero-death level, or a loseRollback of 1 or more, is not replayed in place. The level is
    // left, with goesOn set beforehand so that it is already there when finishState runs.
    if (config.getParam_isZeroDeathLevel() || config.getParam_loseRollback() >= 1) {
        player::M3Repository::getInstance().levelResult.goesOn = true;
        leaveLevel();
    } else if (player::M3User::instance().lives().canPlay()) {
        replay();
    } else {
        // Without lives the shop opens on top and this dialog stays. The purchase then calls
        // replay, which closes both.
        const Delegate<void()> afterPurchase(this, &EventLocationLoseDialog::replay);
        player::openDialog(player::SHOP_LIFE_DIALOG, make<player::BuyLifesWindowParams>(afterPurchase), {.top = true});
    }
}

void EventLocationLoseDialog::replay() {
    // The purchase may be reported after this dialog was closed by other means; the level must not
    // restart then.
    if (closed()) {
        return;
    }
    // The strong reference is taken before close(), so the state survives the closing and can be
    // used after it.
    const Ref<player::ILevelState> state = loss().state.lock();
    close();
    player::findDialogManager()->closeWindow(player::SHOP_LIFE_DIALOG.id);
    if (state) {
        state->replayState();
    }
}

void EventLocationLoseDialog::leaveLevel() {
    const Ref<player::ILevelState> state = loss().state.lock();
    close();
    if (state) {
        state->finishState();
    }
}

void EventLocationLoseDialog::close() {
    // Clears the level's result on every way out, since replay and leaveLevel both close through
    // here.
    loss().event->setLevelResult(0, player::UserGameEvent::LevelResult::None);
    showLivesPanel(false);
    services::SoundManager::getInstance()->stopMusic("music_left_5moves", /*fade=*/true);
    NoticeDialog::close();
}

void EventLocationLoseDialog::dispose() {
    // Covers a dialog that is disposed without having been closed; after close() the hold is
    // already empty.
    _livesPanel.release();
    NoticeDialog::dispose();
}

}  // namespace game::dialogs
