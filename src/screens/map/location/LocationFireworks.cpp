#include "screens/map/location/LocationFireworks.h"

#include "match3/board/Utils.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "screens/map/location/commonClips.h"
#include "services/sound/SoundManager.h"
#include "shell/Repository.h"

namespace game::screens {

namespace {

constexpr int FIREWORKS_COUNT = 7;
/// The margin of the screen that stays free of fireworks.
constexpr float FIREWORKS_AREA_PADDING = 160;

}  // namespace

void LocationFireworks::dispose() {
    tween::Tweens::killTweensOf(this);
    _callback = nullptr;
    Sprite::dispose();
}

void LocationFireworks::playFireworks(Delegate<void()> callback) {
    _callback = std::move(callback);
    for (int i = 0; i < FIREWORKS_COUNT; ++i) {
        tween::Delayed::call(i * match3::Utils::randRange(0.1F, 0.4F), this, &LocationFireworks::startOneFirework);
    }
}

void LocationFireworks::startOneFirework() {
    ++_countFireworks;
    const auto clip = createCommonClip("salute");
    if (!clip) {
        endFireworks();
        return;
    }
    const shell::GameResizer& screen = *shell::Repository::getInstance()->resizer();
    const Point size{static_cast<float>(screen.stageWidth()), static_cast<float>(screen.stageHeight())};
    const Point padding{FIREWORKS_AREA_PADDING, FIREWORKS_AREA_PADDING};
    const Point topLeft = globalToLocal(padding * screen.scaleStage());
    const Point bottomRight = globalToLocal((size - padding) * screen.scaleStage());

    clip->setX(topLeft.x + (bottomRight.x - topLeft.x) / FIREWORKS_COUNT * _countFireworks);
    clip->setY(match3::Utils::randRange(topLeft.y, bottomRight.y));
    clip->setScale(match3::Utils::randRange(0.3F, 1));
    addChild(clip);
    clip->gotoAndPlay("default", 1, {this, &LocationFireworks::endFireworks});
    if (services::SoundManager* const sounds = services::SoundManager::getInstance()) {
        sounds->playSound("firework");
    }
}

void LocationFireworks::endFireworks() {
    if (--_countFireworks == 0) {
        std::exchange(_callback, {})();
    }
}

}  // namespace game::screens
