#pragma once

#include <string_view>

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::test {

/// A headless player with the farm's modules.
///
///     HeadlessFarm game(R"({"buildEntities": [{"name": "wheat", "type": "resource"}]})", R"({"inventory": {"wheat":
///     2}})");
class HeadlessFarm : public HeadlessPlayer {
public:
    /// Starts with the game's own farm.
    HeadlessFarm() : HeadlessFarm(Options()) {}
    explicit HeadlessFarm(Options options);
    /// Starts with these objects "builder" in the configuration and in the user record.
    HeadlessFarm(std::string_view configuration, std::string_view farm);

    static farm::FarmGameConfig& config() { return farm::FarmGameConfig::instance(); }
    static farm::FarmUser& user() { return farm::FarmUser::instance(); }
    /// Throws std::invalid_argument for a name that the configuration lacks.
    static const farm::BuildingDO& entity(std::string_view name);

    /// Applies a reply with this object "builder" to the model, past the connector and the offline store.
    static void reply(std::string_view builder);
};

}  // namespace game::test
