// The sound device as all clips and channels share it.
#pragma once

#include <vector>

#include "platform/engine/Work.h"

struct Mix_Chunk;

namespace game::engine {

/// Opened by the first sound; without a device, a silent one is used.
class Mixer {
public:
    static Mixer& shared();
    static constexpr int NONE = -1;

    /// Plays the chunk on a free mixer channel and returns that channel; NONE if all are busy.
    int play(Mix_Chunk* chunk, bool loop, float volume);
    void setVolume(int channel, float volume);
    bool isPlaying(int channel) const;
    void stop(int channel);
    void stopAll(const Mix_Chunk* chunk);

    /// While muted, everything plays on unheard. May be called before the device is opened.
    static void setMuted(bool muted);

    /// Takes over background work that nobody else waits for and that must finish before the device is closed.
    void outlive(Work<void> work);

private:
    Mixer();
    ~Mixer();

    std::vector<Work<void>> _work;
};

}  // namespace game::engine
