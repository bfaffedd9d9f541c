/*
 * Records the state of an armature's slots frame by frame and later puts a recorded frame back on
 * an armature with slots of the same names.
 */
#include "animation/recorded/AnimationCache.h"

#include "animation/armature/FastArmature.h"

namespace game::animation {

void AnimationCache::addFrame(FastArmature& generator) {
    std::vector<SlotFrameCache>& frame = _frames.emplace_back();
    // The names are written anew with each frame, so show() relies on the slots keeping one order
    // throughout the recording.
    _slotNames.clear();
    for (const auto& slot : generator.slotList()) {
        _slotNames.push_back(slot->name());
        frame.push_back(slot->recorded());
    }
}

void AnimationCache::show(size_t frame, FastArmature& armature) const {
    const auto& slots = armature.slotList();
    for (size_t i = 0; i < slots.size(); ++i) {
        // Usually the slots have the same order as when they were recorded, which saves the search by name.
        const bool isSamePlace = i < _slotNames.size() && _slotNames[i] == slots[i]->name();
        // For an unknown name the search gives the size of the list, which the check below turns
        // into hiding.
        const size_t place =
            isSamePlace ? i : static_cast<size_t>(std::ranges::find(_slotNames, slots[i]->name()) - _slotNames.begin());
        if (frame < _frames.size() && place < _slotNames.size()) {
            slots[i]->updateByCache(_frames[frame][place]);
        } else {
            slots[i]->hide();
        }
    }
}

}  // namespace game::animation
