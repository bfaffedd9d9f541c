#pragma once

#include <map>
#include <string>

#include "platform/engine/AudioChannel.h"
#include "platform/tween/Animation.h"
#include "services/sound/SoundExt.h"

namespace game::services {

/// Sounds on their channels: all effects share one, each piece of music and each jingle has its own, which it keeps.
class SoundPlaybackTarn {
public:
    SoundPlaybackTarn(float musicVolume, float soundVolume, float jingleVolume);

    /// For music that starts from now on; fade() is for what plays.
    void setMusicVolume(float volume) { _musicVolume = volume; }

    void playSound(const SoundExt& sound);
    /// Plays the track from the beginning and cancels any fade of it.
    void playMusic(const SoundExt& sound, const std::string& trackId, bool loop);
    void playJingle(const SoundExt& sound, const std::string& trackId);

    /// Ignores a track that is fading out.
    void fade(const std::string& trackId, double seconds, float volume);
    /// The callback is called when the track is silent, and may then stop it. It is never called if the track hasn't
    /// played yet, or is restarted first.
    void fadeOut(const std::string& trackId, double seconds, tween::Callback silent);
    void stop(const std::string& trackId);

    const engine::AudioChannel& effects() const { return *_soundChannel; }
    /// Null where the track has never played.
    const engine::AudioChannel* track(const std::string& trackId) const;

private:
    struct Track {
        Ref<engine::AudioChannel> channel;
        bool isFadingOut = false;
    };

    const Track* find(const std::string& trackId) const;
    void play(const SoundExt& sound, const std::string& trackId, bool loop, float volume);

    Ref<engine::AudioChannel> _soundChannel;
    std::map<std::string, Track> _tracks;
    float _musicVolume;
    float _jingleVolume;
};

}  // namespace game::services
