/*
 * Puts the panel on the hints layer by itself and turns its four buttons into a single answer for
 * the caller. The panel and its veil are separate children of that layer: construct() adds the
 * one, createBlocker() the other, and dispose() takes both off again. initialize() fills in the
 * texts and wires the buttons through offer(), whose handler gives the answer first and closes the
 * panel after it.
 */
#include "dialogs/stand_in/StandInDialog.h"

#include "display/drawing/Quad.h"
#include "services/text/T.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::dialogs {

using player::Outcome;
using services::T;

namespace {

/// Larger than any stage, so the veil needs no layout.
constexpr float VEIL_SIZE = 20'000;

display::DisplayObjectContainer& standInLayer() {
    return *shell::ApplicationLayers::getInstance()->hintsLayer;
}

}  // namespace

const ClassInfo& StandInDialog::info() {
    static const ClassInfo info = ClassInfo::of<StandInDialog, DialogWindowScenery>("dialogs.StandInDialog")
                                      .bind(&StandInDialog::_tfTitle, "PopupCanvas.MainBgPopup.tfTitle")
                                      .bind(&StandInDialog::_tfText, "PopupCanvas.tfText.tfText")
                                      .bind(&StandInDialog::_tfNotice, "PopupCanvas.tfNotice")
                                      .bind(&StandInDialog::_buttonAccept, "PopupCanvas.ButtonAccept")
                                      .bind(&StandInDialog::_buttonCancel, "PopupCanvas.ButtonCancel")
                                      .bind(&StandInDialog::_buttonFail, "PopupCanvas.ButtonFail")
                                      .bind(&StandInDialog::_buttonClose, "PopupCanvas.ButtonClose");
    return info;
}

StandInDialog::StandInDialog(std::string title, std::string message, Delegate<void(Outcome)> onChoice)
    : _title(std::move(title)), _message(std::move(message)), _onChoice(std::move(onChoice)) {}

void StandInDialog::construct() {
    DialogWindowScenery::construct();
    setName(NAME);
    setTemplates({.socialLandscape = "PopupStandIn"});
    standInLayer().addChild(refTo(this));
}

/// The shared veil lies below the dialogs, which would still take touches.
void StandInDialog::createBlocker() {
    _veil = make<display::Quad>(VEIL_SIZE, VEIL_SIZE, 0x000000);
    // Shifted by half its size, the square covers -10,000 to 10,000 on both axes, so it surrounds
    // the layer's origin on all sides.
    _veil->setX(-VEIL_SIZE / 2);
    _veil->setY(-VEIL_SIZE / 2);
    _veil->setAlpha(0.5F);
    standInLayer().addChild(_veil);
}

void StandInDialog::dispose() {
    // The veil is a child of the layer and not of this panel, so it would stay on the screen if it
    // were not removed here. createBlocker() must have run by now.
    _veil->removeFromParent(true);
    removeFromParent();
    DialogWindowScenery::dispose();
}

void StandInDialog::initialize() {
    _tfTitle->setText(_title);
    _tfText->setText(_message);
    _tfNotice->setText(T::text("standIn_notice"));
    offer(*_buttonAccept, "standIn_accept", Outcome::Success);
    offer(*_buttonCancel, "common_cancel", Outcome::Cancel);
    offer(*_buttonFail, "standIn_fail", Outcome::Error);
    offer(*_buttonClose, nullptr, Outcome::Cancel);
}

void StandInDialog::offer(ui::UIButton& button, const char* labelId, Outcome outcome) {
    if (labelId) {
        button.setLabel(T::text(labelId));
    }
    button.addEventListener(display::Event::TRIGGERED,
                            Delegate<void(display::Event&)>::closure(this, [this, outcome](display::Event&) {
                                // The member is emptied before the call, so the caller's delegate
                                // runs once at most, even if the answer leads back to this panel.
                                std::exchange(_onChoice, {})(outcome);
                                close();
                            }));
}

}  // namespace game::dialogs
