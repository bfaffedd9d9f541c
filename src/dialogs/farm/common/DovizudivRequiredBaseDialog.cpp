/*
 * Wires buttons by their template path so that a click is first reported to the analytics and then
 * acted on. The close button goes through the same onClick() as the buttons of a subclass, and the
 * two tutorial calls only switch its visibility.
 */
#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"

#include "farm/model/statistics/CategoryMetagame.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

void DovizudivRequiredBaseDialog::initialize() {
    onClick("ButtonClose", "CloseClick", [this] { onCloseClick(); });
    farm::CategoryMetagame::trackDialog("open");
}

void DovizudivRequiredBaseDialog::tutorialState() {
    part("ButtonClose").setVisible(false);
}

void DovizudivRequiredBaseDialog::leaveTutorialState() {
    // The lesson may end after the dialog has gone, and then the button must not be looked up.
    if (!closed() && !disposed()) {
        part("ButtonClose").setVisible(true);
    }
}

void DovizudivRequiredBaseDialog::onClick(std::string_view path, std::string reportedAs, std::function<void()> action) {
    ui::whenClicked(this, &part<ui::UIButton>(path), [name = std::move(reportedAs), action = std::move(action)] {
        farm::CategoryMetagame::trackDialog(name);
        action();
    });
}

void DovizudivRequiredBaseDialog::onClick(std::string_view path, std::string_view labelId, std::string reportedAs,
                                          std::function<void()> action) {
    part<ui::UIButton>(path).setLabel(text(labelId));
    onClick(path, std::move(reportedAs), std::move(action));
}

}  // namespace game::dialogs
