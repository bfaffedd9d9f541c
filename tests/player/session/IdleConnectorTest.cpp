#include <gtest/gtest.h>

#include <cstdlib>

#include "net/ApiConnector.h"
#include "services/device/InternetExtension.h"
#include "tests/player/session/ConnectedPlayer.h"

extern "C" [[gnu::weak]] int __sanitizer_install_malloc_and_free_hooks(void (*onMalloc)(const volatile void*, size_t),
                                                                       void (*onFree)(const volatile void*));

namespace {

thread_local size_t allocationsOfThisThread = 0;

}  // namespace

#ifdef __has_feature
#define ADDRESS_SANITIZER __has_feature(address_sanitizer)
#else
#define ADDRESS_SANITIZER __SANITIZE_ADDRESS__
#endif

// A build with AddressSanitizer has its own operator new, and offers the hooks in its place.
#if !ADDRESS_SANITIZER
void* operator new(size_t size) {
    ++allocationsOfThisThread;
    void* const memory = std::malloc(size);
    return memory ? memory : throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}
#endif

namespace game::player {
namespace {

size_t allocationsOfTenSeconds() {
    const size_t before = allocationsOfThisThread;
    for (int frame = 0; frame < 600; ++frame) {
        net::ApiConnector::getInstance().advanceTime(1.0F / 60);
    }
    return allocationsOfThisThread - before;
}

TEST(IdleConnector, allocatesNothingOnlineOrOffline) {
    if (__sanitizer_install_malloc_and_free_hooks) {
        __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { ++allocationsOfThisThread; },
                                                  [](const volatile void*) {});
    }
    const test::ConnectedPlayer game;
    test::ConnectedPlayer::stored();  // nothing waits to be saved
    EXPECT_EQ(allocationsOfTenSeconds(), 0);

    services::InternetExtension::getInstance()->manualAvaliable = false;
    EXPECT_GT(allocationsOfTenSeconds(), 0) << "going offline is logged, so the count must see it";
    EXPECT_EQ(allocationsOfTenSeconds(), 0);
}

}  // namespace
}  // namespace game::player
