/*
 * Builds small tiles with an icon and a count for an event's goals and rewards, and lays them out
 * in a row. construct() builds the template first and then calls the virtual fill(), which writes
 * into the children that the template supplies. The reward class therefore reuses the building and
 * replaces only the filling.
 */
#include "widgets/events/EventGoalItem.h"

#include "assets/CoreLoaderBase.h"
#include "player/events/M3EventsManagerModule.h"
#include "player/events/UserGameEvent.h"
#include "player/rewards/Reward.h"
#include "player/time/TimeUtil.h"
#include "widgets/events/UIEventIconConinater.h"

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
    buildOrUpdateUI(getTemplateData(CoreLoaderBase::DIALOGS, _templateName));
    fill();
}

void EventGoalItem::fill() {
    _tfCount->setText(std::to_string(_count));
    const auto icon = make<UIEventIconConinater>();
    _containerImageReward->addChild(icon);
    // A location goal takes its icon from the event's configuration, other goals from the goal
    // itself. The cast is unchecked and relies on the event of such a goal being a UserGameEvent.
    if (_goal.type == player::M3EventsManagerModule::LOCATION_GOAL) {
        icon->drawEventGoalIcons(static_cast<const player::UserGameEvent&>(*_event).eventConfig());
    } else {
        icon->drawGoalIcon(_goal);
    }
}

void EventGoalItem::addInRow(DisplayObjectContainer& container, std::span<const Ref<EventGoalItem>> items,
                             float rowWidth) {
    float middle = -rowWidth / 2;
    for (const Ref<EventGoalItem>& item : items) {
        // Three items in a row 400 wide give a step of 400 / 4 = 100 and middles at -100, 0 and
        // 100.
        middle += rowWidth / static_cast<float>(items.size() + 1);
        // Items are placed by their left edge: a middle of -100 and a canvas 80 wide give x =
        // -140.
        item->setX(middle - static_cast<float>(item->currentTemplate()->canvasWidth) / 2);
        item->setY(-static_cast<float>(item->currentTemplate()->canvasHeight) / 2);
        container.addChild(item);
    }
}

// Unlimited lives are counted in seconds and shown as a time, other rewards as a plain number. The
// base version can't be used here, because it reads the goal and the event, which a reward leaves
// unset.
void EventRewardInfoItem::fill() {
    _tfCount->setText(_rewardItemName == player::RewardNames::UNLIMITED_LIVES
                          ? player::TimeUtil::secondToString(_count, true, true)
                          : std::to_string(_count));
    const auto icon = make<UIEventIconConinater>();
    _containerImageReward->addChild(icon);
    icon->drawEventRewardIconByName(_rewardItemName);
}

}  // namespace game::widgets
