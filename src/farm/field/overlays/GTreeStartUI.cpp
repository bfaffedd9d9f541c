/*
 * Builds the bubble from its template and fills it from the contract: title, amount, duration with
 * effects, icon and price in water. The texts are set once, in construct(), and nothing refreshes
 * them later. The contract is kept by reference, so it must live at least until then.
 */
#include "farm/field/overlays/GTreeStartUI.h"

#include "farm/field/overlays/bubbleIcon.h"
#include "farm/model/config/BuildingDO.h"
#include "farm/model/config/ContractData.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"
#include "widgets/rewards/timesText.h"

namespace game::farm {

void GTreeStartUI::construct() {
    UIConstructor::construct();
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::UI, "WateringTooltip"));
    setTfText("tfName", services::T::text(_contract.title));
    setTfText("tfCount", widgets::timesText(_contract.produceCount()));
    setTfText("tfTimer", player::TimeUtil::secondToString(_contract.getStageLengthWEffects(), true, true));
    bubbleIcon(*this, "ContainerImage", 70).updateByName(_contract.icon);

    // The price is the water that the contract's reward entry requires for the CREATE action; here
    // it is only displayed.
    const int water = player::RewardManager::getRequirementQuantity(_contract.reward, FarmAction::CREATE, "water");
    getButton("ButtonWater")->setLabel(services::T::domainText("builder", "pour"));
    setTfText("ButtonWater.tfCount", widgets::timesText(water));
}

}  // namespace game::farm
