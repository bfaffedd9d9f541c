#pragma once

#include "services/storage/LocalDataUtil.h"

namespace game::app {

/// The record of the last login, "config.flashVars", and the copy of it that came with the game.
struct StartParameters {
    StartParameters() = delete;

    /// Loads the settings needed before all else from the packaged copy: the server's address, how saved files are
    /// named, and the keys of the game-services SDK. Throws std::runtime_error if there is no such copy.
    static void loadVarsFromEmbedStartVars(services::LocalDataUtil& store);

    /// The parameters for ApplicationConfig: the first copy that has any, preferring an intact one. Throws
    /// std::runtime_error if there is none.
    static Value getParamsDictionary(const services::LocalDataUtil& store);

    /// Points the parameters and the connectivity probe at another server. A token of the former one is dropped.
    static void useServer(Value& parameters, std::string url);
};

}  // namespace game::app
