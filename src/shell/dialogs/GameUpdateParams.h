#pragma once

#include <string>

#include "platform/base/Object.h"
#include "shell/dialogs/DialogKey.h"

namespace game::shell {

/// What "PopupGameUpdate" shows.
class GameUpdateParams : public Object {
public:
    std::string type;
    std::string title;
    std::string message;
    std::string updateBtnText;
    bool forceUpdate = false;  ///< it can't be put off
};

inline constexpr DialogKey<GameUpdateParams> GAME_UPDATE_DIALOG{"PopupGameUpdate"};

}  // namespace game::shell
