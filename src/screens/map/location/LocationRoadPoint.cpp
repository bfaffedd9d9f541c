/*
 * Shows a level's state on its marker by choosing which animation plays. The unlocking animation
 * leads into the zero-star state when it completes, and the number is a text field put into the
 * clip's slot on first use.
 */
#include "screens/map/location/LocationRoadPoint.h"

#include "screens/map/location/commonClips.h"
#include "services/scenery/TextStyleHelper.h"

namespace game::screens {

namespace {

constexpr std::string_view LOCKED_ANIMATION = "locked";

/// The animations of a marker's stars, indexed by their number: how the stars appear, and how they rest.
constexpr std::string_view STARS[] = {"noneStar", "bronzeStar", "silverStar", "goldStar"};
constexpr std::string_view STARS_END[] = {"noneStar", "bronzeStarEnd", "silverStarEnd", "goldStarEnd"};

}  // namespace

const ClassInfo& LocationRoadPoint::info() {
    static const ClassInfo info = ClassInfo::of<LocationRoadPoint, SkeletalAnimationClip>("screens.LocationRoadPoint");
    return info;
}

bool LocationRoadPoint::isLocked() const {
    // No flag is stored: the marker counts as locked for as long as this is the current animation.
    return animationName() == LOCKED_ANIMATION;
}

void LocationRoadPoint::setStateLocked() {
    gotoAndPlay(LOCKED_ANIMATION);
}

void LocationRoadPoint::setStateUnlockedAnimation() {
    gotoAndPlay("unlockedAnimation", OWN_TIMES, {this, &LocationRoadPoint::setStateZeroStar});
}

void LocationRoadPoint::setStateStar(int stars, bool animate, Delegate<void()> callback, bool isFreeze) {
    const bool isKnown = stars >= 0 && stars < std::ssize(STARS);
    // Two stars give "silverStarEnd" at rest but "silverStar" when animated or frozen, since a
    // frozen point needs the first frame of the appearance. A number outside 0 to 3 gives no name.
    const std::string_view name = !isKnown ? "" : animate || isFreeze ? STARS[stars] : STARS_END[stars];
    gotoAndPlay(name, OWN_TIMES, isFreeze ? nullptr : std::move(callback));
    if (isFreeze && armature()) {
        armature()->animation().gotoAndStop(animationName(), 0);
    }
}

void LocationRoadPoint::setText(std::string_view text) {
    if (!_txtLevelNumber) {
        // The colour is chosen once, so pointType must be set before the first call.
        const uint32_t color = pointType == LevelType::Hard ? 0x0CF3BA : 0xFFFA78;
        _txtLevelNumber = addTextToSlot(*this, "text", {-19, -11, 36, 22}, 18, color);
        _txtLevelNumber->setStyle(services::TextStyleHelper::createShadow(2, 2, 0x412739));
    }
    _txtLevelNumber->setText(text);
}

}  // namespace game::screens
