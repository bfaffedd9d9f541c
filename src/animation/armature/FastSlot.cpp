/*
 * Keeps the state of a slot, namely display index, matrix and colour, and leaves the drawing to
 * subclasses. That state comes either from key frames and the bone's movement or, when a cache
 * plays, from recorded frames through updateByCache(). An animation for a child armature is only
 * noted here and starts in advanceChildArmature().
 */
#include "animation/armature/FastSlot.h"

#include "animation/armature/FastArmature.h"

namespace game::animation {

FastSlot::FastSlot(FastArmature& armature, const FastBone& parent, const SlotData& data)
    : _armature(armature), _parent(parent), _data(&data) {}

void FastSlot::buildDisplays(const std::set<int>* wanted) {
    for (size_t i = 0; i < _data->displays.size(); ++i) {
        if (!hasDisplay(i) && (!wanted || wanted->contains(static_cast<int>(i)))) {
            buildDisplay(i);
        }
    }
}

void FastSlot::changeDisplayIndex(int index) {
    // With three displays, 2 stays 2, while 3 and -5 both become -1.
    const int known = index < displayCount() ? std::max(index, -1) : -1;
    if (known != _displayIndex) {
        clearCurrentDisplay();
        initCurrentDisplay(known);
    }
}

void FastSlot::clearCurrentDisplay() {
    if (_displayIndex < 0) {
        return;
    }
    // All of this acts on the old display, so it has to run before the index changes.
    if (FastArmature* const child = childArmature()) {
        child->resetAnimation();
    }
    updateDisplayColor({});
    showDisplay(false);
}

void FastSlot::initCurrentDisplay(int index) {
    _displayIndex = index;
    if (index < 0) {
        return;
    }
    // Bones aren't updated while a cache plays, so the matrix in store is used as it is. Otherwise
    // it is computed anew, since each display has its own transform.
    if (_armature.animation().lastAnimationState().isUseCache()) {
        updateTransform();
    } else {
        updateMatrix();
    }
    showDisplay(_parent.visible());
    if (FastArmature* const child = childArmature()) {
        const std::string& animation = _armature.animation().lastAnimationName();
        _childAnimation = child->animation().hasAnimation(animation) ? animation : "";
    }
}

void FastSlot::advanceChildArmature(float passedTime) {
    FastArmature* const child = childArmature();
    if (!child) {
        return;
    }
    // Taking the request out first makes it start once only. No value means nothing to start,
    // whereas an empty name means play().
    if (const auto animation = std::exchange(_childAnimation, {})) {
        animation->empty() ? child->animation().play() : void(child->animation().gotoAndPlay(*animation));
    }
    child->advanceTime(passedTime);
}

void FastSlot::updateDisplayColor(const ColorTransformLite& color) {
    if (color == _color) {
        return;
    }
    _color = color;
    if (_displayIndex >= 0) {
        updateColor();
    }
}

ColorTransformLite FastSlot::drawnColor() const {
    // NaN fails the comparison and becomes 0; 1.4 becomes 1. The stored colour stays unclamped, so
    // recordings keep the original values.
    const auto cut = [](float share) { return share > 0 ? std::min(share, 1.0F) : 0; };
    return {cut(_color.alphaMultiplier), cut(_color.redMultiplier), cut(_color.greenMultiplier),
            cut(_color.blueMultiplier)};
}

void FastSlot::resetToOrigin() {
    changeDisplayIndex(0);
    updateDisplayColor({});
}

void FastSlot::hide() {
    if (!_data->displays.empty()) {
        changeDisplayIndex(-1);
    }
}

void FastSlot::arriveAtFrame(const KeyFrame& frame) {
    // The index goes first so that the action reaches the child of the new display, where it
    // replaces the animation chosen by initCurrentDisplay().
    changeDisplayIndex(frame.displayIndex);
    const FastArmature* const child = frame.action.empty() ? nullptr : childArmature();
    if (child && child->armatureData()->animations.has(frame.action)) {
        _childAnimation = frame.action;
    }
}

void FastSlot::update() {
    if (_parent.hasMoved()) {
        updateMatrix();
    }
}

void FastSlot::updateMatrix() {
    const auto index = static_cast<size_t>(_displayIndex);
    // Index -1 turns into a huge unsigned number and so gets the identity matrix, as does a
    // display that the data don't know.
    _globalTransformMatrix = index < _data->displays.size() ? _data->displays[index].transformMatrix : Matrix();
    _globalTransformMatrix.translate(_parent.tweenPivot().x, _parent.tweenPivot().y);
    _globalTransformMatrix.concat(_parent.globalTransformMatrix());
    if (_displayIndex >= 0) {
        updateTransform();
    }
}

void FastSlot::updateDisplayVisible() {
    if (_displayIndex >= 0) {
        showDisplay(_parent.visible());
    }
}

void FastSlot::updateByCache(const SlotFrameCache& frame) {
    // A change of display resets the colour, so the recorded colour must follow it.
    changeDisplayIndex(frame.displayIndex);
    updateDisplayColor(frame.colorTransform);
    if (frame.globalTransformMatrix == _globalTransformMatrix) {
        return;
    }
    _globalTransformMatrix = frame.globalTransformMatrix;
    if (_displayIndex >= 0) {
        updateTransform();
    }
}

}  // namespace game::animation
