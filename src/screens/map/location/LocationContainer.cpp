/*
 * Fits a location's art to the stage and keeps the scroll controller, the road points and the
 * parallaxes in step with it. construct() must come first, since it makes the controller the other
 * methods use. setLocation() puts in the art and calls resize(), which derives scale, viewport and
 * springs from the stage and art sizes. Each scroll change then comes back through
 * onScrollCallBack().
 */
#include "screens/map/location/LocationContainer.h"

#include <algorithm>

#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"

namespace game::screens {

namespace {

constexpr float ZOOM_PORTRAIT = 1.2F;
/// The share of the art's height, at its top and at its bottom, that is only seen by pulling the spring.
constexpr float SPRING_H = 0.05F;

}  // namespace

void LocationContainer::construct() {
    Sprite::construct();
    setName("LocationContainer");
    _scrollController = make<ui::UIScrollController>();
    addChild(_scrollController);
    _scrollController->setHasClipRect(false);
    _scrollController->manualInit();
    _scrollController->horisontalScrollEnabled(false);
    _scrollController->springWithoutScroll = true;
    _scrollController->addEventListener(display::Event::CHANGE, {this, &LocationContainer::onScrollCallBack});

    events::EventDispatcher& ed = player::M3Repository::getInstance().eventDispatcher();
    _hearingFreeze = ed.listen(player::UIEvent::FREEZE_SCROLL_CONTROLLERS, {this, &LocationContainer::onFreeze});
    _hearingUnfreeze = ed.listen(player::UIEvent::UNFREEZE_SCROLL_CONTROLLERS, {this, &LocationContainer::onFreeze});
}

void LocationContainer::dispose() {
    // The dispatcher belongs to the repository, so the listeners are let go before the container
    // is taken down.
    _hearingFreeze.release();
    _hearingUnfreeze.release();
    _location = nullptr;
    Sprite::dispose();
}

void LocationContainer::setLocation(const Ref<Location>& location) {
    // Layers added before the first art survive and lie over it, as the art goes in at index 0.
    // When art is replaced they are disposed with it and must be added again.
    if (_location) {
        clear();
    }
    _location = location;
    scrollContainer().addChildAt(location->locationMc(), 0);
    resize();
}

void LocationContainer::clear() {
    scrollContainer().removeChildren(0, -1, true);
    _location = nullptr;
}

void LocationContainer::resize() {
    const player::M3Repository& repository = player::M3Repository::getInstance();
    // Set before the check for art, so zoom() follows the orientation even while nothing is shown.
    _zoom = repository.isPortrait() ? ZOOM_PORTRAIT : 1;
    if (!_location) {
        return;
    }
    const auto stageWidth = static_cast<float>(repository.stageWidth());
    const auto stageHeight = static_cast<float>(repository.stageHeight());
    // At least 1, because both sizes are divisors below.
    const float artWidth = std::max(getLocation()->getWidth(), 1.0F);
    const float artHeight = std::max(getLocation()->getHeight(), 1.0F);
    const float spring = artHeight * SPRING_H;
    const float usableHeight = artHeight - 2 * spring;
    // The larger ratio covers the stage both ways. In portrait, art of 1000 x 2000 on a 900 x 1800
    // stage has springs of 100 and a usable height of 1800, so the scale is max(0.9, 1) * 1.2 =
    // 1.2.
    const float scale = std::max(stageWidth / artWidth, stageHeight / usableHeight) * _zoom;
    setScale(scale);

    // The stage in the art's units: 900 x 1800 at scale 1.2 gives 750 x 1500. The springs are
    // passed as shares of this height, here 100 / 1500.
    const Rectangle viewport{0, 0, stageWidth / scale, stageHeight / scale};
    _scrollController->setSpringDirections(0, 0, spring / viewport.height, spring / viewport.height);
    _scrollController->viewportSetTo(viewport);
    _scrollController->updateContentSize({0, spring, artWidth, usableHeight});
    _scrollController->setPercentPositionX(0.5F);
}

void LocationContainer::setScrollTo(float y, bool animate, float duration) {
    const ui::UIScrollController& scroll = *_scrollController;
    const float middle = scroll.viewPort().width / 2 + scroll.scrollBounds().width / 2 + scroll.getContentBounds().x;
    _scrollController->setScrollTo({middle, y}, animate, duration);
}

void LocationContainer::setZoom(float zoom) {
    // Read before the scale changes and resize() sets new content bounds, so that the relative
    // height can be restored afterwards.
    const Point position = _scrollController->percentPosition();
    scrollContainer().setScale(zoom);
    resize();
    _scrollController->setScrollToPercents({0.5F, position.y});
}

Rectangle LocationContainer::getLocationBounds() {
    if (!_location) {
        Cc::warn("LocationContainer.getLocationBounds() :: _location:LocationUI is NULL, but requested...");
        return {0, 0, 1, 1};
    }
    return getLocation()->getBackBounds(parent());
}

void LocationContainer::onScrollCallBack(display::Event& /*event*/) {
    if (!_location) {
        return;
    }
    // The position counts from the content's corner, which lies one spring below the art's top.
    // With a spring of 100, position 50 is height 150 in the art, the coordinates
    // showRoadPointsIn() expects.
    Rectangle view = _scrollController->currentPosition();
    view.x += _scrollController->getContentBounds().x;
    view.y += _scrollController->getContentBounds().y;
    _location->showRoadPointsIn(view);
    getLocation()->updateParallaxes(_scrollController->percentPosition().y);
}

void LocationContainer::onFreeze(events::Event& event) {
    // Both listeners lead here, so any type other than the freeze event turns scrolling back on.
    if (event.type() == player::UIEvent::FREEZE_SCROLL_CONTROLLERS) {
        _scrollController->deactivate();
    } else {
        _scrollController->activate();
    }
}

}  // namespace game::screens
