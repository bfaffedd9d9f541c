#pragma once

#include <string>

#include "platform/base/Object.h"
#include "shell/dialogs/DialogKey.h"

namespace game::shell {

/// The parameters of the "PopupGameUpdate" dialog.
class GameUpdateParams : public Object {
public:
    std::string type;
    std::string title;
    std::string message;
    std::string updateBtnText;
    bool forceUpdate = false;  ///< the update can't be postponed
};

inline constexpr DialogKey<GameUpdateParams> GAME_UPDATE_DIALOG{"PopupGameUpdate"};

}  // namespace game::shell
