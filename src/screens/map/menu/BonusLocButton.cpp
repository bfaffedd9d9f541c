/*
 * Switches the button between two faces: a star with the collected and needed stars, or a chest
 * with the won and all levels. The location passed in must have a bonus location, as both are
 * looked up and used unchecked.
 */
#include "screens/map/menu/BonusLocButton.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/levels/LocationManager.h"
#include "player/user/M3User.h"

namespace game::screens {

const ClassInfo& BonusLocButton::info() {
    static const ClassInfo info = ClassInfo::of<BonusLocButton, UIButton>("screens.BonusLocButton")
                                      .bind(&BonusLocButton::_starBg, "StarBg")
                                      .bind(&BonusLocButton::_chestBg, "IconChestBg")
                                      .bind(&BonusLocButton::_buttonBg, "up")
                                      .bind(&BonusLocButton::_tfCount, "tfCount");
    return info;
}

Point BonusLocButton::getStarPoint() const {
    const Rectangle picture = _buttonBg->getBounds(this);
    // The middle of the picture, a third of the way down: a 90 by 60 picture at the origin gives
    // (45, 20) before the conversion to the stage.
    return localToGlobal({picture.x + picture.width / 2, picture.y + picture.height / 3});
}

void BonusLocButton::setNewStars(int newStars, int locationId) {
    const player::M3User& user = player::M3User::instance();
    const auto location = match3::LocationManager::getInstance().getLocationById(locationId);
    const auto bonus = match3::LocationManager::getInstance().getLocationById(location->numBonusLocation);
    // While stars are flying the button keeps its star face, even if they have already opened the
    // location. A later call with 0 reveals the chest.
    const bool isOpen = newStars < 1 && user.findLocation(bonus->location);
    const int stars = std::max(0, std::min(bonus->needStars, user.getCurrentStarsByLocation(*location) - newStars));
    _tfCount->setText(isOpen ? fmt::format("{}/{}", user.getCompletedLevelsNum(bonus->location), bonus->levelsCount())
                             : fmt::format("{}/{}", stars, bonus->needStars));
    _chestBg->setVisible(isOpen);
    _starBg->setVisible(!isOpen);
}

}  // namespace game::screens
