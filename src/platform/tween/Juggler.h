#pragma once

#include <vector>

#include "platform/tween/IAnimatable.h"

namespace game::tween {

/// Advances IAnimatables, in the order of adding. What is added during a pass waits for the next one; what is removed
/// during a pass is not called any more. A pass that throws disables the juggler for good.
class Juggler {
public:
    /// The juggler that the running game advances each frame; null where nothing does, as for a headless board.
    inline static Juggler* current = nullptr;

    Juggler() = default;
    ~Juggler() { purge(); }
    Juggler(const Juggler&) = delete;
    Juggler& operator=(const Juggler&) = delete;

    void add(IAnimatable* object);
    void remove(IAnimatable* object);
    bool contains(const IAnimatable* object) const { return object && object->_juggler == this; }
    void purge();

    /// Permanent: the juggler can't be enabled again.
    void disable() { _enabled = false; }

    /// One pass, which advances everything by so many seconds.
    void update(float time);

    double elapsedTime() const { return _elapsedTime; }  ///< seconds advanced so far
    int activeCount() const { return _activeCount; }

private:
    void advance(float time);
    void moveSlot(size_t from, size_t to);

    std::vector<IAnimatable*> _objects;  // null where one was removed since the last pass
    double _elapsedTime = 0;
    int _activeCount = 0;
    size_t _current = 0;
    bool _enabled = true;
};

}  // namespace game::tween
