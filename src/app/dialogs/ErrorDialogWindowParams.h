#pragma once

#include <string>

#include "platform/base/Delegate.h"

namespace game::app {

/// What "ErrorTemplate" shows.
class ErrorDialogWindowParams : public Object {
public:
    Delegate<void()> callback;  ///< of its button
    std::string title;
    std::string message;
    std::string error;  ///< for those who test the game, as is the place
    std::string place;
};

}  // namespace game::app
