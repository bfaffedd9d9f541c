// Sound.
#pragma once

#include <vector>

#include "platform/engine/AudioChannel.h"

namespace game::engine {

/// Without a sound device the game logs that once and runs silently.
class Audio {
public:
    /// With `isHeard` false, no sound device is opened.
    explicit Audio(bool isHeard = true);

    Ref<AudioChannel> createChannel();

    /// Called by the engine in each frame.
    void step(double seconds);

private:
    std::vector<Weak<AudioChannel>> _channels;
};

}  // namespace game::engine
