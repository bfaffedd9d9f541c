/*
 * Checks who hears an event, in what order, and what listeners may do while one is being sent.
 * `Hearer` objects write their names into the fixture's shared list, so a test compares the list
 * with the order it expects. `Child` adds a parent dispatcher, which brings in the way down to the
 * target and back up. Several tests change the dispatcher, or send again, from inside a listener,
 * because a dispatch under way has to withstand that.
 */
#include <gmock/gmock.h>

#include <stdexcept>

#include "platform/base/Log.h"
#include "platform/events/EventDispatcher.h"

namespace game::events {
namespace {

using testing::ElementsAre;

using Heard = std::vector<std::string>;

/// Writes its name down when it hears an event, then does what the test wants.
class Hearer : public Object {
public:
    Hearer(std::string name, Heard& heard, std::function<void(Event&)> then = {})
        : _name(std::move(name)), _heard(heard), _then(std::move(then)) {}

    // The name is written before the action runs, so a listener that throws or sends another event
    // still appears first.
    void hear(Event& event) {
        _heard.push_back(_name);
        if (_then) {
            _then(event);
        }
    }

    // Lets tests pass `*a` as a listener. Two conversions of the same object give equal listeners,
    // which is what removal relies on.
    operator Listener() { return {this, &Hearer::hear}; }

private:
    std::string _name;
    Heard& _heard;
    std::function<void(Event&)> _then;
};

class Child : public EventDispatcher {
public:
    explicit Child(EventDispatcher* parent) : _parent(parent) {}

private:
    EventDispatcher* parentDispatcher() const override { return _parent; }

    // Not owned: the parent has to outlive the child.
    EventDispatcher* _parent;
};

class Greeting : public Event {
public:
    static constexpr EventOf<Greeting> HELLO = "hello";

    // A derived class may hand its typed name to the base, although an `Event` can't be made from
    // one elsewhere, as the assertion below checks.
    explicit Greeting(std::string greeted) : Event(HELLO), name(std::move(greeted)) {}

    const std::string name;
};
static_assert(!std::constructible_from<Event, EventOf<Greeting>>, "would reach listeners that take a Greeting");

class EventDispatcherTest : public testing::Test {
protected:
    Ref<Hearer> hearer(std::string name, std::function<void(Event&)> then = {}) {
        return make<Hearer>(std::move(name), heard, std::move(then));
    }

