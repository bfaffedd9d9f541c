/*
 * E::once attaches a callback that is dropped after one event, and these tests check its order,
 * its removal and its behaviour when a dispatcher is gone. The listener adds one letter for each
 * call, and heardOf clears that text, sends an event and returns what was added.
 */
#include <gtest/gtest.h>

#include "services/calls/E.h"

namespace game::services {

using display::EventDispatcher;

class ETest : public testing::Test {
protected:
    struct Listener : Object {
        void first() { heard += '1'; }
        void second() { heard += '2'; }
        // Asks for the event again while it is still being delivered. The dispatcher must be set
        // beforehand.
        void again() {
            heard += 'a';
            E::once(dispatcher, "complete", {this, &Listener::again});
        }
        std::string heard;
        EventDispatcher* dispatcher = nullptr;
    };

    std::string heardOf(EventDispatcher& source, const char* type = "complete") {
        listener->heard.clear();
        source.dispatchEventWith(type);
        return listener->heard;
    }

    Ref<EventDispatcher> dispatcher = make<EventDispatcher>();
    Ref<Listener> listener = make<Listener>();
    // Members are initialised in the order of declaration, so the callbacks must stay below the
    // listener they point to.
    const E::Callback first{listener.get(), &Listener::first};
    const E::Callback second{listener.get(), &Listener::second};
};

TEST_F(ETest, callsBackOnce) {
    E::once(dispatcher.get(), "complete", second);
    E::once(dispatcher.get(), "complete", first);
    E::once(dispatcher.get(), "complete", first);
    EXPECT_EQ(heardOf(*make<EventDispatcher>()), "");
    EXPECT_EQ(heardOf(*dispatcher, "cancel"), "");
    // Callbacks run in the order they were added, and one added twice runs twice.
    EXPECT_EQ(heardOf(*dispatcher), "211");
    EXPECT_EQ(heardOf(*dispatcher), "");
    EXPECT_FALSE(dispatcher->hasEventListener("complete"));
}

TEST_F(ETest, waitsForTheNextEventWhenAskedFromACallback) {
    listener->dispatcher = dispatcher.get();
    E::once(dispatcher.get(), "complete", {listener.get(), &Listener::again});
    // The callback added during delivery waits for the next event. If it ran in the same one, this
    // would never end.
    EXPECT_EQ(heardOf(*dispatcher), "a");
    EXPECT_EQ(heardOf(*dispatcher), "a");
}

TEST_F(ETest, takesCallbacksBack) {
    // False means that there was nothing to take back.
    EXPECT_FALSE(E::unTriggerEvent(dispatcher.get(), "complete"));
    E::once(dispatcher.get(), "complete", first);
    E::once(dispatcher.get(), "complete", second);
    EXPECT_TRUE(E::unTriggerEvent(dispatcher.get(), "complete", first));
    EXPECT_EQ(heardOf(*dispatcher), "2");

    E::once(dispatcher.get(), "complete", first);
    EXPECT_TRUE(E::unTriggerEvent(dispatcher.get(), "complete", first));
    // Taking back the last callback also removes the listener from the dispatcher.
    EXPECT_FALSE(dispatcher->hasEventListener("complete"));

    E::once(dispatcher.get(), "complete", first);
    E::once(dispatcher.get(), "cancel", first);
    // Without a type, everything waiting on this dispatcher is dropped.
    E::unTrigger(dispatcher.get());
    EXPECT_EQ(heardOf(*dispatcher), "");
    EXPECT_EQ(heardOf(*dispatcher, "cancel"), "");
}

TEST_F(ETest, forgetsDispatchersThatAreGone) {
    for (int i = 0; i < 100; ++i) {  // most of them at the address of the one before
        const Ref<EventDispatcher> other = make<EventDispatcher>();
        E::once(other.get(), "complete", first);
        // This event is never sent, so each dispatcher goes away with a callback still waiting. A
        // new one at the same address must not inherit that state and has to hear exactly one
        // call.
        E::once(other.get(), "cancel", second);
        EXPECT_EQ(heardOf(*other), "1");
    }
}

}  // namespace game::services
