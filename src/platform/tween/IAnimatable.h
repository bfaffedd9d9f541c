#pragma once

#include <cstddef>

#include "platform/base/Object.h"

namespace game::tween {

class Juggler;

/// Anything that a Juggler can advance. The juggler doesn't own it: a destroyed animatable removes itself.
class IAnimatable {
public:
    IAnimatable() = default;
    IAnimatable(const IAnimatable&) = delete;
    IAnimatable& operator=(const IAnimatable&) = delete;
    virtual ~IAnimatable() { leaveJuggler(); }

    /// Called once a frame with the seconds since the last call.
    virtual void advanceTime(float time) = 0;

    /// Removes it from its juggler, if any. dispose() calls this, since the juggler may be gone by then.
    void leaveJuggler();

private:
    friend class Juggler;

    Juggler* _juggler = nullptr;
    Object* _object = nullptr;  // the complete object, kept alive during its call
    size_t _slot = 0;
};

}  // namespace game::tween
