// Playback channels: one for all effects, one for each piece of music.
#pragma once

#include <vector>

#include "platform/base/Delegate.h"
#include "platform/engine/AudioClip.h"

namespace game::engine {

/// Stops playing when its last reference is dropped. Made by Audio::createChannel().
class AudioChannel : public Object {
public:
    /// Plays the clip from the beginning, replacing everything on this channel. `ended` is called in the frame in which
    /// the clip's time is over, with or without a sound device; never after a stop.
    void play(const Ref<AudioClip>& clip, bool loop = false, Delegate<void()> ended = {});

    /// Plays the clip on top of what is already playing.
    void playOnce(const Ref<AudioClip>& clip, Delegate<void()> ended = {});

    void stop();
    bool isPlaying() const { return !_voices.empty(); }

    float volume() const { return _volume; }  ///< 0 to 1
    void setVolume(float volume);

    AudioChannel() = default;
    ~AudioChannel() override { stop(); }

private:
    friend class Audio;

    struct Voice {
        Ref<AudioClip> clip;
        bool loop;
        double secondsLeft;
        Delegate<void()> ended;
        int mixerChannel = -1;
        bool hasSounded = false;
    };

    void sound(Voice& voice);
    void step(double seconds);

    std::vector<Voice> _voices;
    float _volume = 1;
};

}  // namespace game::engine
