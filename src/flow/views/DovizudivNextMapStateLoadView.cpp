/*
 * Slides two maps vertically as one strip with a band of clouds between them. The new map is first
 * placed beyond the band, then both containers move by the same distance with the same time and
 * easing, and the old one's tween reports the end. If the band is missing or a state isn't
 * initialized, the callback comes at once and there is no slide.
 */
#include "flow/views/DovizudivNextMapStateLoadView.h"

#include "display/tree/tweenProperties.h"
#include "flow/ISlidingMap.h"
#include "flow/views/stateLoaderLibrary.h"

namespace game::flow {

void DovizudivNextMapStateLoadView::preStateView(const Done& onComplete) {
    constexpr float BAND_WIDTH = 1163;
    constexpr float BAND_OVERHANG = 105;
    constexpr double SLIDE_TIME = 1.5;

    _newMapState->initialize();
    const Ref<display::Image> band = createMapTransition();
    if (!band || !_oldMapState->initialized() || !_newMapState->initialized()) {
        onComplete();
        return;
    }
    // These casts throw for a state that isn't an ISlidingMap; createLoadingView chooses this view
    // only if both are.
    auto& oldMap = dynamic_cast<ISlidingMap&>(*_oldMapState);
    auto& newMap = dynamic_cast<ISlidingMap&>(*_newMapState);
    for (ISlidingMap* map : {&oldMap, &newMap}) {
        map->deactivateScroll();
        map->locationContainer().setY(0);
    }
    display::DisplayObjectContainer& oldContainer = oldMap.locationContainer();
    const Rectangle oldBounds = oldMap.stateBounds();
    const Rectangle newBounds = newMap.stateBounds();
    const float scale = oldContainer.scaleX();

    band->setScale(BAND_WIDTH / band->width());
    // As a child of the old map the band travels with it, so its place is in that container's
    // units: bounds are divided by the scale here, and the band's height is multiplied by it for
    // the gap.
    oldContainer.addChild(band);
    const float gap = band->height() * scale;
    const bool goesDown = _newMapState->data().location->location < _oldMapState->data().location->location;
    band->setX(oldBounds.x / scale - BAND_OVERHANG);
    band->setY(goesDown ? oldBounds.bottom() / scale : oldBounds.y / scale - band->height());
    // If both maps reach from 0 to 800 and the gap is 100, the new map starts at 900 when going
    // down and at -900 when going up.
    const float distance = goesDown ? oldBounds.bottom() - newBounds.y + gap : oldBounds.y - newBounds.bottom() - gap;

    newMap.locationContainer().setY(distance);
    tween::to(&newMap.locationContainer(), SLIDE_TIME, {{display::Y, 0}}).ease(tween::Ease::CubicInOut);
    tween::to(&oldContainer, SLIDE_TIME, {{display::Y, -distance}})
        .ease(tween::Ease::CubicInOut)
        .onComplete(onComplete);
}

}  // namespace game::flow
