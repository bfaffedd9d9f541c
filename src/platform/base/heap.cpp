/*
 * Sets malloc's limits, makes the heap grow with one allocation, then requests huge pages for the
 * stretch between the old and the new program break.
 */
#include "platform/base/heap.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstdint>
#include <cstdlib>

namespace game {

void useHugePagesForTheHeap() {
    constexpr int MB = 1 << 20;
    mallopt(M_MMAP_THRESHOLD, 32 * MB);
    mallopt(M_TOP_PAD, 256 * MB);
    // Rounded down because madvise() needs a page-aligned start.
    const uintptr_t start = reinterpret_cast<uintptr_t>(sbrk(0)) & ~static_cast<uintptr_t>(getpagesize() - 1);
    // At 8 MB it stays below the mmap threshold set above, so it extends the heap, padding
    // included.
    void* volatile block = std::malloc(8 * MB);  // volatile, or the compiler removes the call
    std::free(block);
    madvise(reinterpret_cast<void*>(start), reinterpret_cast<uintptr_t>(sbrk(0)) - start, MADV_HUGEPAGE);
}

}  // namespace game
