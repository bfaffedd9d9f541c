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
    const std::vector<Weak<AudioChannel>> channels = _channels;
    for (const Weak<AudioChannel>& each : channels) {
        if (const Ref<AudioChannel> channel = each.lock()) {
            log::contained("sound", [&] { channel->step(seconds); });
        }
    }
}

}  // namespace game::engine
