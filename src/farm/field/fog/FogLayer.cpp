/*
 * Covers the field with a fog cut open by the circles of the opened zones, and cross-fades to a
 * new one when the zones change. revealInitalZones() makes the first fog before it starts
 * listening, because the change handler fades out the fog that is there. The layer holds at most
 * two fogs: the current one, and the previous one until its fade ends or the next change arrives.
 */
#include "farm/field/fog/FogLayer.h"

#include "display/tree/tweenProperties.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmZoneDO.h"
#include "farm/model/user/FarmUser.h"
#include "platform/tween/Tween.h"
#include "platform/tween/Tweens.h"

namespace game::farm {

namespace {

constexpr float FOG_ALPHA = 0.4F;

}  // namespace

void FogLayer::dispose() {
    _hearingZones.release();
    BaseLayer::dispose();
}

void FogLayer::revealInitalZones() {
    createFog();
    _hearingZones = FarmUser::instance().listen(FarmGameEvent::ZONES_CHANGED, {this, &FogLayer::onZonesChanged});
}

void FogLayer::createFog() {
    constexpr float FOG_PIXEL = 16;  // in the field's pixels, like SOFT_EDGE
    constexpr float SOFT_EDGE = 64;
    // The count of fog pixels is cut to a whole number, and the scale is derived from it so that
    // the width is still covered: a field 1000 wide gets 62 pixels at a scale of about 16.13.
    const auto width = static_cast<int>(_fieldWidth / FOG_PIXEL);
    const float scale = _fieldWidth / static_cast<float>(width);
    _currentFog = make<FogSprite>(width, static_cast<int>(_fieldHeight / FOG_PIXEL));
    _currentFog->setScale(scale);
    _currentFog->setAlpha(FOG_ALPHA);
    addChild(_currentFog);
    // reveal() asks for a redraw too, but it is not called when no zone is open.
    _currentFog->invalidate();
    for (const FarmZoneDO* zone : FarmUser::instance().zonesManager().getOpenedZones()) {
        for (const FarmZonePoint& circle : zone->points) {
            _currentFog->reveal({circle.x / scale, circle.y / scale}, circle.r / scale, SOFT_EDGE / scale);
        }
    }
}

void FogLayer::onZonesChanged(events::Event& /*event*/) {
    constexpr double FADE_SECONDS = 1;
    // This fog may still be fading in from the last change. That tween has to end before the
    // fade-out is started, or both would set the alpha.
    tween::Tweens::killTweensOf(_currentFog.get());
    destroyPrevFog();
    _prevFog = _currentFog;
    createFog();
    _currentFog->setAlpha(0);
    tween::to(_prevFog, FADE_SECONDS, {{display::ALPHA, 0}}).onComplete(this, &FogLayer::destroyPrevFog);
    tween::to(_currentFog, FADE_SECONDS, {{display::ALPHA, FOG_ALPHA}});
}

void FogLayer::destroyPrevFog() {
    // The field is emptied first, so a later call finds nothing to remove.
    if (const Ref<FogSprite> fog = std::exchange(_prevFog, nullptr)) {
        tween::Tweens::killTweensOf(fog.get());
        fog->removeFromParent(true);
    }
}

}  // namespace game::farm
