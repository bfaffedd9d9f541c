#pragma once

#include <cstddef>

#include "platform/base/Object.h"

namespace game::tween {

class Juggler;

/// Anything that lives in time, once it is given to a juggler. The juggler doesn't own it: an animatable that ends
/// leaves by itself.
class IAnimatable {
public:
    IAnimatable() = default;
    IAnimatable(const IAnimatable&) = delete;
    IAnimatable& operator=(const IAnimatable&) = delete;
    virtual ~IAnimatable() { leaveJuggler(); }

    /// Called once a frame with the seconds since the last call.
    virtual void advanceTime(float time) = 0;

    /// Does nothing where it is in none. What dispose() calls, since the juggler may be gone by then.
    void leaveJuggler();

private:
    friend class Juggler;

    Juggler* _juggler = nullptr;
    Object* _object = nullptr;  // the whole object, to keep it during its call
    size_t _slot = 0;
};

}  // namespace game::tween
