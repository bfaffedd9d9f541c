#pragma once

#include <array>

#include "animation/ByteInput.h"
#include "assets/LoadedBytes.h"
#include "platform/engine/Inflater.h"

namespace game::assets {

/// Packed data, unpacked as it is read: of a large figure only a little is in memory twice.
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
