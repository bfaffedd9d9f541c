#pragma once

#include "platform/engine/AudioClip.h"

namespace game::services {

/// A loaded sound, as libraries hand it to the sound manager.
class SoundExt : public Object {
public:
    explicit SoundExt(Ref<engine::AudioClip> clip) : _clip(std::move(clip)) {}

    const Ref<engine::AudioClip>& clip() const { return _clip; }
    float soundLength() const { return static_cast<float>(_clip->length()); }  ///< seconds

    bool loaded = true;
    /// Always false: only channels know what is playing.
    bool isPlaying() const { return false; }

    /// Frees the memory and stops any playback of the sound.
    void dispose() override { _clip->dispose(); }

private:
    Ref<engine::AudioClip> _clip;
};

}  // namespace game::services
