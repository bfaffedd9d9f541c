/*
 * Presents an event with its title, description, points, picture and the rewards for finishing it.
 * The opening takes the event from the dialog parameters and keeps it for the play button. That
 * button first deals with an event that has ended, then either opens the start dialog of the level
 * or asks for the map at the event's location.
 */
#include "dialogs/events_location/EventLocationInfoDialog.h"

#include "dialogs/events_location/eventLocation.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/RewardManager.h"
#include "services/text/T.h"
#include "shell/states/StateIds.h"
#include "widgets/events/EventGoalItem.h"

namespace game::dialogs {

const ClassInfo& EventLocationInfoDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<EventLocationInfoDialog, NoticeDialog>("dialogs.EventLocationInfoDialog")
            .bind(&EventLocationInfoDialog::_containerImage, "PopupCanvas.ContainerImage");
    return info;
}

void EventLocationInfoDialog::initialize() {
    _userEvent = params(player::EVENT_LEVELS_INFO_DIALOG).event;
    const player::GameEventData& config = _userEvent->eventConfig();
    setTfText("PopupCanvas.tfTitle.tfTitle", services::T::text(config.title));
    wireButton("ButtonClose");
    wireButton("ButtonPlay", "play", {this, &EventLocationInfoDialog::onButtonPlayClick});
    setTfText("PopupCanvas.tfDescr.tfDescr", services::T::text(config.descr));
    showEventPoints(*this, *_userEvent);

    std::vector<Ref<widgets::EventGoalItem>> items;
    for (const player::RewardResult& reward :
         player::RewardManager::getPromise(config.reward, player::RewardAction::FINISH)) {
        // Rewards with a quantity below 1 get no icon, so the row holds only what can be counted.
        if (reward.quantity >= 1) {
            items.push_back(make<widgets::EventRewardInfoItem>(reward.itemName, reward.quantity));
        }
    }
    widgets::EventGoalItem::addInRow(part<DisplayObjectContainer>("ContainerItems"), items, 700);
    _containerImage->drawEventLocationBigPicture(getLocationData(config).get());
}

void EventLocationInfoDialog::onButtonPlayClick() {
    const player::GameEventData& config = _userEvent->eventConfig();
    // A true result ends the press here, before a level dialog or a map is requested for an event
    // that is over.
    if (closeWithEndedEvent(*this, *_userEvent)) {
        return;
    }
    // The start dialog can open right here if the map already shows the event's location. The
    // types "lvl" and "tournament_lvl" never need the map to change first.
    if (isMapAtEventLocation(config) || config.type == "lvl" || config.type == "tournament_lvl") {
        player::openDialog(player::EVENT_LEVELS_DIALOG, make<player::EventRewardDialogParams>(_userEvent));
        // The list of events is closed along with this dialog, so that neither stays behind the
        // start dialog.
        player::findDialogManager()->closeWindow(player::EVENTS_MAIN_DIALOG.id);
        close();
    } else if (const auto location = getLocationData(config)) {
        // The map must change first. The location and fastOpenLevelStartDialog travel with the
        // request, so the map state can go on to the level without another press.
        player::M3Repository::getInstance().stateManager->manualStateRequest(
            shell::StateIds::MAP,
            {.stateName = shell::StateIds::MAP, .location = location, .fastOpenLevelStartDialog = true});
    } else {
        // Without a location there is nowhere to go: the problem is logged and the dialog stays
        // open.
        Cc::errorch("Events", "Cant find locationData for event level/location " + config.name);
    }
}

}  // namespace game::dialogs
