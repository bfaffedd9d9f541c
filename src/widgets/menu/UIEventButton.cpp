/*
 * Supplies OfferButton with the user's chest event, read afresh at each call, and opens the
 * event's dialog on a tap. The base does the countdown, the hiding and the loading of pictures.
 */
#include "widgets/menu/UIEventButton.h"

#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/user/M3User.h"

namespace game::widgets {

namespace {

const player::UserRewardEvent& chestEvent() {
    return player::M3User::instance().chests();
}

}  // namespace

const ClassInfo& UIEventButton::info() {
    static const ClassInfo info = ClassInfo::of<UIEventButton, UIButton>("widgets.UIEventButton")
                                      .bind(&UIEventButton::_tfTimer, "tfTimer")
                                      .bind(&UIEventButton::_iconUp, "up.ContainerEventIconUp")
                                      .bind(&UIEventButton::_iconOver, "over.ContainerEventIconOver");
    return info;
}

bool UIEventButton::isOffered() const {
    // An end of 0 would mean an endless offer to the base; here it hides the button, so an event
    // is shown only with a running timer.
    return chestEvent().available() && expires() > 0;
}

double UIEventButton::expires() const {
    return chestEvent().expires();
}

std::string UIEventButton::getImagesPath() const {
    // The event's type names the folder, so a new type changes the path and makes the base load
    // new pictures.
    return "misc/actionsResources/Events/" + chestEvent().actionType() + "/ContainerEventIcon";
}

void UIEventButton::triggered() {
    player::CategoryInterface::buttonClickState("btnEvent" + chestEvent().actionType());
    player::openDialog(player::EVENT_CALL_DIALOG, nullptr, {.top = true});
}

}  // namespace game::widgets
