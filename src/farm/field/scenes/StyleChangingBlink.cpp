/*
 * Blinks a group of objects by tweening one alpha value that setEffectValue() hands to each of
 * them. fadeDown() and fadeUp() start each other on completion, so the blinking goes on until
 * abort() kills the running tween.
 */
#include "farm/field/scenes/StyleChangingBlink.h"

#include "platform/tween/Tweens.h"

namespace game::farm {

namespace {

constexpr auto BLINK_ALPHA = tween::property<&StyleChangingBlink::effectValue, &StyleChangingBlink::setEffectValue>;

}  // namespace

StyleChangingBlink::StyleChangingBlink(Ref<BuilderObjectBase> main, std::vector<Ref<BuilderObjectBase>> fakes)
    : _objects(std::move(fakes)) {
    _objects.push_back(std::move(main));
}

void StyleChangingBlink::start() {
    AnimationScenarioBase::start();
    fadeDown();
}

void StyleChangingBlink::abort() {
    // The base goes first, because it kills the tween that would otherwise change the alpha again.
    // The list is cleared last, as setEffectValue() needs it to make the objects opaque.
    AnimationScenarioBase::abort();
    setEffectValue(1);
    _objects.clear();
}

void StyleChangingBlink::stop() {
    if (started()) {
        abortAndDelete();
    } else if (!aborted()) {
        cancelStart();
    }
}

void StyleChangingBlink::setEffectValue(float alpha) {
    _effectValue = alpha;
    for (const Ref<BuilderObjectBase>& object : _objects) {
        object->setAlpha(alpha);
    }
}

void StyleChangingBlink::fadeDown() {
    // The first fade runs from 1 to 0.5, later ones from 0.95, so a full cycle takes 1.2 seconds.
    tween::to(refTo(this), 0.8, {{BLINK_ALPHA, 0.5}}).onComplete(this, [this] { fadeUp(); });
}

void StyleChangingBlink::fadeUp() {
    tween::to(refTo(this), 0.4, {{BLINK_ALPHA, 0.95}}).onComplete(this, [this] { fadeDown(); });
}

}  // namespace game::farm
