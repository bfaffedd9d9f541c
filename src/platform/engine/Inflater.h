#pragma once

#include <memory>
#include <string>

#include "platform/base/Bytes.h"

struct z_stream_s;

namespace game::engine {

/// Unpacks zlib and gzip data piece by piece. Throws std::runtime_error when the data is damaged or cut off.
class Inflater {
public:
    explicit Inflater(std::shared_ptr<const Bytes> packed);

    /// Fills `room` with the next bytes and returns their count: fewer at the end of the data, then 0.
    size_t read(std::span<std::byte> room);

    /// Unpacks everything at once, up to the size limit of a server reply.
    static Bytes unpack(std::shared_ptr<const Bytes> packed);

private:
    struct End {
        void operator()(z_stream_s* stream) const;
    };

    std::shared_ptr<const Bytes> _packed;
    std::unique_ptr<z_stream_s, End> _stream;
    bool _isAtEnd = false;
};

}  // namespace game::engine
