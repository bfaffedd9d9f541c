/*
 * Feeds arbitrary bytes to the picture decoder, where std::runtime_error is the accepted refusal.
 */
#include <stdexcept>

#include "platform/engine/Picture.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    try {
        game::engine::Picture::decode(std::as_bytes(std::span(data, size)));
    } catch (const std::runtime_error&) {
    }
    return 0;
}
