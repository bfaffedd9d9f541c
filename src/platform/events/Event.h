#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "platform/base/Value.h"

namespace game::events {

class EventDispatcher;

/// The type of events that are of the class E: its listeners may take an E.
///
///     static constexpr events::EventOf<DragEvent> DRAG = "dragEvent";
///
/// A type whose events carry no more than data() is a string alone.
template <class E>
class EventOf : public std::string_view {
public:
    constexpr EventOf(const char* name) : std::string_view(name) {}
};

/// An event passed to listeners. Subclasses carry typed data.
class Event {
public:
    // The types that loaders and other work in the background share. All other types are constants of their senders.
    static constexpr const char* COMPLETE = "complete";
    static constexpr const char* PROGRESS = "progress";
    static constexpr const char* ERROR = "error";
    static constexpr const char* CANCEL = "cancel";

    /// On the way down from the outermost parent, at the dispatcher itself, and on the way back up.
    enum class Phase { None, Capture, Target, Bubble };

    explicit Event(std::string type, bool bubbles = false, bool cancelable = false, const Value& data = {})
        : _type(std::move(type)), _bubbles(bubbles), _cancelable(cancelable), _data(data) {}
    virtual ~Event() = default;

    const std::string& type() const { return _type; }
    bool bubbles() const { return _bubbles; }
    bool cancelable() const { return _cancelable; }
    const Value& data() const { return _data; }

    /// The dispatcher it was sent on, the one whose listeners run now, and the phase. Valid only during the dispatch.
    EventDispatcher* target() const { return _run.target; }
    EventDispatcher* currentTarget() const { return _run.currentTarget; }
    Phase phase() const { return _run.phase; }

    /// Asks the sender to skip its default action; no effect unless the event is cancelable.
    void preventDefault() { _defaultPrevented = _defaultPrevented || _cancelable; }
    bool isDefaultPrevented() const { return _defaultPrevented; }

    /// Skips the remaining dispatchers.
    void stopPropagation() { _run.stopped = true; }
    /// Also skips the remaining listeners of this dispatcher.
    void stopImmediatePropagation() { _run.stopped = _run.stoppedImmediately = true; }

protected:
    /// For the constructors of the class E. Nobody else may use its types, because their listeners rely on the class.
    template <class E>
    explicit Event(EventOf<E> type) : Event(std::string(type)) {}

private:
    friend class EventDispatcher;

    /// The state of one dispatch. A listener may dispatch the event it received again, elsewhere: each run has its own.
    struct Run {
        EventDispatcher* target = nullptr;
        EventDispatcher* currentTarget = nullptr;
        Phase phase = Phase::None;
        bool stopped = false;
        bool stoppedImmediately = false;
    };

    std::string _type;
    bool _bubbles;
    bool _cancelable;
    bool _defaultPrevented = false;
    Value _data;
    Run _run;
};

}  // namespace game::events
