/*
 * Feeds bytes held in memory to code that reads a ByteInput one at a time.
 */
#pragma once

#include <stdexcept>

#include "animation/ByteInput.h"
#include "platform/base/Bytes.h"

namespace game::animation {

/// A ByteInput over data in memory.
class BytesInput : public ByteInput {
public:
    explicit BytesInput(Bytes bytes) : _bytes(std::move(bytes)) {}

    std::byte readByte() override {
        // Empty data throws at the first call, and reading on after the end throws again.
        if (_position == _bytes.size()) {
            throw std::runtime_error("Data end");
        }
        return _bytes[_position++];
    }

private:
    Bytes _bytes;
    size_t _position = 0;
};

}  // namespace game::animation
