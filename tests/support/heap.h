#pragma once

#include <malloc.h>

#include <cstddef>

extern "C" [[gnu::weak]] size_t __sanitizer_get_current_allocated_bytes();

namespace game::test {

/// How often the calling thread has allocated memory. Compare two calls.
size_t allocationCount();

/// The bytes that the program has asked for and not given back.
inline size_t heapInUse() {
    if (__sanitizer_get_current_allocated_bytes) {
        return __sanitizer_get_current_allocated_bytes();
    }
    const struct mallinfo2 heap = mallinfo2();
    return heap.uordblks + heap.hblkhd;
}

}  // namespace game::test
