#pragma once

#include "services/storage/LocalDataUtil.h"

namespace game::app {

/// The record of the last login, "config.flashVars", and the copy of it that came with the game.
struct StartParameters {
    StartParameters() = delete;

    /// What has to be known before all else, which the copy that came with the game decides: where the server is, and
    /// how saved files are named. Throws std::runtime_error when there is none.
    static void loadVarsFromEmbedStartVars(services::LocalDataUtil& store);

    /// What ApplicationConfig is made of: the first copy with parameters in it, an intact one before any other. Null
    /// when there is none.
    static Value getParamsDictionary(const services::LocalDataUtil& store);

    /// Points the parameters and the connectivity probe at another server. A token of the former one is dropped.
    static void useServer(Value& parameters, std::string url);
};

}  // namespace game::app
