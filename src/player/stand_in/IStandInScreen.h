#pragma once

#include <string>

#include "platform/base/Delegate.h"
#include "player/stand_in/StandInScript.h"

namespace game::player {

/// Shows the panel that takes the place of an outside service's login, request, share, payment or video box. A game
/// with screens adds one to the application's context.
class IStandInScreen {
public:
    virtual ~IStandInScreen() = default;

    /// Calls `onChoice` once, with Success, Cancel or Error. The panel lies above the dialogs and the wait screen.
    virtual void show(std::string title, std::string message, Delegate<void(Outcome)> onChoice) = 0;
};

}  // namespace game::player