    Heard heard;
    Ref<EventDispatcher> dispatcher = make<EventDispatcher>();
};

TEST_F(EventDispatcherTest, higherPrioritiesHearFirstAndEqualOnesInOrder) {
    const auto a = hearer("a"), b = hearer("b"), c = hearer("c");
    dispatcher->addEventListener("go", *a);
    dispatcher->addEventListener("go", *b);
    dispatcher->addEventListener("go", *c, false, 5);
    // Ignored entirely, priority included: "a" keeps its place behind "c" and is heard once.
    dispatcher->addEventListener("go", *a, false, 9);  // this listener is registered already
    dispatcher->addEventListener("other", *a);
    dispatcher->dispatchEvent(Event("go"));
    EXPECT_THAT(heard, ElementsAre("c", "a", "b"));

    // One removal is enough after two registrations, and it leaves the listeners that remain in
    // their order.
    dispatcher->removeEventListener("go", *a);
    dispatcher->dispatchEvent(Event("go"));
    EXPECT_THAT(heard, ElementsAre("c", "a", "b", "c", "b"));
}

TEST_F(EventDispatcherTest, aListenerMayTakeTheClassOfTheEvents) {
    struct Guest : Object {
        void onGreeting(Greeting& event) { greeted += event.name; }
        std::string greeted;
    };
    const auto guest = make<Guest>();
    dispatcher->addEventListener(Greeting::HELLO, {guest.get(), &Guest::onGreeting});
    dispatcher->dispatchEvent(Greeting("Ann"));
    // A newly written pair of the same object and method matches the registered one; the listener
    // need not be kept to remove it.
    dispatcher->removeEventListener(Greeting::HELLO, {guest.get(), &Guest::onGreeting});
    dispatcher->dispatchEvent(Greeting("Bob"));
    EXPECT_EQ(guest->greeted, "Ann");
}

TEST_F(EventDispatcherTest, listeningAgainOutlivesTheOldHold) {
    const auto a = hearer("a"), b = hearer("b");
    Hold hold = dispatcher->listen("go", *a);
    // The new registration is made while the old hold still exists, and the assignment then lets
    // the old one go. That must not take the new registration with it, nor move "a" behind "b".
    hold = dispatcher->listen("go", *a);
    const Hold other = dispatcher->listen("go", *b);
    dispatcher->dispatchEvent(Event("go"));
    EXPECT_THAT(heard, ElementsAre("a", "b"));
    hold.release();
    dispatcher->dispatchEvent(Event("go"));
    EXPECT_THAT(heard, ElementsAre("a", "b", "b"));
}

TEST_F(EventDispatcherTest, listenersEndWithTheirOwner) {
    auto a = hearer("a");
    dispatcher->addEventListener("go", *a);
    EXPECT_TRUE(dispatcher->hasEventListener("go"));
    a.reset();
    // The listener is gone as soon as its owner is, without waiting for the next dispatch.
    EXPECT_FALSE(dispatcher->hasEventListener("go"));
    dispatcher->dispatchEvent(Event("go"));
    EXPECT_TRUE(heard.empty());
}

TEST_F(EventDispatcherTest, goesOnWithTheListenersItBeganWith) {
    const auto late = hearer("late");
    const auto last = hearer("last");
    Ref<Hearer> first = hearer("first", [&](Event&) {
        // Has to come before the nested dispatch below, which would otherwise call this listener
        // again without end.
        dispatcher->removeEventListener("go", *first);
        dispatcher->removeEventListener("go", *last);
        dispatcher->addEventListener("go", *late);
        // The nested dispatch starts from the changed list and so reaches just "late".
        dispatcher->dispatchEvent(Event("go"));
        // Drops the fixture's reference in the middle of the outer dispatch, which still has
        // "last" to call.
        dispatcher.reset();
    });
    dispatcher->addEventListener("go", *first);
    dispatcher->addEventListener("go", *last);
    dispatcher->dispatchEvent(Event("go"));
    // "last" is heard though it was removed, and "late" is heard once, from the nested dispatch:
    // the outer one keeps to the list it started with.
    EXPECT_THAT(heard, ElementsAre("first", "late", "last"));
    EXPECT_EQ(dispatcher, nullptr);
}

TEST_F(EventDispatcherTest, anErrorInOneListenerLeavesTheOthersAlone) {
    // The error is expected, so the log's echo is off meanwhile. It has to be turned on again, as
    // the setting isn't the fixture's and would carry over to other tests.
    log::setEchoed(false);
    const auto bad = hearer("bad", [](Event&) { throw std::runtime_error("no"); });
    const auto good = hearer("good");
    dispatcher->addEventListener("go", *bad);
    dispatcher->addEventListener("go", *good);
    dispatcher->dispatchEvent(Event("go"));
    log::setEchoed(true);
    EXPECT_THAT(heard, ElementsAre("bad", "good"));
}

TEST_F(EventDispatcherTest, onlyCancelableEventsCanBePrevented) {
    const auto a = hearer("a", [](Event& event) { event.preventDefault(); });
    dispatcher->addEventListener("go", *a);
    EXPECT_TRUE(dispatcher->dispatchEvent(Event("go")));
    // The third argument makes the event cancelable. The result is false when a listener prevented
    // it, while the same call on a plain event has no effect.
    EXPECT_FALSE(dispatcher->dispatchEvent(Event("go", false, true)));
}

TEST_F(EventDispatcherTest, parentsCaptureFirstAndHearWhatBubblesLast) {
    const auto child = make<Child>(dispatcher.get());
    const auto onChild = hearer("child"), above = hearer("above"),
               capturing = hearer("capturing", [&](Event& event) {
                   EXPECT_EQ(event.target(), child.get());
                   EXPECT_EQ(event.currentTarget(), dispatcher.get());
                   EXPECT_EQ(event.phase(), Event::Phase::Capture);
               });
    dispatcher->addEventListener("go", *above);
    // The third argument registers for the capture phase, which passes the parent before the
    // target is reached, whether the event bubbles or not.
    dispatcher->addEventListener("go", *capturing, true);
    child->addEventListener("go", *onChild);
    // This event doesn't bubble, so "above" on the parent hears nothing. The one below bubbles and
    // reaches it last.
    child->dispatchEvent(Event("go"));
    EXPECT_THAT(heard, ElementsAre("capturing", "child"));

    heard.clear();
    child->dispatchEvent(Event("go", true));
    EXPECT_THAT(heard, ElementsAre("capturing", "child", "above"));
}

TEST_F(EventDispatcherTest, stoppingLeavesOutTheParentsOrTheNextListenersToo) {
    const auto child = make<Child>(dispatcher.get());
    const auto above = hearer("above"), next = hearer("next");
    bool immediately = false;
    // Reads `immediately` by reference, so one listener serves both halves of the test.
    const auto stopper = hearer(
        "stopper", [&](Event& event) { immediately ? event.stopImmediatePropagation() : event.stopPropagation(); });
    dispatcher->addEventListener("go", *above);
    child->addEventListener("go", *stopper);
    child->addEventListener("go", *next);

    Event event("go", true);
    child->dispatchEvent(event);
    EXPECT_THAT(heard, ElementsAre("stopper", "next"));
    heard.clear();
    immediately = true;
    // The same event object again: the earlier stop doesn't keep it from reaching the child anew.
    // This time "next" on the same dispatcher is left out too, not just the parent.
    child->dispatchEvent(event);
    EXPECT_THAT(heard, ElementsAre("stopper"));
}

TEST_F(EventDispatcherTest, anEventCanBePassedOnWhileItIsUnderWay) {
    const auto other = make<EventDispatcher>();
    const auto stopper = hearer("there", [](Event& event) { event.stopImmediatePropagation(); });
    other->addEventListener("go", *stopper);
    const auto passing = hearer("here", [&](Event& event) {
        // Sends the event on while its first dispatch is unfinished. The stop made there must end
        // with the inner dispatch, or "next" would not be heard, and the target must be the outer
        // dispatcher again.
        other->dispatchEvent(event);
        EXPECT_EQ(event.target(), dispatcher.get());
    });
    const auto next = hearer("next");
    dispatcher->addEventListener("go", *passing);
    dispatcher->addEventListener("go", *next);
    dispatcher->dispatchEvent(Event("go"));
    EXPECT_THAT(heard, ElementsAre("here", "there", "next"));
}

}  // namespace
}  // namespace game::events
