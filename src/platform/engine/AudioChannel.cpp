/*
 * Keeps a list of voices and times each by its clip's length, not by the mixer, so an end is
 * reported even when nothing could be heard. A new voice is sounded at once if its clip is
 * unpacked; otherwise each step tries again while its time already runs.
 */
#include "platform/engine/AudioChannel.h"

#include <algorithm>

#include "platform/engine/Mixer.h"

namespace game::engine {

void AudioChannel::play(const Ref<AudioClip>& clip, bool loop, Delegate<void()> ended) {
    stop();
    _voices.push_back({clip, loop, clip->length(), std::move(ended)});
    sound(_voices.back());
}

void AudioChannel::playOnce(const Ref<AudioClip>& clip, Delegate<void()> ended) {
    _voices.push_back({clip, false, clip->length(), std::move(ended)});
    sound(_voices.back());
}

void AudioChannel::stop() {
    // The list is emptied first and the callbacks go with it, so a stopped voice reports no end.
    for (const Voice& voice : std::exchange(_voices, {})) {
        if (voice.mixerChannel != Mixer::NONE) {
            Mixer::shared().stop(voice.mixerChannel);
        }
    }
}

void AudioChannel::setVolume(float volume) {
    _volume = std::clamp(volume, 0.0F, 1.0F);
    for (const Voice& voice : _voices) {
        if (voice.mixerChannel != Mixer::NONE) {
            Mixer::shared().setVolume(voice.mixerChannel, _volume);
        }
    }
}

void AudioChannel::sound(Voice& voice) {
    if (voice.hasSounded) {
        if (voice.mixerChannel != Mixer::NONE && !Mixer::shared().isPlaying(voice.mixerChannel)) {
            voice.mixerChannel = Mixer::NONE;  // others may get it now
        }
        return;
    }
    if (Mix_Chunk* chunk = voice.clip->chunk()) {
        voice.mixerChannel = Mixer::shared().play(chunk, voice.loop, _volume);
        voice.hasSounded = true;
    }
}

void AudioChannel::step(double seconds) {
    std::vector<Delegate<void()>> ended;
    for (Voice& voice : _voices) {
        sound(voice);
        // A loop's time stands still. A clip of 0.5 seconds in steps of 0.2 goes to 0.3, 0.1 and
        // -0.1, so it ends in the third step.
        voice.secondsLeft -= voice.loop ? 0 : seconds;
        if (voice.secondsLeft <= 0) {
            ended.push_back(voice.ended);
        }
    }
    std::erase_if(_voices, [](const Voice& voice) { return voice.secondsLeft <= 0; });
    // Called only after the loop and the erasing, because a callback may play or stop on this
    // channel and so change the list.
    for (const Delegate<void()>& callback : ended) {
        callback();
    }
}

}  // namespace game::engine
