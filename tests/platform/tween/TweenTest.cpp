#include "platform/tween/Tween.h"
#include "tests/platform/tween/Ship.h"
#include "tests/support/LogLines.h"

namespace game::tween {

TEST_F(TweenTest, changesPropertiesFromWhatTheyAreWhenItBegins) {
    to(ship, 1, {{X, 100}, {CREW, 10}}).ease(Ease::Linear).delay(0.5);
    Tweens::advance(0.4);
    ship->setX(20);
    ship->setCrew(-10);

    Tweens::advance(0.35);
    EXPECT_FLOAT_EQ(ship->x(), 40);
    EXPECT_EQ(ship->crew(), -5);
    Tweens::advance(5);
    EXPECT_EQ(ship->x(), 100);
    EXPECT_EQ(ship->crew(), 10);
}

TEST_F(TweenTest, tellsItsStartEachChangeAndItsEndOnce) {
    to(ship, 0.3, {{X, 1}}).onStart(note("start")).onUpdate(note("update")).onComplete(ship.get(), &Ship::land);
    EXPECT_EQ(ship->log, "");
    for (int frame = 0; frame < 10; ++frame) {
        Tweens::advance(0.1);
    }
    EXPECT_EQ(ship->log, "start update update update landed ");
}

TEST_F(TweenTest, movesAsItsEaseSays) {
    const struct {
        Ease ease;
        double early, middle, late;  // after a quarter, half and three quarters of the time
    } cases[] = {
        {Ease::Linear, 0.25, 0.5, 0.75},          {Ease::QuadIn, 0.0625, 0.25, 0.5625},
        {Ease::QuadOut, 0.4375, 0.75, 0.9375},    {Ease::QuadInOut, 0.125, 0.5, 0.875},
        {Ease::CubicIn, 0.015625, 0.125, 0.4219}, {Ease::CubicOut, 0.5781, 0.875, 0.9844},
        {Ease::CubicInOut, 0.0625, 0.5, 0.9375},  {Ease::SineIn, 0.0761, 0.2929, 0.6173},
        {Ease::SineOut, 0.3827, 0.7071, 0.9239},  {Ease::SineInOut, 0.1464, 0.5, 0.8536},
        {Ease::BackIn, -0.0641, -0.0877, 0.1826}, {Ease::BackOut, 0.8174, 1.0877, 1.0641},
        {Ease::BackInOut, -0.0996, 0.5, 1.0996},
    };
    for (const auto& [ease, early, middle, late] : cases) {
        SCOPED_TRACE(static_cast<int>(ease));
        EXPECT_NEAR(eased(ease, 0.25), early, 1e-4);
        EXPECT_NEAR(eased(ease, 0.5), middle, 1e-4);
        EXPECT_NEAR(eased(ease, 0.75), late, 1e-4);
        EXPECT_EQ(eased(ease, 0), 0);
        EXPECT_EQ(eased(ease, 1), 1);
    }
    to(ship, 1, {{X, 100}});
    Tweens::advance(0.5);
    EXPECT_EQ(ship->x(), 75) << "quadratic out unless told otherwise";
}

TEST_F(TweenTest, repeatsThereAndBack) {
    Tween pulse = to(ship, 0.2, {{X, 10}}).ease(Ease::Linear).yoyo().repeat(3).onComplete(note("done"));
    EXPECT_DOUBLE_EQ(pulse.totalTime(), 0.8);
    Tweens::advance(0.25);
    EXPECT_FLOAT_EQ(ship->x(), 7.5);
    Tweens::advance(0.3);
    EXPECT_FLOAT_EQ(ship->x(), 7.5);
    Tweens::advance(0.3);
    EXPECT_EQ(ship->x(), 0);
    EXPECT_EQ(ship->log, "done ");

    Tween endless = to(ship, 0.2, {{X, 10}}).ease(Ease::Linear).repeat(FOREVER);
    Tweens::advance(1000.05);
    EXPECT_NEAR(ship->x(), 2.5, 0.01);
    endless.finish();
    EXPECT_EQ(ship->x(), 10);
    EXPECT_FALSE(endless.isActive());
}

TEST_F(TweenTest, restartsFromWhereItStartedTheFirstTime) {
    Tween pulse = to(ship, 1, {{X, 10}}).ease(Ease::Linear).delay(1);
    Tweens::advance(1.5);
    pulse.restart();
    EXPECT_EQ(ship->x(), 0);
    Tweens::advance(0.5);
    EXPECT_FLOAT_EQ(ship->x(), 5);

    Tweens::advance(5);
    ship->setX(77);
    pulse.onComplete(ship.get(), [&] { pulse.restart(); }).restart();
    for (int round = 0; round < 3; ++round) {
        Tweens::advance(0.5);
        EXPECT_FLOAT_EQ(ship->x(), 5);
        Tweens::advance(0.5);
    }
}

TEST_F(TweenTest, jumps) {
    Tween tween = to(ship, 1, {{X, 10}}).ease(Ease::Linear).onComplete(note("done"));
    Tweens::advance(0.3);
    EXPECT_NEAR(tween.elapsed(), 0.3, 1e-6);

    tween.renderAt(0.7, true);
    EXPECT_FLOAT_EQ(ship->x(), 7);
    Tweens::advance(0.1);
    EXPECT_FLOAT_EQ(ship->x(), 8);
    tween.renderAt(9999, true);
    EXPECT_EQ(ship->x(), 10);
    EXPECT_EQ(ship->log, "done ");

    to(ship, 1, {{X, 20}}).onComplete(note("unheard")).renderAt(9999, false);
    EXPECT_EQ(ship->x(), 20);
    EXPECT_EQ(ship->log, "done ");
}

TEST_F(TweenTest, aLongUpdateRunsAllThatLiesBetweenInOrder) {
    to(ship, 0.5, {{X, 10}}).delay(1).ease(Ease::Linear).onStart(note("second"));
    to(ship, 1, {{X, 100}}).onComplete(note("first"));
    Delayed::call(1.2, note("call"));

    Tweens::advance(1.25);

    EXPECT_EQ(ship->log, "first second call ");
    EXPECT_FLOAT_EQ(ship->x(), 55) << "the second begins where the first ended";
}

TEST_F(TweenTest, whatHappensDuringAnUpdateDisturbsNoOther) {
    const Ref<Ship> other = make<Ship>();
    std::vector<Ref<Ship>> fleet(100);
    Tween killed;
    to(ship, 1, {{X, 10}}).ease(Ease::Linear).onStart(ship.get(), [&] {
        killed.kill();
        Tweens::finishTweensOf(other.get());
        for (Ref<Ship>& newcomer : fleet) {
            newcomer = make<Ship>();
            to(newcomer, 1, {{X, 10}}).ease(Ease::Linear);
        }
        Tweens::advance(100);  // ignored, because it is called by a tween
    });
    killed = to(other, 1, {{CREW, 7}}).onUpdate(note("killed"));
    to(other, 1, {{X, 10}}).onComplete(note("finished"));
    Tween last = to(ship, 1, {{CREW, 10}}).ease(Ease::Linear);

    Tweens::advance(0.5);
    EXPECT_FLOAT_EQ(ship->x(), 5);
    EXPECT_EQ(ship->crew(), 5);
    EXPECT_EQ(other->x(), 10);
    EXPECT_EQ(other->crew(), 0);
    EXPECT_EQ(fleet.back()->x(), 0) << "what was started moves in the next update";
    EXPECT_EQ(ship->log, "finished ");
    Tweens::advance(0.5);
    EXPECT_FLOAT_EQ(fleet.back()->x(), 5);
}

TEST_F(TweenTest, endsWithItsTargetAndCallbacksEndWithTheirOwners) {
    Ref<Ship> target = make<Ship>();
    const Weak<Ship> weak = target;
    Tween tween = to(target, 1, {{X, 10}}).onComplete(note("never"));
    Tweens::advance(0.1);
    target = nullptr;
    EXPECT_TRUE(weak.expired());
    Tweens::advance(0.1);
    EXPECT_FALSE(tween.isActive());

    Ref<Ship> owner = make<Ship>();
    to(ship, 1, {{X, 10}}).onComplete(owner.get(), [this] { ship->log += "never"; });
    owner = nullptr;
    Tweens::advance(2);
    EXPECT_EQ(ship->x(), 10);
    EXPECT_EQ(ship->log, "");
}

TEST_F(TweenTest, keepsAHelperUntilItsEnd) {
    Ref<Ship> helper = make<Ship>();
    const Weak<Ship> weak = helper;
    Tween tween = to(helper, 1, {{X, 10}}).keep(helper).onComplete(note("done"));
    helper = nullptr;
    Tweens::advance(0.5);
    EXPECT_FALSE(weak.expired());
    Tweens::advance(0.5);
    EXPECT_EQ(ship->log, "done ");
    EXPECT_TRUE(weak.expired());
}

TEST_F(TweenTest, itsTargetMayEndInItsCallback) {
    Ref<Ship> target = make<Ship>();
    const auto end = [&] {
        Tweens::killTweensOf(target.get());
        target = nullptr;
    };
    to(target, 1, {{X, 10}, {CREW, 10}}).onUpdate(ship.get(), end).onComplete(note("never"));
    Delayed::call(0.1, target.get(), &Ship::land);
    Tweens::advance(2);
    Tweens::advance(2);
    EXPECT_EQ(ship->log, "");
}

TEST_F(TweenTest, anExceptionIsReportedAndContained) {
    const test::LogLines reported;
    to(ship, 1, {{X, 10}}).onComplete(ship.get(), [] { throw std::runtime_error("lost"); });
    to(ship, 1, {{CREW, 10}}).onComplete(note("done"));
    Tweens::advance(1);
    EXPECT_EQ(ship->log, "done ");
    EXPECT_EQ(reported.lines, std::vector<std::string>{"A tween's callback: lost"});
}

TEST_F(TweenTest, objectsKnowTheirTweens) {
    const Ref<Ship> other = make<Ship>();
    to(other, 1, {{X, 10}});
    to(ship, 1, {{X, 10}});
    to(ship, 2, {{CREW, 10}}).delay(1);
    Delayed::call(1, ship.get(), &Ship::land);
    EXPECT_EQ(Tweens::of(ship.get()).size(), 1u) << "one waits, and one is a call";

    Tweens::killTweensOf(ship.get());
    EXPECT_FALSE(Tweens::isTweening(ship.get()));
    Tweens::advance(5);
    EXPECT_EQ(ship->x(), 0);
    EXPECT_EQ(ship->log, "");
    EXPECT_EQ(other->x(), 10);
}

}  // namespace game::tween
