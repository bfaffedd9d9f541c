#include "platform/engine/Audio.h"

#include <SDL_hints.h>

#include "platform/base/Log.h"

namespace game::engine {

Audio::Audio(bool isHeard) {
    if (!isHeard) {
        SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
    }
}

Ref<AudioChannel> Audio::createChannel() {
    const Ref<AudioChannel> channel = make<AudioChannel>();
    _channels.push_back(channel);
    return channel;
}

void Audio::step(double seconds) {
    std::erase_if(_channels, [](const Weak<AudioChannel>& channel) { return channel.expired(); });
    // By index, because a channel's step may start another sound, whose own first step comes in the next frame.
    for (size_t i = 0, count = _channels.size(); i < count; ++i) {
        if (const Ref<AudioChannel> channel = _channels[i].lock()) {
            log::contained("sound", [&] { channel->step(seconds); });
        }
    }
}

}  // namespace game::engine
