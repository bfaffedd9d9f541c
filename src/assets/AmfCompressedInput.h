#pragma once

#include <array>

#include "animation/ByteInput.h"
#include "assets/LoadedBytes.h"
#include "platform/engine/Inflater.h"

namespace game::assets {

/// Decompresses data as it is read, so that only a little of a large skeleton is in memory twice.
class AmfCompressedInput : public animation::ByteInput {
public:
    explicit AmfCompressedInput(const Ref<LoadedBytes>& packed) : _stream(bytesOf(packed)) {}

    std::byte readByte() override;

private:
    engine::Inflater _stream;
    std::array<std::byte, 1024> _buffer;
    size_t _count = 0;
    size_t _position = 0;
};

}  // namespace game::assets
