/*
 * Plays a chain of steps in which each starts the next: tapOnSource(), dragToTarget(), fade() and
 * endCycle(), which either waits and begins again or hides everything. All points are converted to
 * the root container's coordinates once, at the start of a show. hide() can break the chain at any
 * step, and keeps the hand, the bubble and the parameters for another show. Only dispose() lets go
 * of them.
 */
#include "farm/field/overlays/DovizudivInactiveHint.h"

#include "assets/libraries/AssetManager.h"
#include "display/tree/tweenProperties.h"
#include "farm/field/overlays/SingleTextTooltip.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"

namespace game::farm {

void DovizudivInactiveHint::dispose() {
    // Must come first: it needs the hand, the bubble and the moved objects that are released
    // below.
    hide();
    _isDestroyed = true;
    if (const auto hand = std::exchange(_armatureObj, nullptr)) {
        hand->dispose();
    }
    if (const auto bubble = std::exchange(_messageTooltip, nullptr)) {
        bubble->dispose();
    }
    _params = {};
    EventDispatcher::dispose();
}

void DovizudivInactiveHint::showDragDrop(InactiveHintParams params) {
    const auto root = _rootDisplayObject.lock();
    if (_isActive || _isDestroyed || !root) {
        return;
    }
    _isActive = true;
    _params = std::move(params);
    ++_showedTimesCount;
    // endCycle() counts this down to 2, 1 and 0, which makes three passes with two pauses.
    _repeatsRemain = 3;

    // Goes by way of the stage's coordinates, so a point without a space is taken as already being
    // in them.
    const auto toRoot = [&](const Ref<display::DisplayObject>& space, Point point) {
        return root->globalToLocal(space ? space->localToGlobal(point) : point);
    };
    _rootPointFrom = toRoot(_params.dragFrom, _params.fromPoint);
    _rootPointTo = toRoot(_params.dragTo, _params.toPoint);
    if (!_params.hintText.empty()) {
        showTextBubble(_params.hintText, toRoot(_params.dragTo, _params.hintPosition.value_or(_params.toPoint)));
    }
    tapOnSource();
}

void DovizudivInactiveHint::showTextBubble(const std::string& hintText, Point targetPoint, bool up) {
    const auto root = _rootDisplayObject.lock();
    if (_isDestroyed || !root) {
        return;
    }
    // The direction is fixed when a bubble is made, so one that points the other way is replaced.
    // Otherwise the bubble is used again with a new text and place.
    if (_messageTooltip && _tipPointsUp != up) {
        std::exchange(_messageTooltip, nullptr)->removeFromParent(true);
    }
    if (!_messageTooltip) {
        _tipPointsUp = up;
        _messageTooltip = make<SingleTextTooltip>(hintText, up, false);
        _messageTooltip->touchable = false;
    }
    // hide() only detaches the bubble, so a kept one has to be added again.
    if (!_messageTooltip->parent()) {
        root->addChild(_messageTooltip);
    }
    _messageTooltip->setText(hintText);
    _messageTooltip->setX(targetPoint.x);
    _messageTooltip->setY(targetPoint.y);
}

void DovizudivInactiveHint::tapOnSource() {
    const auto root = _rootDisplayObject.lock();
    // Made at the first show and kept. If the library yields no clip, the show ends just below.
    if (!_armatureObj) {
        _armatureObj = assets::AssetManager::getByName("common")->createSkeletalAnimationClip("HelperHand");
    }
    if (!root || !_armatureObj) {
        hide();
        return;
    }
    const auto putAtStart = [this](display::DisplayObject& object) {
        object.setX(_rootPointFrom.x);
        object.setY(_rootPointFrom.y);
    };
    // The objects wait unseen at the start until the hand has tapped; dragToTarget() reveals them.
    movedObjectsVisible(false);
    for (const auto& object : _params.movedObjects) {
        putAtStart(*object);
    }
    putAtStart(*_armatureObj);
    _armatureObj->touchable = false;
    // The last pass faded the hand to 0.
    _armatureObj->setAlpha(1);
    root->addChild(_armatureObj);
    _armatureObj->gotoAndPlay("swipe_start", 1, {this, &DovizudivInactiveHint::dragToTarget});
}

void DovizudivInactiveHint::dragToTarget() {
    // The clip's callback may arrive after a hide(), and must not start a drag then.
    if (!_isActive) {
        return;
    }
    const auto drag = [this](display::DisplayObject* object) {
        return tween::to(object, 1, {{display::X, _rootPointTo.x}, {display::Y, _rootPointTo.y}})
            .delay(0.25)
            .ease(tween::Ease::QuadInOut);
    };
    movedObjectsVisible(true);
    for (const auto& object : _params.movedObjects) {
        drag(object.get());
    }
    // Only the hand's tween carries the chain on. The objects run beside it with the same delay,
    // duration and easing, so they stay under the hand.
    drag(_armatureObj.get()).onComplete(this, &DovizudivInactiveHint::fade);
    dispatchEvent(events::Event(TAP_COMPLETE));
}

void DovizudivInactiveHint::fade() {
    movedObjectsVisible(false);
    tween::to(_armatureObj, 0.33, {{display::ALPHA, 0}})
        .delay(0.25)
        .ease(tween::Ease::QuadIn)
        .onComplete(this, &DovizudivInactiveHint::endCycle);
}

void DovizudivInactiveHint::endCycle() {
    _armatureObj->removeFromParent();
    // The test is for 0 or less because hideInNextCycle() sets the counter to 0, which becomes -1
    // here.
    if (--_repeatsRemain <= 0) {
        hide();
    } else {
        tween::Delayed::call(2, this, &DovizudivInactiveHint::tapOnSource);
    }
    // Sent after hide() in the last pass, so a listener finds the hint inactive by then.
    dispatchEvent(events::Event(MOVE_COMPLETE));
}

void DovizudivInactiveHint::hide() {
    _isActive = false;
    // The pause between passes is bound to this object, while the drag and the fade are bound to
    // the hand and the moved objects. Each target therefore needs its own kill, or a leftover step
    // would go on with the chain.
    tween::Tweens::killTweensOf(this);
    if (_armatureObj) {
        tween::Tweens::killTweensOf(_armatureObj.get());
        _armatureObj->stop(true);
        _armatureObj->removeFromParent();
    }
    if (_messageTooltip) {
        _messageTooltip->removeFromParent();
    }
    for (const auto& object : _params.movedObjects) {
        tween::Tweens::killTweensOf(object.get());
    }
    movedObjectsVisible(false);
}

void DovizudivInactiveHint::hideInNextCycle() {
    _repeatsRemain = 0;
    if (!_isActive) {
        hide();
    }
}

void DovizudivInactiveHint::resize() {
    if (_isActive) {
        // Needed because showDragDrop() ignores calls during a show. The parameters outlast
        // hide(), and the points are converted anew with three full passes ahead.
        hide();
        showDragDrop(_params);
    }
}

void DovizudivInactiveHint::movedObjectsVisible(bool visible) const {
    for (const auto& object : _params.movedObjects) {
        object->setVisible(visible);
    }
}

}  // namespace game::farm
