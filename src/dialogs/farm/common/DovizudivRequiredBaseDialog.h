#pragma once

#include <functional>

#include "dialogs/bases/NoticeDialog.h"

namespace game::dialogs {

/// The base of the farm's dialogs that have a window. It wires the close button, and reports the opening and the
/// clicks to the analytics as "Meta:KEY:NAME". A subclass may also bind fields in an info() of its own.
class DovizudivRequiredBaseDialog : public NoticeDialog {
public:
    /// Hides the close button, so that the player must follow the lesson.
    virtual void tutorialState();
    /// Gives the button back, for a player who has skipped the lesson.
    void leaveTutorialState();

protected:
    using NoticeDialog::NoticeDialog;

    /// The title's path in the component `farmWindow`.
    static constexpr const char* TITLE = "tfTitle.tfTitle";

    /// Overrides call it first.
    void initialize() override;
    virtual void onCloseClick() { close(); }

    /// A click on the button is reported under this name, and then runs the action.
    void onClick(std::string_view path, std::string reportedAs, std::function<void()> action);
    /// The same, and gives the button the domain's text with this id.
    void onClick(std::string_view path, std::string_view labelId, std::string reportedAs, std::function<void()> action);
};

}  // namespace game::dialogs
