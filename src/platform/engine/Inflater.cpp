/*
 * Feeds one shared block of packed bytes through zlib and hands out the result in pieces of the
 * caller's size or as a whole.
 */
#include "platform/engine/Inflater.h"

#include <zlib.h>

#include <stdexcept>

#include "platform/engine/WebRequest.h"

namespace game::engine {

namespace {

// Adding 32 makes zlib tell the two formats apart by their header.
constexpr int ZLIB_OR_GZIP = MAX_WBITS + 32;

}  // namespace

void Inflater::End::operator()(z_stream_s* stream) const {
    inflateEnd(stream);
    delete stream;
}

// The stream points into the packed bytes, so the object shares their ownership.
Inflater::Inflater(std::shared_ptr<const Bytes> packed) : _packed(std::move(packed)), _stream(new z_stream_s{}) {
    _stream->next_in = const_cast<Bytef*>(reinterpret_cast<const Bytef*>(_packed->data()));  // it only reads
    _stream->avail_in = static_cast<uInt>(_packed->size());
    if (inflateInit2(_stream.get(), ZLIB_OR_GZIP) != Z_OK) {
        throw std::bad_alloc();
    }
}

size_t Inflater::read(std::span<std::byte> room) {
    _stream->next_out = reinterpret_cast<Bytef*>(room.data());
    _stream->avail_out = static_cast<uInt>(room.size());
    while (!_isAtEnd && _stream->avail_out > 0) {
        const int result = inflate(_stream.get(), Z_NO_FLUSH);
        // If the input runs out before its end mark, inflate() reports Z_BUF_ERROR, so truncated
        // data lands here too.
        if (result != Z_OK && result != Z_STREAM_END) {
            throw std::runtime_error("packed data is damaged or cut off");
        }
        _isAtEnd = result == Z_STREAM_END;
    }
    return room.size() - _stream->avail_out;
}

Bytes Inflater::unpack(std::shared_ptr<const Bytes> packed) {
    constexpr size_t STEP = size_t{1} << 16;
    Inflater inflater(std::move(packed));
    Bytes all;
    // A short piece marks the end: 70000 bytes come as 65536 and 4464, while exactly 65536 take a
    // second read that returns 0. The limit is checked after each piece, so the buffer exceeds it
    // by one step at most.
    for (size_t count = STEP; count == STEP;) {
        all.resize(all.size() + STEP);
        count = inflater.read(std::span(all).last(STEP));
        all.resize(all.size() - STEP + count);
        if (all.size() > WebLimits().replyBytes) {
            throw std::runtime_error("packed data is too long");
        }
    }
    return all;
}

}  // namespace game::engine
