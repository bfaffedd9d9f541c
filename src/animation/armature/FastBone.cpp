/*
 * Computes where a bone stands in its armature from its rest transform, an offset and its parent.
 * The animation calls setOffset(), which only marks the bone and the armature; the work is done in
 * update(), which the armature calls for parents before children. Slots then read the matrix and
 * hasMoved().
 */
#include "animation/armature/FastBone.h"

#include <algorithm>

#include "animation/armature/ArmatureEvents.h"
#include "animation/armature/FastArmature.h"

namespace game::animation {

FastBone::FastBone(FastArmature& armature, const BoneData& data, const FastBone* parent)
    : _armature(&armature), _data(&data), _parent(parent) {}

void FastBone::setVisible(bool visible) {
    if (visible == _visible) {
        return;
    }
    _visible = visible;
    for (const auto& slot : _armature->slotList()) {
        // Slots are matched by the bone's address, so a bone must not move in memory while slots
        // refer to it.
        if (&slot->parent() == this) {
            slot->updateDisplayVisible();
        }
    }
    _armature->updateMesh();
}

// First means first in the armature's slot list, which is not the z-order.
FastSlot* FastBone::slot() const {
    for (const auto& slot : _armature->slotList()) {
        if (&slot->parent() == this) {
            return slot.get();
        }
    }
    return nullptr;
}

FastSlot* FastBone::lastSlot() const {
    const auto& slots = _armature->slotList();
    const auto last =
        std::find_if(slots.rbegin(), slots.rend(), [this](const auto& slot) { return &slot->parent() == this; });
    return last != slots.rend() ? last->get() : nullptr;
}

Ref<display::DisplayObject> FastBone::display() const {
    const FastSlot* const first = slot();
    return first ? first->display() : nullptr;
}

void FastBone::setDisplay(const Ref<display::DisplayObject>& display) {
    if (FastSlot* const first = slot()) {
        first->setDisplay(display);
    }
}

FastArmature* FastBone::childArmature() const {
    const FastSlot* const first = slot();
    return first ? first->childArmature() : nullptr;
}

void FastBone::setOffset(const BoneTransform& offset, Point pivot) {
    _offset = offset;
    _tweenPivot = pivot;
    _needUpdate = true;
    // Without this the armature would skip the whole bone pass and the new offset would stay
    // unused.
    _armature->invalidUpdate();
}

void FastBone::arriveAtFrame(const KeyFrame& frame, const BaseAnimationState& state) {
    if (!frame.event.empty() && _armature->hasEventListener(FrameEvent::BONE_FRAME_EVENT)) {
        _armature->addEvent(std::make_unique<FrameEvent>(frame.event, this, state));
    }
}

void FastBone::update() {
    // The parent's flag must already be that of this pass, hence parents first. A move thereby
    // reaches all descendants, even those with no offset change of their own.
    _hasMoved = _needUpdate || (_parent && _parent->_hasMoved);
    _needUpdate = false;
    if (!_hasMoved) {
        return;
    }
    _global = _data->transform;
    _global.add(_offset);
    if (_parent && _data->inheritRotation && _data->inheritScale) {
        _global.leaveParent(_parent->_global, _parent->_globalTransformMatrix);
    } else if (_parent) {
        // The matrix is made from the reduced transform, so that both arguments describe the same
        // parent.
        const BoneTransform inherited = _data->inherited(_parent->_global);
        _global.leaveParent(inherited, inherited.matrix());
    }
    _globalTransformMatrix = _global.matrix();
}

}  // namespace game::animation
