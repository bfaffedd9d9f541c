#pragma once

namespace game::context {
class AppContext;
}  // namespace game::context

namespace game::farm {

/// Plugs the farm into the player's module containers.
struct FarmModuleHelper {
    FarmModuleHelper() = delete;

    /// To be called after player::installPlayer(), and before the configuration and the user are loaded.
    static void installFarmModules(context::AppContext& context);
};

}  // namespace game::farm
