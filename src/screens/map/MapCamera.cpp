/*
 * Turns levels and map parts into points of the scroll content, and scrolls the container to them.
 * getHolderPoint() does the conversion that the avatars and the level scrolling rely on. Once
 * scrollAndShowStars() has run, _showsStarsHint stays set, so setMapPosition() returns to the hint
 * before it considers a won or current level.
 */
#include "screens/map/MapCamera.h"

#include <algorithm>

#include "platform/tween/Tween.h"
#include "player/M3Repository.h"
#include "player/user/M3User.h"

namespace game::screens {

std::optional<Point> MapCamera::getHolderPoint(int level, bool forAvatarHolder) const {
    display::Sprite* const holder = _view->findHolder(level);
    if (!holder) {
        return {};
    }
    const Rectangle bounds = holder->getBounds(holder->parent());
    // An avatar uses the marker's own origin, other callers the middle of its bounds: x 40 and
    // width 60 give 70. Both are in the parent's coordinates, which the conversion below starts
    // from.
    const Point point = forAvatarHolder ? Point{holder->x(), holder->y()}
                                        : Point{bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};
    return _container->scrollContainer().globalToLocal(holder->parent()->localToGlobal(point));
}

int MapCamera::getCurrentLevel() const {
    const player::M3User& user = player::M3User::instance();
    const match3::LocationData& location = *_view->location();
    const int lastLevel = user.findLastLevel();
    // On a location without the player's overall last level, the last level on that location
    // counts instead.
    return location.hasLevel(lastLevel) ? lastLevel : user.findLastLevelOnLocation(location.location);
}

Ref<const match3::LocationData> MapCamera::focusedLocation() const {
    const Rectangle seen = _container->scrollController().currentPosition();
    // Takes the middle of the visible part: a left edge of 200 and a width of 800 give 600.
    return _view->getCenteredLocation(seen.x + seen.width / 2, seen.y + seen.height / 2);
}

void MapCamera::scrollMap(Point point, bool animate, float duration) const {
    // Only y has an effect; the x of the point is ignored.
    _container->setScrollTo(point.y, animate, duration);
}

void MapCamera::scrollMapToLevel(int level) const {
    scrollMap(getHolderPoint(level, false).value_or(_view->center()), false);
}

void MapCamera::scrollMapTo(display::DisplayObject& part) const {
    scrollMap(part.getBounds(&_container->scrollContainer()).center(), false);
}

void MapCamera::zoomLocation(float zoom, bool animate) const {
    if (animate) {
        tween::to(_container, 1, {{tween::property<&LocationContainer::zoom, &LocationContainer::setZoom>, zoom}});
    } else {
        _container->setZoom(zoom);
    }
}

void MapCamera::scrollAndShowStars(bool animate) {
    constexpr int ALL_STARS = 3;
    constexpr int LEVELS_AHEAD = 2;
    const match3::LocationData& location = *_view->location();
    _showsStarsHint = true;
    _view->showStarsHint(location, *_hintLayer);

    int first = location.levelBegin();
    // Finds the first level with fewer than three stars, and stops at the location's last level if
    // there is none.
    while (first < location.levelEnd() && player::M3User::instance().getLevelStar(first) >= ALL_STARS) {
        ++first;
    }
    // For a location of levels 21 to 40: if 30 is both the first lacking stars and the current
    // one, the range ends at 32 and the view goes to 31. If the first is 24 and the current one
    // 30, the range runs to 40 and the view goes to 32. The minimum keeps the range within the
    // location.
    const int last =
        first == getCurrentLevel() ? std::min(first + LEVELS_AHEAD, location.levelEnd()) : location.levelEnd();
    if (const std::optional<Point> middle = getHolderPoint(first + (last - first) / 2, false)) {
        scrollMap(*middle, animate);
    }
}

void MapCamera::setMapPosition() {
    const Ref<player::UserLevel>& ended = player::M3Repository::getInstance().levelResult.endedLevel();
    if (_showsStarsHint) {
        // Not animated, as the map must be in position at once when it opens or is resized.
        scrollAndShowStars(false);
    } else if (ended && ended->level >= _view->location()->levelBegin() && ended->completedFirstTime()) {
        scrollMapToLevel(ended->level);
    } else {
        scrollMapToLevel(getCurrentLevel());
    }
}

}  // namespace game::screens
