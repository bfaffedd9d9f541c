#pragma once

#include "display/tree/EventType.h"
#include "platform/base/Value.h"

namespace game::display {

class EventDispatcher;
class KeyboardEvent;
class TouchEvent;
class WheelEvent;

/// An event of the display list. It is valid only during the dispatch: listeners must not keep it.
class Event {
public:
    inline static const EventType ADDED = "added";
    inline static const EventType ADDED_TO_STAGE = "addedToStage";
    inline static const EventType ENTER_FRAME = "enterFrame";
    inline static const EventType REMOVED = "removed";
    inline static const EventType REMOVED_FROM_STAGE = "removedFromStage";
    inline static const EventType TRIGGERED = "triggered";
    inline static const EventType FLATTEN = "flatten";
    inline static const EventType RESIZE = "resize";
    inline static const EventType COMPLETE = "complete";
    inline static const EventType CONTEXT3D_CREATE = "context3DCreate";
    inline static const EventType RENDER = "render";
    inline static const EventType ROOT_CREATED = "rootCreated";
    inline static const EventType REMOVE_FROM_JUGGLER = "removeFromJuggler";
    inline static const EventType TEXTURES_RESTORED = "texturesRestored";
    inline static const EventType IO_ERROR = "ioError";
    inline static const EventType SECURITY_ERROR = "securityError";
    inline static const EventType PARSE_ERROR = "parseError";
    inline static const EventType FATAL_ERROR = "fatalError";
    inline static const EventType CHANGE = "change";
    inline static const EventType CANCEL = "cancel";
    inline static const EventOf<WheelEvent> SCROLL = "scroll";
    inline static const EventType OPEN = "open";
    inline static const EventType CLOSE = "close";
    inline static const EventType SELECT = "select";
    inline static const EventType READY = "ready";

    explicit Event(EventType type, bool bubbles = false, const Value& data = {});
    virtual ~Event() = default;

    EventType type() const { return _type; }
    bool bubbles() const { return _bubbles; }
    const Value& data() const { return _data; }
    void setData(const Value& data) { _data = data; }

    /// The dispatcher it was first sent on, even if a listener forwards it to another one.
    EventDispatcher* target() const { return _target; }
    void setTarget(EventDispatcher* target) { _target = target; }
    /// The dispatcher whose listeners are running now.
    EventDispatcher* currentTarget() const { return _currentTarget; }
    void setCurrentTarget(EventDispatcher* target) { _currentTarget = target; }

    /// No further object receives the event.
    void stopPropagation() { _stopsPropagation = true; }
    /// No further listener receives the event, not even one of the same object.
    void stopImmediatePropagation() { _stopsPropagation = _stopsImmediatePropagation = true; }
    bool stopsPropagation() const { return _stopsPropagation; }
    bool stopsImmediatePropagation() const { return _stopsImmediatePropagation; }

protected:
    /// For the constructors of the class E. Nobody else may use its types, because their listeners rely on the class.
    template <class E>
    explicit Event(EventOf<E> type, bool bubbles = false, const Value& data = {})
        : Event(EventType(type), bubbles, data) {}

private:
    EventDispatcher* _target = nullptr;
    EventDispatcher* _currentTarget = nullptr;
    EventType _type;
    bool _bubbles;
    bool _stopsPropagation = false;
    bool _stopsImmediatePropagation = false;
    Value _data;
};

}  // namespace game::display
