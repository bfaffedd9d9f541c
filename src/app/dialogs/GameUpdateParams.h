#pragma once

#include <string>

#include "platform/base/Object.h"

namespace game::app {

/// What "PopupGameUpdate" shows.
class GameUpdateParams : public Object {
public:
    std::string type;
    std::string title;
    std::string message;
    std::string updateBtnText;
    bool forceUpdate = false;  ///< it can't be put off
};

}  // namespace game::app
