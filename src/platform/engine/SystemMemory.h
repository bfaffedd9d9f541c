// Keeps the leak check to our own memory.
#pragma once

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

namespace game::engine {

/// Drivers and the desktop's libraries keep some memory for good. What is taken while one of these exists isn't counted
/// as a leak of ours.
#ifdef __SANITIZE_ADDRESS__
using SystemMemory = __lsan::ScopedDisabler;
#else
struct SystemMemory {
    SystemMemory() {}
};
#endif

}  // namespace game::engine
