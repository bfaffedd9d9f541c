/*
 * Checks delegates that bind an object and a method or closure: when two are equal, that a call
 * reaches the right override, and that it does nothing once the object is gone. Equality lets a
 * listener be removed by making the same delegate again, as Listeners and Suicidal do.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "platform/base/Delegate.h"

namespace game {

namespace {

using Listener = Delegate<void(int)>;

/// A plain list of listeners, called like an event dispatcher does.
struct Listeners : std::vector<Listener> {
    void remove(const Listener& listener) { std::erase(*this, listener); }
    // Goes by index and reads the size anew, as a listener may remove itself and reallocate the
    // vector during its call; an iterator would dangle.
    void call(int number) {
        for (size_t index = 0; index < size(); ++index) {
            (*this)[index](number);
        }
    }
};

struct Interface {
    virtual ~Interface() = default;
    virtual void hear(int number) = 0;
    int padding = 0;
};

// The virtual base puts Object at an offset known only at run time, and Interface is no Object at
// all; a delegate has to cope with both.
struct Counter : virtual Object, Interface {
    void hear(int number) override { sum += number; }
    void hearTwice(int number) noexcept { sum += 2 * number; }
    int sum = 0;
};

struct Heir : Counter {
    void hear(int number) override { sum += 100 * number; }
};

struct Suicidal : Object {
    explicit Suicidal(Listeners& listeners, int& heard) : _listeners(listeners), _heard(heard) {}
    // Not done in the constructor, since a delegate refuses an object that nothing holds yet.
    void construct() override { _listeners.emplace_back(this, &Suicidal::hear); }
    void hear(int number) {
        _listeners.remove({this, &Suicidal::hear});
        _listeners.shrink_to_fit();
        // Drops the last Ref from inside the call. The next line still reads marker, so the object
        // has to live until the method returns: 7 + 1000 = 1007.
        owner->reset();
        _heard += number + marker;
    }
    Ref<Suicidal>* owner = nullptr;
    int marker = 1000;

private:
    Listeners& _listeners;
    int& _heard;
};

}  // namespace

TEST(Delegate, equalsOneMadeAgainFromTheSameObjectAndMethod) {
    const Ref<Heir> one = make<Heir>();
    const Ref<Heir> other = make<Heir>();
    const Listener listener(one.get(), &Heir::hear);

    EXPECT_EQ(listener, Listener(one.get(), &Heir::hear));
    EXPECT_NE(listener, Listener(other.get(), &Heir::hear));
    EXPECT_NE(listener, Listener(one.get(), &Heir::hearTwice));
    EXPECT_NE(listener, Listener());
    EXPECT_NE(Listener::closure(one.get(), [](int) {}), Listener::closure(one.get(), [](int) {}));
}

TEST(Delegate, reachesOverridesThroughEveryKindOfBase) {
    const Ref<Heir> heir = make<Heir>();
    Listener(heir.get(), &Interface::hear)(1);
    Listener(static_cast<Counter*>(heir.get()), &Counter::hear)(1);
    Listener(heir.get(), &Counter::hearTwice)(1);
    // 100 + 100 + 2: both calls of hear() end in Heir, even when made through a base's method.
    EXPECT_EQ(heir->sum, 202);
}

TEST(Delegate, doesNothingOnceItsObjectIsGone) {
    Ref<Counter> counter = make<Counter>();
    int heard = 0;
    const Listener method(counter.get(), &Counter::hear);
    const Listener closure = Listener::closure(counter.get(), [&](int number) { heard += number; });
    closure(1);
    counter.reset();

    method(1);
    closure(1);
    EXPECT_EQ(heard, 1);
    EXPECT_FALSE(method.isAlive());
    // A dead delegate still equals its copy, so it can still be found in a list and removed.
    EXPECT_EQ(method, Listener(method));
}

TEST(Delegate, survivesRemovingItselfAndItsObjectDuringTheCall) {
    Listeners listeners;
    int heard = 0;
    Ref<Suicidal> suicidal = make<Suicidal>(listeners, heard);
    suicidal->owner = &suicidal;
    listeners.call(7);
    EXPECT_EQ(heard, 1007);
    EXPECT_EQ(suicidal, nullptr);
    EXPECT_TRUE(listeners.empty());
}

TEST(Delegate, refusesAnObjectThatNothingHolds) {
    Counter onTheStack;
    EXPECT_THROW(Listener(&onTheStack, &Counter::hear), std::logic_error);
}

}  // namespace game
