// Where sounds come from: one for all effects, one for each piece of music.
#pragma once

#include <vector>

#include "platform/base/Delegate.h"
#include "platform/engine/AudioClip.h"

namespace game::engine {

/// Falls silent when nobody holds it any more. Made by Audio::createChannel().
class AudioChannel : public Object {
public:
    /// Plays it from the beginning, in place of all that sounds here. Then `ended` is told in the frame in which its
    /// time is over, sound device or not; never after a stop.
    void play(const Ref<AudioClip>& clip, bool loop = false, Delegate<void()> ended = {});

    /// Plays it along with what sounds already.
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
