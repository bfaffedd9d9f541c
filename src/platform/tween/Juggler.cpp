/*
 * Calls a list of objects once per pass. Removal only nulls a slot, so indices stay valid while
 * advance() runs, and a later pass closes the gaps. Each object stores its juggler and slot, which
 * spares a search. When a pass fails, update() empties and disables the juggler.
 */
#include "platform/tween/Juggler.h"

#include "platform/base/ClassInfo.h"
#include "platform/base/Log.h"

namespace game::tween {

void IAnimatable::leaveJuggler() {
    if (_juggler) {
        _juggler->remove(this);
    }
}

void Juggler::add(IAnimatable* object) {
    // An object is in one juggler at a time; a second add would overwrite its slot.
    if (!object || object->_juggler) {
        return;
    }
    object->_juggler = this;
    object->_object = dynamic_cast<Object*>(object);
    object->_slot = _objects.size();
    _objects.push_back(object);
    ++_activeCount;
}

void Juggler::remove(IAnimatable* object) {
    if (!contains(object)) {
        return;
    }
    _objects[object->_slot] = nullptr;
    object->_juggler = nullptr;
    --_activeCount;
}

void Juggler::purge() {
    for (IAnimatable* object : _objects) {
        remove(object);
    }
}

void Juggler::update(float time) {
    if (!_enabled) {
        return;
    }
    _elapsedTime += time;
    if (log::contained("Juggler", [this, time] { advance(time); })) {
        return;
    }
    log::warning("There was an error in juggler function. Clearing juggler list to prevent error cycling");
    // Null if the object removed itself before it failed.
    if (const IAnimatable* failed = _objects[_current]) {
        log::warning("Error object: {}", shortClassName(typeid(*failed)));
    }
    purge();
    disable();
}

void Juggler::advance(float time) {
    const size_t count = _objects.size();
    size_t kept = 0;
    for (size_t i = 0; i < count; ++i) {
        if (!_objects[i]) {
            continue;
        }
        // Closes the gap before the call, so the object's slot is already right if it removes
        // itself meanwhile.
        moveSlot(i, kept);
        _current = kept++;
        IAnimatable* const object = _objects[_current];
        // The object may drop its last other reference during the call.
        const Ref<Object> keptDuringCall = object->_object ? object->_object->weak_from_this().lock() : nullptr;
        object->advanceTime(time);
    }
    if (kept == count) {
        return;
    }
    // Objects added during the pass move down behind the kept ones: with 2 of 3 kept, slot 3 goes
    // to slot 2.
    for (size_t i = count; i < _objects.size(); ++i) {
        moveSlot(i, kept++);
    }
    _objects.resize(kept);
}

void Juggler::moveSlot(size_t from, size_t to) {
    if (from == to) {
        return;
    }
    _objects[to] = std::exchange(_objects[from], nullptr);
    if (_objects[to]) {
        _objects[to]->_slot = to;
    }
}

}  // namespace game::tween
