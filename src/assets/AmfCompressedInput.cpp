/*
 * Gives out inflated bytes one by one and refills the buffer when it is used up; an empty refill
 * throws.
 */
#include "assets/AmfCompressedInput.h"

#include <stdexcept>

namespace game::assets {

std::byte AmfCompressedInput::readByte() {
    if (_position == _count) {
        _count = _stream.read(_buffer);
        _position = 0;
    }
    if (_count == 0) {
        throw std::runtime_error("Data end");
    }
    return _buffer[_position++];
}

}  // namespace game::assets
