#include "platform/tween/Timeline.h"
#include "tests/platform/tween/Ship.h"

namespace game::tween {

class TimelineTest : public TweenTest {
protected:
    Tween linear(double seconds, float x) { return to(ship, seconds, {{X, x}}).ease(Ease::Linear); }

    Timeline timeline = Timeline::create();
};

TEST_F(TimelineTest, runsItsPartsAtTheirTimesOncePlayed) {
    timeline.append(linear(1, 10));
    timeline.append(linear(1, 0).delay(1));
    timeline.insert(0.5, Delayed::call(0, note("half")));
    timeline.insert(4, Delayed::call(0, note("last")));
    timeline.onComplete(note("done"));
    Tweens::advance(1);
    EXPECT_EQ(ship->x(), 0);
    EXPECT_DOUBLE_EQ(timeline.totalTime(), 4);

    timeline.play();
    Tweens::advance(0.5);
    EXPECT_FLOAT_EQ(ship->x(), 5);
    EXPECT_EQ(ship->log, "half ");
    Tweens::advance(1);
    EXPECT_FLOAT_EQ(ship->x(), 10);
    Tweens::advance(1);
    EXPECT_FLOAT_EQ(ship->x(), 5);
    Tweens::advance(9);
    EXPECT_EQ(ship->log, "half last done ");
}

TEST_F(TimelineTest, runsInOrderInOneUpdate) {
    timeline.insert(2, Delayed::call(0, note("2")));
    timeline.insert(1, Delayed::call(0, note("1")));
    timeline.append(linear(1, 10).onStart(note("start")).onComplete(note("end")));
    timeline.play();
    Tweens::advance(100);
    EXPECT_EQ(ship->log, "1 2 start end ");
}

TEST_F(TimelineTest, easesItsOwnTime) {
    timeline.append(linear(1, 10));
    timeline.append(linear(1, 0));
    timeline.ease(Ease::QuadIn).delay(1).play();
    Tweens::advance(2);
    EXPECT_FLOAT_EQ(ship->x(), 5) << "a quarter of the way in half of the time";

    timeline.ease(Ease::BackIn);  // this curve runs backwards at first
    timeline.restart();
    Tweens::advance(0.5);
    EXPECT_EQ(ship->x(), 0);
    Tweens::advance(9);
    EXPECT_EQ(ship->x(), 0);
}

TEST_F(TimelineTest, startsOverWithEverythingAsItWas) {
    timeline.append(linear(1, 10));
    timeline.append(linear(1, 30));
    timeline.insert(0, Delayed::call(0, note("round")));
    timeline.repeat(FOREVER).play();
    Tweens::advance(1.5);
    EXPECT_FLOAT_EQ(ship->x(), 20);
    Tweens::advance(1);
    EXPECT_FLOAT_EQ(ship->x(), 5);
    Tweens::finishTweensOf(ship.get());
    EXPECT_FLOAT_EQ(ship->x(), 10);
    Tweens::advance(2);
    EXPECT_FLOAT_EQ(ship->x(), 5);
    EXPECT_EQ(ship->log, "round round round ");
}

TEST_F(TimelineTest, endsWithAllItsParts) {
    Tween part = linear(1, 10);
    timeline.insert(0.5, part).insert(0, Delayed::call(0, ship.get(), [this] { timeline.kill(); }));
    timeline.onComplete(note("never")).play();
    Tweens::advance(5);
    EXPECT_EQ(ship->x(), 0);
    EXPECT_FALSE(part.isActive());
    EXPECT_EQ(ship->log, "");
}

TEST_F(TimelineTest, goesOnWithoutThePartsOfAnObjectThatAreKilled) {
    const Ref<Ship> other = make<Ship>();
    timeline.append(linear(1, 10)).insert(0, to(other, 1, {{X, 10}}));
    timeline.onComplete(note("done")).play();
    Tweens::advance(0.5);
    Tweens::killTweensOf(ship.get());
    Tweens::advance(0.5);
    EXPECT_FLOAT_EQ(ship->x(), 5);
    EXPECT_EQ(other->x(), 10);
    EXPECT_EQ(ship->log, "done ");
}

TEST_F(TimelineTest, anEndlessOneEndsWithTheLastTarget) {
    Ref<Ship> target = make<Ship>();
    timeline.append(to(target, 1, {{X, 10}}));
    timeline.repeat(FOREVER).play();
    Tweens::advance(0.5);
    EXPECT_TRUE(timeline.isActive());
    target = nullptr;
    Tweens::advance(1);
    EXPECT_FALSE(timeline.isActive());
}

}  // namespace game::tween
