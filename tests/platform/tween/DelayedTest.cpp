#include "platform/tween/Delayed.h"
#include "tests/platform/tween/Ship.h"

namespace game::tween {

using DelayedTest = TweenTest;

TEST_F(DelayedTest, callsOnceWithTheArgumentsOfThen) {
    std::string cargo = "crates";
    Delayed::call(0.2, ship.get(), &Ship::load, 3, cargo);
    Delayed::call(0, ship.get(), &Ship::land);
    cargo = "none";
    EXPECT_EQ(ship->log, "");
    Tweens::advance(0);
    EXPECT_EQ(ship->log, "landed ");
    Tweens::advance(0.1);
    Tweens::advance(0.1);
    Tweens::advance(5);
    EXPECT_EQ(ship->log, "landed 3 crates ");
}

TEST_F(DelayedTest, allCallsToAnEqualCallbackAreCancelledTogether) {
    const Ref<Ship> other = make<Ship>();
    Delayed::call(1, ship.get(), &Ship::load, 1, "crate");
    Delayed::call(2, ship.get(), &Ship::load, 2, "crates");
    Delayed::call(1, ship.get(), &Ship::land);
    Delayed::call(1, other.get(), &Ship::load, 1, "crate");
    Tween handle = Delayed::call(1, note("never"));

    Delayed::killCallsTo(ship.get(), &Ship::load);
    handle.kill();
    Tweens::advance(5);

    EXPECT_EQ(ship->log, "landed ");
    EXPECT_EQ(other->log, "1 crate ");
}

TEST_F(DelayedTest, aCallMayOrderItselfAgain) {
    const Callback again = Callback::closure(ship.get(), [&] {
        ship->log += "again ";
        Delayed::killCallsTo(again);
        Delayed::call(0, again);
    });
    Delayed::call(0, again);
    Tweens::advance(1);
    Tweens::advance(1);
    EXPECT_EQ(ship->log, "again again ");
}

}  // namespace game::tween
