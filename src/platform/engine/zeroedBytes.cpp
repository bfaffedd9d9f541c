/*
 * Asks for huge pages after reserving the memory but before resize() fills it, as the advice is
 * meant for pages not yet touched.
 */
#include "platform/engine/zeroedBytes.h"

#include <sys/mman.h>

#include <memory>

namespace game::engine {

Bytes zeroedBytes(size_t count) {
    constexpr size_t HUGE_PAGE = 2 << 20;
    Bytes bytes;
    bytes.reserve(count);
    void* start = bytes.data();
    // Moves start up to a 2 MB boundary; without room for a whole huge page there, no advice is
    // given.
    if (size_t room = count; std::align(HUGE_PAGE, HUGE_PAGE, start, room)) {
        madvise(start, room, MADV_HUGEPAGE);
    }
    bytes.resize(count);
    return bytes;
}

}  // namespace game::engine
