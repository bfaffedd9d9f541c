#pragma once

#include "shell/Repository.h"

namespace game::player {

/// The name under which the last login's reply, with the start parameters, is saved.
inline constexpr const char* SAVED_LOGIN = "config.flashVars";

/// Changes one of the parameters with which the game starts next time. Returns false when no reply is saved.
inline bool saveStartParameter(std::string_view name, const Value& value) {
    services::LocalDataUtil& store = shell::Repository::getInstance()->localDataUtil();
    Value reply = store.getSavedResponse(SAVED_LOGIN);
    Value parameters = reply.edit("response");
    if (!parameters.isMap()) {
        return false;
    }
    parameters.set(name, value);
    store.updateSavedResponse(SAVED_LOGIN, reply);
    return true;
}

}  // namespace game::player
