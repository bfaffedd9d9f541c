/*
 * Turns a request for a box into a dialog that is built, injected and set up on the spot.
 */
#pragma once

#include "dialogs/stand_in/StandInDialog.h"
#include "platform/context/AppContext.h"
#include "player/stand_in/IStandInScreen.h"

namespace game::dialogs {

/// Shows each box of a stand-in as a StandInDialog.
class StandInScreen : public Object, public player::IStandInScreen {
public:
    void show(std::string title, std::string message, Delegate<void(player::Outcome)> onChoice) override {
        const auto dialog = make<StandInDialog>(std::move(title), std::move(message), std::move(onChoice));
        // Injection comes first, so that whatever setup() runs finds the dialog's dependencies in
        // place.
        context::AppContext::current().injector().injectInto(*dialog);
        dialog->setup(nullptr);
    }
};

}  // namespace game::dialogs
