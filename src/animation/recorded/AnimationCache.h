#pragma once

#include <string>
#include <vector>

#include "animation/recorded/BaseAnimationCache.h"
#include "animation/recorded/SlotFrameCache.h"

namespace game::animation {

/// An animation as what each slot shows in each frame.
class AnimationCache : public BaseAnimationCache {
public:
    void addFrame(FastArmature& generator) override;
    size_t frameCount() const { return _frames.size(); }
    /// Slots that the recording hasn't show nothing; neither do any where there is no such frame.
    void show(size_t frame, FastArmature& armature) const;

private:
    std::vector<std::string> _slotNames;
    std::vector<std::vector<SlotFrameCache>> _frames;  // each with all slots, in the order of their names
};

}  // namespace game::animation
