/*
 * Holds the gained stars back on the farm button from construct() on, and releases them when the
 * star lands. The same condition, isNeedShowStars(), guards the holding back and tells callers
 * whether to play the flight.
 */
#include "screens/map/flights/StarsFromLevelToFarm.h"

#include "farm/model/user/FarmUser.h"
#include "widgets/menu/UIMetagameButton.h"

namespace game::screens {

StarsFromLevelToFarm::StarsFromLevelToFarm(const player::LevelResultDO& result, Ref<Location> location,
                                           widgets::UIMetagameButton* button)
    : StarFlight(result, std::move(location)), _button(refTo(button)) {}

void StarsFromLevelToFarm::construct() {
    if (const auto button = _button.lock(); button && isNeedShowStars()) {
        button->onStartStarAnimation(_result.gainedStars());
    }
}

bool StarsFromLevelToFarm::isNeedShowStars() const {
    return _result.gainedStars() > 0 && farm::FarmUser::instance().loaded();
}

std::optional<Point> StarsFromLevelToFarm::getStarsEndPoint() const {
    const auto button = _button.lock();
    // A missing or hidden button, or one without this container, gives no target; the base class
    // then skips the flight and calls onStarLanded() at once.
    const display::DisplayObject* const star = button && button->visible() ? button->getContainer("Star") : nullptr;
    return star ? std::optional(star->localToGlobal({})) : std::nullopt;
}

void StarsFromLevelToFarm::onStarLanded() {
    if (const auto button = _button.lock()) {
        button->onEndStarAnimation();
    }
}

}  // namespace game::screens
