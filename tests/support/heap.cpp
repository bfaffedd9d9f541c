/*
 * Counts allocations in a number that each thread has for itself, through a replaced operator new
 * or, with GAME_SANITIZE, through hooks.
 */
#include "tests/support/heap.h"

#include <cstdlib>
#include <new>

#ifdef GAME_SANITIZE
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*onMalloc)(const volatile void*, size_t),
                                                         void (*onFree)(const volatile void*));
#endif

namespace {

thread_local size_t allocationsOfThisThread = 0;

}  // namespace

// AddressSanitizer has its own operator new, and offers hooks in its place.
#ifndef GAME_SANITIZE
[[gnu::weak]] void* operator new(size_t size) {
    ++allocationsOfThisThread;
    void* const memory = std::malloc(size);
    return memory ? memory : throw std::bad_alloc();
}
#endif

size_t game::test::allocationCount() {
#ifdef GAME_SANITIZE
    // Being static, it installs the hooks once, at the first call. Earlier allocations aren't
    // counted, which the difference of two calls doesn't show.
    [[maybe_unused]] static const int isHooked = __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, size_t) { ++allocationsOfThisThread; }, [](const volatile void*) {});
#endif
    return allocationsOfThisThread;
}
