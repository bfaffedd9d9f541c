/*
 * Opens a sound file once as music to check it and learn its length, and unpacks it into a chunk
 * on a worker thread when it is first needed. The chunk is polled: it stays null until the work is
 * ready, and then replaces the file's bytes.
 */
#include "platform/engine/AudioClip.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <stdexcept>

#include "platform/engine/Mixer.h"

namespace game::engine {

namespace {

SDL_RWops* readerOf(const Bytes& file) {
    // The reader refers to the bytes without copying them, so they must outlive it.
    return SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
}

}  // namespace

Ref<AudioClip> AudioClip::decode(Bytes file) {
    Mixer::shared();
    const std::unique_ptr<Mix_Music, void (*)(Mix_Music*)> opened(
        file.empty() ? nullptr : Mix_LoadMUS_RW(readerOf(file), SDL_TRUE), Mix_FreeMusic);
    const double length = opened ? Mix_MusicDuration(opened.get()) : -1;
    // A file that doesn't open gets -1, which is also SDL_mixer's answer for an unknown duration.
    if (length < 0) {
        throw std::runtime_error("this is no OGG or MP3 sound, or a damaged one");
    }
    return make<AudioClip>(std::move(file), length);
}

/// The clip's memory is released on another thread: freeing a piece of music, or waiting until it is unpacked, takes
/// longer than a frame may.
void AudioClip::dispose() {
    if (!_chunk && !_unpacking.isPending()) {
        _file.clear();
        return;
    }
    Mixer::shared().stopAll(_chunk.get());
    // The file's bytes move along, since unpacking that is still pending reads from them.
    auto release = [file = std::move(_file), unpacking = std::move(_unpacking), chunk = std::move(_chunk)]() mutable {
        if (unpacking.isPending()) {
            chunk = unpacking.take();
        }
        chunk.reset();
    };
    Mixer::shared().outlive(Work<void>(std::move(release)));
}

void AudioClip::FreeChunk::operator()(Mix_Chunk* chunk) const {
    Mix_FreeChunk(chunk);
}

Mix_Chunk* AudioClip::chunk() {
    // The bytes are dropped once unpacking is over, so a failed one, which leaves a null chunk, is
    // not tried again.
    if (_chunk || _file.empty()) {
        return _chunk.get();
    }
    if (!_unpacking.isPending()) {
        _unpacking = Work<Chunk>([reader = readerOf(_file)] { return Chunk(Mix_LoadWAV_RW(reader, SDL_TRUE)); });
    } else if (_unpacking.isReady()) {
        _chunk = _unpacking.take();
        _file.clear();
    }
    return _chunk.get();
}

}  // namespace game::engine
