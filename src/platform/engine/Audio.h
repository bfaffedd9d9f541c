// Sound.
#pragma once

#include <vector>

#include "platform/engine/AudioChannel.h"

namespace game::engine {

/// Without a sound device the game says so once and goes on in silence.
class Audio {
public:
    /// Where nobody listens, no device is asked for.
    explicit Audio(bool isHeard = true);

    Ref<AudioChannel> createChannel();

    /// Called by the engine in each frame.
    void step(double seconds);

private:
    std::vector<Weak<AudioChannel>> _channels;
};

}  // namespace game::engine
