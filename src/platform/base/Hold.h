// A token for anything that must be given back: an input lock, the wait screen, a frozen panel, a loaded library.
#pragma once

#include <functional>
#include <utility>

#include "platform/base/Object.h"

namespace game {

/// Whoever takes something keeps the Hold as a member. It gives the thing back exactly once: on release(), when another
/// Hold is assigned to it, or when it ends with its owner, however the owner ends.
///
///     Hold Blocker::lock() {
///         ++_locks;
///         return Hold(this, [this] { --_locks; });
///     }
class [[nodiscard]] Hold {
public:
    Hold() = default;
    /// For what is given back to something that outlives all holders.
    explicit Hold(std::function<void()> giveBack) : _giveBack(std::move(giveBack)) {}
    /// For what is given back to a counted object: when the lender has ended first, nothing is called.
    Hold(Object* lender, std::function<void()> giveBack);

    Hold(Hold&& other) noexcept : _giveBack(std::exchange(other._giveBack, nullptr)) {}
    Hold& operator=(Hold&& other) noexcept;
    ~Hold() { release(); }

    /// An exception from giving back is logged, not thrown: this also runs in destructors.
    void release() noexcept;

    /// Whether something is held.
    explicit operator bool() const { return _giveBack != nullptr; }

private:
    std::function<void()> _giveBack;
};

}  // namespace game
