/*
 * Shows the reward of an event and claims it from the server before the closing is played. A tap
 * arrives in startClose(), which sends the completion; the reply then closes the dialog at once,
 * shows what was drawn, or hands over to the base. _isClaimed carries the outcome to the second
 * tap and to completeTweenClose().
 */
#include "dialogs/events/EventRewardDialog.h"

#include "dialogs/events_location/eventLocation.h"
#include "player/M3Repository.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/RewardManager.h"
#include "services/text/T.h"

namespace game::dialogs {

void EventRewardDialog::initialize() {
    // Stored before the base initialises, since the overrides initTexts() and getRewardDrop() read
    // it.
    _event = params(player::EVENT_REWARD_DIALOG).event;
    DovizudivRewardDialog::initialize();
}

void EventRewardDialog::initTexts() {
    DovizudivRewardDialog::initTexts();
    setTfText("RewardBlockTop.tfTitle.tfTitle", services::T::domainText("eventRewardDialog", "title"));
    setTfText("PopupCanvas.tfDescr.tfDescr", description());
}

std::string EventRewardDialog::description() const {
    const auto& me = _event->leaderboardMe();
    if (!_event->eventConfig().isTournamentEvent() || !me) {
        return services::T::domainText("eventRewardDialog", "description");
    }
    // The sign of rewardLeague picks the text: 1 gives "placeUp", -1 "placeDown" and 0 "place".
    // The position is filled into it.
    const char* const id = me->rewardLeague > 0 ? "placeUp" : me->rewardLeague < 0 ? "placeDown" : "place";
    return services::T::domainText("eventRewardDialog", id, {{std::to_string(me->position)}});
}

player::RewardResults EventRewardDialog::getRewardDrop() const {
    // Stays empty outside tournaments and when the leaderboard has no entry for the player.
    player::CompareDictionary place;
    if (const auto& me = _event->leaderboardMe(); me && _event->eventConfig().isTournamentEvent()) {
        place = me->rank();
    }
    return player::RewardManager::getPromise(_event->config->reward, player::RewardAction::FINISH, 1, place);
}

void EventRewardDialog::startClose() {
    if (_isClaimed) {  // the second tap, after a surprise was opened
        DovizudivRewardDialog::startClose();
        return;
    }
    if (!_event->completed() || _event->finished()) {
        close();  // nothing would be sent, and so no reply would come
        return;
    }
    _claiming = player::holdWaitScreen();
    _event->sendComplete({this, &EventRewardDialog::onEventSendCompleteResponse});
}

void EventRewardDialog::onEventSendCompleteResponse(const Value& reply) {
    _claiming.release();
    // The dialog may have been closed while the request was under way.
    if (closed()) {
        return;
    }
    // Set before the dialog closes, because completeTweenClose() leaves the location only after a
    // successful claim.
    _isClaimed = !reply.has("error");
    if (!_isClaimed) {
        close();
    } else if (const Value& drawn = reply["response"]["rewardsList"];
               drawn.isMap() && player::getItemQuantity(getRewardDrop(), player::RewardNames::SURPRISE) > 0) {
        openSurprise(drawn);
    } else {
        DovizudivRewardDialog::startClose();
    }
}

// Replaces the shown items with the drawn ones and waits for touch again. The next tap finds
// _isClaimed set, so startClose() sends nothing more.
void EventRewardDialog::openSurprise(const Value& drawn) {
    player::RewardResults rewards;
    for (const auto& [name, count] : drawn.entries()) {
        rewards.push_back({.itemName = name, .quantity = count.asInt()});
    }
    endPopIn(part("ContainerItems"));
    initRewards(rewards);
    showContainer();
    initTouch();
}

void EventRewardDialog::close() {
    _claiming.release();
    // Lets the map offer the reward again if it was not claimed.
    _event->rewardDialogStacked = false;
    DovizudivRewardDialog::close();
}

void EventRewardDialog::completeTweenClose() {
    const player::GameEventData& config = _event->eventConfig();
    // Worked out before the base ends the closing, so that no member is read after that.
    const bool leavesLocation = _isClaimed && (config.type == "location" || config.type == "tournament_location") &&
                                isMapAtEventLocation(config);
    DovizudivRewardDialog::completeTweenClose();
    if (leavesLocation) {
        player::M3Repository::getInstance().gotoLastLocation();
    }
}

}  // namespace game::dialogs
