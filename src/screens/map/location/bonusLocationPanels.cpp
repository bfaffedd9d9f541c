/*
 * Builds the two panels from UI templates and fills in their counts from the player's data. Each
 * panel is given the regular location and looks up the bonus location through it, so that location
 * must have one. The text fields and the dial are null until buildOrUpdateUI() has run, and can be
 * used only after it. The stars panel also hangs a mask on its dial, which setNewStars() turns.
 */
#include "screens/map/location/bonusLocationPanels.h"

#include <fmt/format.h>

#include <algorithm>

#include "assets/CoreLoaderBase.h"
#include "display/drawing/Quad.h"
#include "display/tree/tweenProperties.h"
#include "match3/board/Utils.h"
#include "match3/levels/LocationManager.h"
#include "player/user/M3User.h"

namespace game::screens {

using assets::CoreLoaderBase;

namespace {

// The dial is an arc, which a mask uncovers by turning around its corner.
constexpr Rectangle DIAL_MASK{123, 314, 235, 348};
// An empty dial has its mask at 160 degrees, a half-full one at 181.5 and a full one at 203.
constexpr float DIAL_EMPTY_DEGREES = 160;
constexpr float DIAL_RANGE_DEGREES = 43;

Ref<const match3::LocationData> bonusLocationOf(const match3::LocationData& location) {
    return match3::LocationManager::getInstance().getLocationById(location.numBonusLocation);
}

}  // namespace

const ClassInfo& UIBonusLocationLevelsPanel::info() {
    static const ClassInfo info =
        ClassInfo::of<UIBonusLocationLevelsPanel, UIConstructor>("screens.UIBonusLocationLevelsPanel")
            .bind(&UIBonusLocationLevelsPanel::_levelsCount, "tfCount");
    return info;
}

void UIBonusLocationLevelsPanel::construct() {
    UIConstructor::construct();
    touchable = false;
    setAtlases(CoreLoaderBase::UI_ATLAS);
    buildOrUpdateUI(getTemplateData(CoreLoaderBase::UI, "BonusLevelsBlock"));
    const int won = player::M3User::instance().getCompletedLevelsNum(_locationData->numBonusLocation);
    _levelsCount->setText(fmt::format("{}/{}", won, bonusLocationOf(*_locationData)->levelsCount()));
}

const ClassInfo& UIBonusLocationStarsPanel::info() {
    static const ClassInfo info =
        ClassInfo::of<UIBonusLocationStarsPanel, UIConstructor>("screens.UIBonusLocationStarsPanel")
            .bind(&UIBonusLocationStarsPanel::_starsCount, "tfCount")
            .bind(&UIBonusLocationStarsPanel::_progressBarBg, "ClapsProgressBar.ClapsProgressBarBg");
    return info;
}

void UIBonusLocationStarsPanel::construct() {
    UIConstructor::construct();
    touchable = false;
    setAtlases(CoreLoaderBase::UI_ATLAS);
    buildOrUpdateUI(getTemplateData(CoreLoaderBase::UI, "BonusStarsBlock"));

    const auto mask = make<display::Quad>(DIAL_MASK.width, DIAL_MASK.height, 0);
    mask->setX(DIAL_MASK.x);
    mask->setY(DIAL_MASK.y);
    // The mask goes into the parent of the dial's picture, so DIAL_MASK is in that parent's
    // coordinates.
    _progressBarBg->parent()->addChildAt(mask, 0);
    _progressBarBg->setMask(mask.get());
    // Has to follow setMask(), as it turns the mask.
    setNewStars(0, false);
}

void UIBonusLocationStarsPanel::setNewStars(int newStars, bool animate) {
    const int needed = bonusLocationOf(*_locationData)->needStars;
    const int collected = player::M3User::instance().getCurrentStarsByLocation(*_locationData) - newStars;
    // Stars beyond the need are not shown, and the count never falls below zero. With 23 stars, 5
    // of them in flight and 20 needed, 18 are left and the text is "18/20".
    const int shown = std::max(std::min(collected, needed), 0);
    _starsCount->setText(fmt::format("{}/{}", shown, needed));

    // A location that needs no stars has a full dial, which also avoids dividing by zero. For 18
    // of 20 the progress is 0.9, and the mask turns to 160 + 0.9 * 43 = 198.7 degrees.
    const float progress = needed > 0 ? static_cast<float>(shown) / needed : 1;
    const float rotation = match3::Utils::gradToRad(DIAL_EMPTY_DEGREES + progress * DIAL_RANGE_DEGREES);
    if (animate) {
        tween::to(_progressBarBg->mask(), 0.5, {{display::ROTATION, rotation}});
    } else {
        _progressBarBg->mask()->setRotation(rotation);
    }
}

}  // namespace game::screens
