/*
 * Fills an announcement window for one event from the parameters it was opened with: title,
 * description, background and time left. Whether the configuration has a help text decides the
 * template, and the tip is then drawn only if its optional container was found.
 */
#include "dialogs/events/EventNotificationDialog.h"

#include "player/dialogs/eventDialogs.h"
#include "player/events/UserGameEvent.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using services::T;

const ClassInfo& EventNotificationDialog::info() {
    using Self = EventNotificationDialog;
    static const ClassInfo info =
        ClassInfo::of<Self, DialogWindowScenery>("dialogs.EventNotificationDialog")
            .bind(&Self::_containerImage, "PopupCanvas.ContainerImage")
            .bind(&Self::_eventTimer, "PopupCanvas.EventTimer")
            .bind(&Self::_containerImageGoalHelp, "PopupCanvas.ContainerImageWater", ClassInfo::Need::Optional);
    return info;
}

void EventNotificationDialog::initialize() {
    const player::UserGameEvent& event = *params(player::CONTEST_INFO_DIALOG).event;
    const player::GameEventData& config = event.eventConfig();
    const std::string helpText = config.getParam("helpText", "");
    // Comes first, because the texts and bound parts below belong to the template picked here.
    setTemplates({.socialLandscape = helpText.empty() ? "PopupContestNoInfo" : "PopupContestInfo"});
    setTfText("PopupCanvas.tfTitle.tfTitle", T::text(config.title));
    setTfText("PopupCanvas.tfDescr.tfDescr", config.getDescriptionString());
    _containerImage->drawEventMainBackground(config);
    // The time left is handed over once; this class keeps no tick of its own to refresh it.
    _eventTimer->setTimeSeconds(event.timeLeft());
    if (_containerImageGoalHelp) {
        setTfText("PopupCanvas.tfDescrHelp.tfDescrHelp", T::text(helpText));
        _containerImageGoalHelp->drawEventTipIcon(config);
    }
    ui::whenClicked(this, getButton("PopupCanvas.ButtonClose"), [this] { close(); });
}

}  // namespace game::dialogs
