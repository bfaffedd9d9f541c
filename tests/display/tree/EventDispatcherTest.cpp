/*
 * Checks how listeners are registered, called and dropped, and which way events travel through the
 * display tree. Each hearer appends its name to a shared diary, so one string shows both who was
 * called and in which order. Handlers set by a test change the listeners, the tree or the event in
 * the middle of a dispatch, which is where most of the rules lie.
 */
#include "display/tree/EventDispatcher.h"
#include "tests/display/SceneryTest.h"

namespace game::display {
namespace {

/// Writes down who heard what, and does what the test tells it to on the way.
struct Hearer : Object {
    Hearer(std::string hearersName, std::string& hearersDiary) : name(std::move(hearersName)), diary(hearersDiary) {}

    void hear(Event& event) {
        diary += name;
        if (onHear) {
            onHear(event);
        }
    }

    std::string name;
    // Refers to the fixture's string, so a hearer must not be called after the fixture is gone.
    std::string& diary;
    std::function<void(Event&)> onHear;
};

struct EventDispatcherTest : SceneryTest {
    Ref<Hearer> hearer(std::string name) { return make<Hearer>(std::move(name), diary); }

    // The listener is made from a plain pointer and doesn't keep the hearer alive.
    static void listen(EventDispatcher& to, const Ref<Hearer>& hearer) {
        to.addEventListener("news", {hearer.get(), &Hearer::hear});
    }

    // Clears the diary first, so the answer holds only what this dispatch has caused.
    std::string said(EventDispatcher& by, bool bubbles = false) {
        diary.clear();
        by.dispatchEventWith("news", bubbles);
        return diary;
    }

    std::string diary;
    Ref<EventDispatcher> source = make<EventDispatcher>();
    Ref<Hearer> a = hearer("a"), b = hearer("b"), c = hearer("c"), d = hearer("d");
};

TEST_F(EventDispatcherTest, listenersAreKnownByObjectAndMethod) {
    listen(*source, a);
    // The same object and method count once, so a single removal is enough to end it.
    listen(*source, a);
    EXPECT_EQ(said(*source), "a");

    source->removeEventListener(std::string("news"), {a.get(), &Hearer::hear});
    EXPECT_FALSE(source->hasEventListener("news"));
    EXPECT_EQ(said(*source), "");
}

TEST_F(EventDispatcherTest, listeningAgainOutlivesTheOldHold) {
    Hold hold = source->listen("news", {a.get(), &Hearer::hear});
    // The second listen() runs before the assignment lets go of the first hold. Letting go of the
    // old hold must not end the new registration of the same listener.
    hold = source->listen("news", {a.get(), &Hearer::hear});
    const Hold other = source->listen("news", {b.get(), &Hearer::hear});
    EXPECT_EQ(said(*source), "ab");
    hold.release();
    EXPECT_EQ(said(*source), "b");
}

TEST_F(EventDispatcherTest, changesDuringADispatchCountFromTheNextOne) {
    for (const Ref<Hearer>& each : {a, b, c}) {
        listen(*source, each);
    }
    a->onHear = [&](Event&) {
        source->removeEventListener("news", {b.get(), &Hearer::hear});
        listen(*source, d);
    };
    // The round goes by the listeners as they were when it began: b is still called though a has
    // just removed it, and d has to wait. In the second round b is gone and d comes last.
    EXPECT_EQ(said(*source), "abc");
    EXPECT_EQ(said(*source), "acd");

    a->onHear = [&](Event&) { source->removeEventListeners(); };
    // Even removing all listeners doesn't cut the running round short.
    EXPECT_EQ(said(*source), "acd");
    EXPECT_EQ(said(*source), "");
}

TEST_F(EventDispatcherTest, aListenerThatIsGoneIsForgotten) {
    listen(*source, a);
    a.reset();
    // A listener whose object is gone no longer counts, even before a dispatch has come across it.
    EXPECT_FALSE(source->hasEventListener("news"));
    listen(*source, b);
    EXPECT_EQ(said(*source), "b");
}

TEST_F(EventDispatcherTest, bubblesToTheTopOfTheTreeAsItStoodAtFirst) {
    const Ref<Quad> leaf = addQuad();
    listen(*leaf, a);
    listen(*leaf, b);
    listen(*scenery->root(), c);
    listen(*scenery->stage(), d);
    d->onHear = [&](Event& event) {
        // While the event climbs, the target stays the object it began at, and only the current
        // target moves on.
        EXPECT_EQ(event.target(), leaf.get());
        EXPECT_EQ(event.currentTarget(), scenery->stage().get());
    };
    // The first listener takes the leaf off the tree, yet root and stage still hear the event,
    // because the path is fixed before the first call.
    a->onHear = [&](Event&) { leaf->removeFromParent(); };
    EXPECT_EQ(said(*leaf, true), "abcd");
    scenery->root()->addChild(leaf);

    // stopPropagation() ends the climb, but the other listeners of the same object are still
    // called. stopImmediatePropagation() leaves those out too.
    a->onHear = [](Event& event) { event.stopPropagation(); };
    EXPECT_EQ(said(*leaf, true), "ab");
    a->onHear = [](Event& event) { event.stopImmediatePropagation(); };
    EXPECT_EQ(said(*leaf, true), "a");
}

TEST_F(EventDispatcherTest, aForwardedEventKeepsItsFirstTarget) {
    const Ref<EventDispatcher> other = make<EventDispatcher>();
    listen(*source, a);
    listen(*other, b);
    // Sends the same event on while its first dispatch is still running. The current target is
    // then the second dispatcher, but the target remains the first.
    a->onHear = [&](Event& event) { other->dispatchEvent(event); };
    b->onHear = [&](Event& event) { EXPECT_EQ(event.currentTarget(), other.get()); };

    Event event("news", false, 7);
    source->dispatchEvent(event);
    EXPECT_EQ(diary, "ab");
    EXPECT_EQ(event.target(), source.get());
    EXPECT_EQ(event.data().asInt(), 7);
}

TEST_F(EventDispatcherTest, aBroadcastReachesAllWhoListenInside) {
    const Ref<Sprite> inner = make<Sprite>();
    scenery->root()->addChild(inner);
    listen(*inner, a);
    listen(*addQuad(*inner), b);
    // A child that doesn't listen must not disturb the broadcast.
    addQuad();
    listen(*scenery->stage(), c);

    Event event("news");
    // A broadcast goes down from the object it is called on, so the stage above the root hears
    // nothing.
    scenery->root()->broadcastEvent(event);
    EXPECT_EQ(diary, "ab");

    Event bubbling("news", true);
    // An event that bubbles would climb again from each object it is broadcast to, and is refused.
    EXPECT_THROW(scenery->root()->broadcastEvent(bubbling), std::invalid_argument);
}

}  // namespace
}  // namespace game::display
