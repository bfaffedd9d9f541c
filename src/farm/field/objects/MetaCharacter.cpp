/*
 * Adds clips and scripted scenes to the walking of MovableBase. The base calls initMoveAnimation()
 * for each step and endMoveAnimation() when the walk ends. `_isMoving` keeps the opening clip to
 * the first step, and callbacks lead from there to the looping or idle clip. Scripted scenes are
 * passed to the view, whose finish event is dispatched again from here.
 */
#include "farm/field/objects/MetaCharacter.h"

#include <cmath>

#include "farm/field/views/ICharacterView.h"

namespace game::farm {

MetaCharacter::MetaCharacter(Ref<FarmBuilding> data) : MovableBase(std::move(data)) {
    _speed = static_cast<float>(info().params.getParam("speed").asDouble(1));
}

bool MetaCharacter::inRadius(const RoadCell& cell) const {
    // The edge counts as inside: with centre (10, 10) and radius 5, cell (13, 14) is exactly 5
    // away and passes.
    return !center || std::hypot(cell.x - center->x, cell.y - center->y) <= radius;
}

bool MetaCharacter::isIdle() const {
    return getClip() && getClip()->getCurrentState() == "Idle";
}

void MetaCharacter::modifyClipScaleX(float xflip) const {
    if (xflip != 0 && getClip()) {
        getClip()->setScaleX(xflip);
    }
}

// Walking.

void MetaCharacter::initMoveAnimation(Point from, Point to) {
    MovableBase::initMoveAnimation(from, to);
    modifyClipScaleX(facing(from, to));
    // Later steps find the flag already set, so they only turn the clip and don't restart it.
    if (!std::exchange(_isMoving, true) && getClip()) {
        getClip()->gotoAndPlay("MoveStart", 1, {this, &MetaCharacter::playMoveAnimation});
    }
}

void MetaCharacter::endMoveAnimation() {
    MovableBase::endMoveAnimation();
    _isMoving = false;
    if (getClip()) {
        getClip()->gotoAndPlay("MoveEnd", 1, {this, &MetaCharacter::playIdleAnimation});
    }
}

void MetaCharacter::playMoveAnimation() {
    if (getClip()) {
        getClip()->gotoAndPlay("Move");
    }
}

void MetaCharacter::playIdleAnimation() {
    if (getClip()) {
        getClip()->gotoAndPlay("Idle");
    }
}

// Scripted animations.

bool MetaCharacter::playScenarioAnimation(const std::string& armature, const std::string& animationName, float xflip) {
    auto* const actor = dynamic_cast<ICharacterView*>(view());
    if (!actor) {
        return false;
    }
    _scenarioAnimation = view()->listen(ICharacterView::SCEN_ANIM_FINISHED, {this, &MetaCharacter::onScenAnimFinished});
    actor->playScenarioAnimation(armature, animationName, xflip);
    return true;
}

void MetaCharacter::onScenAnimFinished(display::Event& /*event*/) {
    // Released before dispatching, so that a listener which starts the next animation keeps its
    // new hold.
    _scenarioAnimation.release();
    dispatchEventWith(ICharacterView::SCEN_ANIM_FINISHED);
}

bool MetaCharacter::isScenarioAnimationInProgress() const {
    const auto* const actor = dynamic_cast<const ICharacterView*>(view());
    return _scenarioAnimation || (actor && actor->isScenarioAnimation());
}

}  // namespace game::farm
