/*
 * Flies a heart from a dialog's element to the lives panel and then calls back. fly() opens the
 * reward layer and starts the tween, land() ends the flight with a sound and the callback, and
 * dispose() clears up for both a landing and an early end. Each showRewards() here is matched by
 * one complete().
 */
#include "widgets/lives/LifeEffect.h"

#include "animation/SkeletalAnimationClip.h"
#include "assets/libraries/AssetManager.h"
#include "display/tree/tweenProperties.h"
#include "platform/tween/Tweens.h"
#include "services/sound/SoundManager.h"
#include "shell/layout/ApplicationLayers.h"
#include "widgets/panels/LifesPanel.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::widgets {

using services::SoundManager;

void LifeEffect::fly(display::DisplayObject& from, const Options& options) {
    constexpr double SECONDS = 1;
    if (isFlying()) {
        return;
    }
    _onLanded = options.onLanded;
    RewardEffectsLayer& rewards = RewardEffectsLayer::getInstance();
    // The list is empty on purpose. With completeIfEmpty off, the layer stays up until complete()
    // is called.
    rewards.showRewards({}, {.completeIfEmpty = false, .place = options.place});
    const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName("common");
    const auto clip = library && rewards.lifesPanel() ? library->createSkeletalAnimationClip("LifeEffect") : nullptr;
    if (!clip) {
        // Without a heart dispose() has nothing to do, so the layer is completed here. land()
        // still runs, so that the caller gets its callback.
        rewards.complete();
        land();
        return;
    }
    _heart = clip;
    clip->setName("LifeEffect");
    clip->touchable = false;
    clip->gotoAndPlay("LifeEffect");
    display::DisplayObjectContainer& layer = *shell::ApplicationLayers::getInstance()->accrualEffectsLayer;
    layer.addChild(clip);
    clip->setScale(static_cast<float>(rewards.uiScale()));

    // Both ends are measured in the layer that holds the heart, since the two objects may have
    // different parents.
    const auto middleOf = [&](display::DisplayObject& object) {
        const Rectangle box = object.getBounds(&layer);
        return Point{box.x + box.width / 2, box.y + box.height / 2};
    };
    const Point start = middleOf(from);
    const Point end = middleOf(*rewards.lifesPanel()->getTargetIcon());
    clip->setX(start.x);
    clip->setY(start.y);
    tween::to(_heart, SECONDS, {{display::X, end.x}, {display::Y, end.y}}).onComplete(this, &LifeEffect::land);
    SoundManager::getInstance()->playSound(options.sound);
}

void LifeEffect::land() {
    SoundManager::getInstance()->playSound("life_collect");
    // Comes before the callback, which therefore finds isFlying() false and may start another
    // flight.
    dispose();
    std::exchange(_onLanded, nullptr)();
}

void LifeEffect::dispose() {
    if (const Ref<display::DisplayObject> heart = std::exchange(_heart, nullptr)) {
        // Stops a heart that is still on its way, so that land() isn't called after an early end.
        tween::Tweens::killTweensOf(heart.get());
        heart->removeFromParent(true);
        if (auto* const rewards = context::AppContext::find<RewardEffectsLayer>(); rewards && !rewards->disposed()) {
            rewards->complete();
        }
    }
}

}  // namespace game::widgets
