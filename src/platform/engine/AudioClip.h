// A sound, ready to be played.
#pragma once

#include <memory>

#include "platform/base/Bytes.h"
#include "platform/base/Object.h"
#include "platform/engine/Work.h"

struct Mix_Chunk;

namespace game::engine {

class AudioClip : public Object {
public:
    /// Decodes the bytes of an OGG or MP3 file. Throws std::runtime_error with one clear message when they are neither.
    static Ref<AudioClip> decode(Bytes file);

    double length() const { return _length; }  ///< seconds

    /// Frees the memory and stops any playback of the clip.
    void dispose() override;

    AudioClip(Bytes file, double length) : _file(std::move(file)), _length(length) {}

private:
    friend class AudioChannel;

    struct FreeChunk {
        void operator()(Mix_Chunk* chunk) const;
    };
    using Chunk = std::unique_ptr<Mix_Chunk, FreeChunk>;

    /// Null until a worker thread has decoded the clip. The first call starts the decoding, which takes long for music.
    Mix_Chunk* chunk();

    Bytes _file;
    double _length;
    Work<Chunk> _unpacking;
    Chunk _chunk;
};

}  // namespace game::engine
