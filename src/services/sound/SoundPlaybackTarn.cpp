#include "services/sound/SoundPlaybackTarn.h"

#include "platform/engine/Audio.h"
#include "platform/engine/Engine.h"
#include "platform/tween/Tweens.h"

namespace game::services {

namespace {

using engine::AudioChannel;

constexpr auto VOLUME = tween::property<&AudioChannel::volume, &AudioChannel::setVolume>;

}  // namespace

SoundPlaybackTarn::SoundPlaybackTarn(float musicVolume, float soundVolume, float jingleVolume)
    : _soundChannel(engine::Engine::current().audio().createChannel()),
      _musicVolume(musicVolume),
      _jingleVolume(jingleVolume) {
    _soundChannel->setVolume(soundVolume);
}

const SoundPlaybackTarn::Track* SoundPlaybackTarn::find(const std::string& trackId) const {
    const auto track = _tracks.find(trackId);
    return track == _tracks.end() ? nullptr : &track->second;
}

const AudioChannel* SoundPlaybackTarn::track(const std::string& trackId) const {
    const Track* track = find(trackId);
    return track ? track->channel.get() : nullptr;
}

void SoundPlaybackTarn::playSound(const SoundExt& sound) {
    _soundChannel->playOnce(sound.clip());
}

void SoundPlaybackTarn::playMusic(const SoundExt& sound, const std::string& trackId, bool loop) {
    play(sound, trackId, loop, _musicVolume);
}

void SoundPlaybackTarn::playJingle(const SoundExt& sound, const std::string& trackId) {
    play(sound, trackId, false, _jingleVolume);
}

void SoundPlaybackTarn::play(const SoundExt& sound, const std::string& trackId, bool loop, float volume) {
    Track& track = _tracks[trackId];
    if (!track.channel) {
        track.channel = engine::Engine::current().audio().createChannel();
    }
    track.isFadingOut = false;
    tween::Tweens::killTweensOf(track.channel.get());
    track.channel->setVolume(volume);
    track.channel->play(sound.clip(), loop);
}

void SoundPlaybackTarn::fade(const std::string& trackId, double seconds, float volume) {
    const Track* track = find(trackId);
    if (track && !track->isFadingOut) {
        tween::Tweens::killTweensOf(track->channel.get());
        tween::to(track->channel, seconds, {{VOLUME, volume}});
    }
}

void SoundPlaybackTarn::fadeOut(const std::string& trackId, double seconds, tween::Callback silent) {
    const auto track = _tracks.find(trackId);
    if (track == _tracks.end()) {
        return;
    }
    track->second.isFadingOut = true;
    const Ref<AudioChannel>& channel = track->second.channel;
    tween::Tweens::killTweensOf(channel.get());
    tween::to(channel, seconds, {{VOLUME, 0}}).onComplete(std::move(silent));
}

void SoundPlaybackTarn::stop(const std::string& trackId) {
    if (const Track* track = find(trackId)) {
        track->channel->stop();
    }
}

}  // namespace game::services
