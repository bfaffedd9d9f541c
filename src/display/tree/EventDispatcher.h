#pragma once

#include <vector>

#include "display/tree/Event.h"
#include "platform/base/Delegate.h"
#include "platform/base/Hold.h"

namespace game::display {

/// An object and its method: addEventListener(Event::TRIGGERED, {this, &Shop::onBuy}).
using Listener = Delegate<void(Event&)>;

/// Listeners may add and remove listeners and dispatch events while one is on its way. A dispatch calls those that were
/// there when it came to this object: one added meanwhile waits for the next event, one removed meanwhile may still be
/// called once.
class EventDispatcher : public Object {
public:
    /// Adding the same listener again changes nothing.
    void addEventListener(EventType type, Listener listener);
    void removeEventListener(EventType type, const Listener& listener);
    void removeEventListeners(EventType type);
    void removeEventListeners();
    /// Adds the listener until the Hold ends. Listening again renews the registration: the listener is called once,
    /// until the newest Hold ends.
    Hold listen(EventType type, Listener listener);
    bool hasEventListener(EventType type) const;

    /// An event that bubbles goes from a display object up to the top of its tree, as the tree stands now.
    void dispatchEvent(Event& event);
    void dispatchEventWith(EventType type, bool bubbles = false, Value data = {});

    /// Calls this object's listeners alone. Returns whether the event stops here.
    bool invokeEvent(Event& event);

    void dispose() override { removeEventListeners(); }

protected:
    /// The next dispatcher for a bubbling event.
    virtual EventDispatcher* bubblesTo() const { return nullptr; }

private:
    struct Entry {
        EventType type;
        Listener listener;
        int id;
    };
    using Entries = std::vector<Entry>;

    void bubbleEvent(Event& event);
    template <class Condition>
    void removeWhere(const Condition& condition);

    Ref<Entries> _listeners;  // shared with running dispatches; null without listeners
    int _lastId = 0;
};

}  // namespace game::display
