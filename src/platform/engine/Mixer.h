// The sound device as all clips and channels share it.
#pragma once

#include <vector>

#include "platform/engine/Work.h"

struct Mix_Chunk;

namespace game::engine {

/// Opened by the first sound; without a device, one that nobody hears takes its place.
class Mixer {
public:
    static Mixer& shared();
    static constexpr int NONE = -1;

    /// A free channel of the mixer that plays this now, or NONE when too much sounds already.
    int play(Mix_Chunk* chunk, bool loop, float volume);
    void setVolume(int channel, float volume);
    bool isPlaying(int channel) const;
    void stop(int channel);
    void stopAll(const Mix_Chunk* chunk);

    /// Work of another thread that must be over before the device is closed, and for which nobody else waits.
    void outlive(Work<void> work);

private:
    Mixer();
    ~Mixer();

    std::vector<Work<void>> _work;
};

}  // namespace game::engine
