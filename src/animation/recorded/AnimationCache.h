#pragma once

#include <string>
#include <vector>

#include "animation/recorded/BaseAnimationCache.h"
#include "animation/recorded/SlotFrameCache.h"

namespace game::animation {

/// A cached animation: the state of each slot in each frame.
class AnimationCache : public BaseAnimationCache {
public:
    void addFrame(FastArmature& generator) override;
    size_t frameCount() const { return _frames.size(); }
    /// Slots missing from the cache show nothing; if there is no such frame, no slot shows anything.
    void show(size_t frame, FastArmature& armature) const;

private:
    std::vector<std::string> _slotNames;
    std::vector<std::vector<SlotFrameCache>> _frames;  // each with all slots, in the order of their names
};

}  // namespace game::animation
