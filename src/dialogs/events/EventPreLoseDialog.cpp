/*
 * Warns about event goals and passes the player's answer on through _afterClosing. initialize()
 * presets the cancel callback, the handler of ButtonClose swaps in the other one, and close() runs
 * whichever is stored.
 */
#include "dialogs/events/EventPreLoseDialog.h"

#include "dialogs/level_lost/PrefailSession.h"
#include "player/dialogs/eventDialogs.h"
#include "player/events/M3EventsGoalProgress.h"
#include "ui/elements/UICheckBox.h"
#include "widgets/events/EventGoalItem.h"

namespace game::dialogs {

void EventPreLoseDialog::initialize() {
    const player::EventGoalsDialogParams& warning = params(player::EVENT_PRE_LOOSE_DIALOG);
    _afterClosing = warning.callbackCancel;
    translate("tfTitle.tfTitle", "tfTitle");
    translate("tfDescr.tfDescr", "tfDescr");
    translate("BlockShowHide.tfCheck.tfCheck", "tfCheck");
    wireButton("ButtonUpgrade", "buttonUpgrade");
    wireButton("ButtonClose", "buttonClose", {this, &EventPreLoseDialog::onButtonCloseClick});
    wireButton("ButtonStay");

    const auto& goals = warning.goalsProgress->goals();
    std::vector<Ref<widgets::EventGoalItem>> items;
    for (const player::M3EventsGoalProgress::Goal& goal : goals) {
        // Two goals still use "ItemLoose"; from three on, each item gets "ManyItemLoose".
        items.push_back(make<widgets::EventGoalItem>(goal, goals.size() > 2 ? "ManyItemLoose" : "ItemLoose"));
    }
    widgets::EventGoalItem::addInRow(part<DisplayObjectContainer>("ContainerItems"), items, 760);

    // Centres the check box with its label.
    auto& label = part<display::TextField>("BlockShowHide.tfCheck.tfCheck");
    DisplayObject& block = part("BlockShowHide");
    // With a label 200 wide and a text of 120, the block moves by 40.
    block.setX(block.x() + (label.width() - label.textBounds().width) / 2);
}

void EventPreLoseDialog::onButtonCloseClick() {
    _afterClosing = params(player::EVENT_PRE_LOOSE_DIALOG).callback;
    close();
}

void EventPreLoseDialog::close() {
    // Read before the base closes, while the check box can still be looked up.
    if (!disposed() && part<ui::UICheckBox>("BlockShowHide.Check").checked()) {
        PrefailSession::getInstance().setEventPreLoseDialogNeverShow();
    }
    // Taken out first, so that a repeated close() cannot run the same callback twice.
    const Delegate<void()> action = std::exchange(_afterClosing, {});
    NoticeDialog::close();
    action();
}

}  // namespace game::dialogs
