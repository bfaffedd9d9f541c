/*
 * Feeds arbitrary bytes to the ATF decoder, which may refuse them only with std::invalid_argument.
 */
#include <stdexcept>

#include "display/textures/AtfToBitmapData.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    try {
        game::display::AtfToBitmapData::decode(std::as_bytes(std::span(data, size)));
    } catch (const std::invalid_argument&) {
    }
    return 0;
}
