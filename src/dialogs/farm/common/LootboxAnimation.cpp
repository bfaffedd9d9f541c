/*
 * Plays a lootbox's animations as a chain in which the end of one step calls the next.
 * startAnimation() creates the clip and brings it to its idle loop, where the chain halts until
 * the owner calls playOpenAnimation(); opening then leads to closing and to the final event by
 * itself. startAnimation() must come first, since the other steps use the clip it creates.
 */
#include "dialogs/farm/common/LootboxAnimation.h"

#include <stdexcept>

#include "assets/libraries/AssetManager.h"
#include "display/tree/tweenProperties.h"
#include "platform/tween/Tween.h"

namespace game::dialogs {

void LootboxAnimation::startAnimation(std::string_view nameLootbox, std::optional<Rectangle> bounds, Point endPoint) {
    using namespace display;
    _clip = assets::AssetManager::getByName("common")->createSkeletalAnimationClip(nameLootbox);
    if (!_clip) {
        throw std::runtime_error("There is no lootbox armature " + std::string(nameLootbox));
    }
    addChild(_clip);
    if (!bounds) {
        _clip->setX(endPoint.x);
        _clip->setY(endPoint.y);
        playIdleyAnimation();
        return;
    }
    // The clip is placed by its centre: bounds with x 100 and width 80 put it at 140. Setting the
    // size changes its scale, which the flight brings back to 1.
    _clip->setX(bounds->x + bounds->width / 2);
    _clip->setY(bounds->y + bounds->height / 2);
    _clip->setWidth(bounds->width);
    _clip->setHeight(bounds->height);
    _clip->gotoAndPlay("fly");
    tween::to(_clip, 1.6, {{SCALE_X, 1}, {SCALE_Y, 1}, {X, endPoint.x}, {Y, endPoint.y}})
        .onComplete(this, &LootboxAnimation::playIdleyAnimation);
}

// Each step starts its animation before its event, whose listener may already ask for the next step.

void LootboxAnimation::playIdleyAnimation() {
    _clip->gotoAndPlay("idle");
    dispatchEventWith(COMPLETE_FLY);
}

void LootboxAnimation::playOpenAnimation() {
    _clip->gotoAndPlay("open", 1, {this, &LootboxAnimation::playCloseAnimation});
}

void LootboxAnimation::playCloseAnimation() {
    _clip->gotoAndPlay("close", 1, {this, &LootboxAnimation::endAnimation});
    dispatchEventWith(COMPLETE_OPEN);
}

void LootboxAnimation::endAnimation() {
    dispatchEventWith(COMPLETE);
}

}  // namespace game::dialogs
