#pragma once

#include "platform/engine/AudioClip.h"

namespace game::services {

/// A loaded sound, as it goes from the libraries to those who play it.
class SoundExt : public Object {
public:
    explicit SoundExt(Ref<engine::AudioClip> clip) : _clip(std::move(clip)) {}

    const Ref<engine::AudioClip>& clip() const { return _clip; }
    float soundLength() const { return static_cast<float>(_clip->length()); }  ///< seconds

    bool loaded = true;
    /// Channels know what plays, sounds don't.
    bool isPlaying() const { return false; }

    /// Gives the memory back. What still plays falls silent.
    void dispose() override { _clip->dispose(); }

private:
    Ref<engine::AudioClip> _clip;
};

}  // namespace game::services
