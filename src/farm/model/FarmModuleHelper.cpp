#include "farm/model/FarmModuleHelper.h"

#include "farm/model/FarmForPlayer.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/Log.h"
#include "platform/context/AppContext.h"
#include "player/config/GameConfig.h"
#include "player/user/User.h"

namespace game::farm {

void FarmModuleHelper::installFarmModules(context::AppContext& context) {
    player::User::instance().addModule(context.add<FarmUser>());
    player::GameConfig::instance().addModule(context.add<FarmGameConfig>());
    context.add<FarmForPlayer, player::Farm>();

    notBuiltYet("the farm's requirement checkers, notifications, tasks, events and statistics");

    notBuiltYet("the farm's offline processors");
}

}  // namespace game::farm
