#include "dialogs/farm/lacks/lackDialogs.h"
#include "dialogs/farm/rewards/DovizudivRewardDialog.h"
#include "farm/field/farmStateDialogs.h"
#include "game/dialogs/registerDialogs.h"
#include "player/dialogs/missingItemDialogs.h"

namespace game::app {

void registerFarmDialogs(ui::DialogManager& manager) {
    using namespace dialogs;
    manager.registerDialog<DovizudivLacksFarmLevelDialog>(player::LACKS_FARM_LEVEL_DIALOG);
    manager.registerDialog<DovizudivLacksBuildingDialog>(farm::LACKS_BUILDING_DIALOG);
    manager.registerDialog<DovizudivTaskRequiredDialog>(farm::TASK_REQUIRED_DIALOG);
    manager.registerDialog<DovizudivLacksFarmStarsDialog>(player::LACKS_STARS_DIALOG);
    manager.registerDialog<DovizudivLacksMoneyDialog>(player::LACKS_MONEY_DIALOG);
    manager.registerDialog<DovizudivLacksWaterDialog>(player::LACKS_WATER_DIALOG);

    manager.registerDialog<DovizudivRewardDialog>(farm::META_REWARD_DIALOG);
}

}  // namespace game::app
