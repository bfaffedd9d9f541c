#include "widgets/events/EventGoalItem.h"

#include "assets/CoreLoaderBase.h"
#include "player/events/M3EventsHelper.h"
#include "widgets/rewards/RequirementsIconsHelper.h"

namespace game::widgets {

using assets::CoreLoaderBase;

const ClassInfo& EventGoalItem::info() {
    static const ClassInfo info = ClassInfo::of<EventGoalItem, UIConstructor>("widgets.EventGoalItem")
                                      .bind(&EventGoalItem::_containerImageReward, "ContainerImageReward")
                                      .bind(&EventGoalItem::_tfCount, "tfCount");
    return info;
}

void EventGoalItem::construct() {
    UIConstructor::construct();
    setName("EventGoalItem");
    setAtlases(CoreLoaderBase::DIALOGS_ATLAS);
    buildOrUpdateUI(getTemplateData(CoreLoaderBase::DIALOGS, getTemplateName()));
    _tfCount->setText(getTfCountText());
    updateIcon(getRewardGoalIcon(), _containerImageReward, {.atlasName = CoreLoaderBase::UI_ATLAS});
}

std::string EventGoalItem::getRewardGoalIcon() const {
    return RequirementsIconsHelper::getIcon(
        *player::M3EventsHelper::getLevelRequirementByGoalName(_goal.name, _goal.value));
}

}  // namespace game::widgets
