/*
 * Checks the juggler that passes frame time to its animatables: their order, changes made during a
 * pass, time scaling and what an error does. Each clip writes its name into a shared diary when it
 * is advanced and then runs what the test has set, so the string from advanced() shows exactly who
 * was called in one frame.
 */
#include "platform/tween/Delayed.h"
#include "platform/tween/Juggler.h"
#include "tests/display/SceneryTest.h"

namespace game::display {
namespace {

struct Clip : Object, tween::IAnimatable {
    Clip(std::string clipsName, std::string& clipsDiary) : name(std::move(clipsName)), diary(clipsDiary) {}

    void advanceTime(float time) override {
        diary += name;
        // Adds up the time as it arrives, after scaling.
        total += time;
        if (onAdvance) {
            onAdvance();
        }
    }

    std::string name;
    std::string& diary;
    float total = 0;
    std::function<void()> onAdvance;
};

struct JugglerTest : SceneryTest {
    Ref<Clip> clip(std::string name) { return make<Clip>(std::move(name), diary); }

    std::string advanced() {
        diary.clear();
        frame();
        return diary;
    }

    std::string diary;
    tween::Juggler& juggler = scenery->juggler;
    Ref<Clip> a = clip("a"), b = clip("b"), c = clip("c"), d = clip("d");
};

TEST_F(JugglerTest, advancesInTheOrderOfAddingAndEachOnce) {
    // Adding a a second time changes nothing; it keeps its first place. Only removing and adding
    // it again moves it to the end.
    for (const Ref<Clip>& each : {a, b, a, c}) {
        juggler.add(each.get());
    }
    // A null is passed over and isn't counted.
    juggler.add(nullptr);
    EXPECT_EQ(advanced(), "abc");
    EXPECT_EQ(juggler.activeCount(), 3);

    juggler.remove(a.get());
    juggler.add(a.get());
    EXPECT_EQ(advanced(), "bca");
}

TEST_F(JugglerTest, changesDuringAPass) {
    for (const Ref<Clip>& each : {a, b, c}) {
        juggler.add(each.get());
    }
    a->onAdvance = [&] {
        juggler.remove(b.get());
        juggler.add(d.get());
    };
    // Removal works at once, so b misses its turn in the same pass. An addition waits: d is first
    // called in the next pass.
    EXPECT_EQ(advanced(), "ac");
    EXPECT_EQ(advanced(), "acd");

    a->onAdvance = [&] { juggler.remove(a.get()); };
    d->onAdvance = [&] { juggler.add(b.get()); };
    // A clip may remove itself while it is being advanced, and the ones after it still get their
    // turn. The b added by d comes in the pass after.
    EXPECT_EQ(advanced(), "acd");
    EXPECT_EQ(advanced(), "cdb");

    c->onAdvance = [&] { juggler.purge(); };
    // A purge also ends the running pass: d and b, which would come after c, aren't called any
    // more.
    EXPECT_EQ(advanced(), "c");
    EXPECT_EQ(advanced(), "");
    EXPECT_EQ(juggler.activeCount(), 0);
}

TEST_F(JugglerTest, anAnimatableThatEndsInItsOwnCallLivesThroughIt) {
    juggler.add(a.get());
    juggler.add(b.get());
    std::weak_ptr<Clip> watched = a;
    a->onAdvance = [&] {
        // Drops the test's reference during the call. The juggler has to hold the clip until the
        // call returns, but no longer than that.
        a.reset();
        EXPECT_FALSE(watched.expired());
    };
    EXPECT_EQ(advanced(), "ab");
    EXPECT_TRUE(watched.expired());
    EXPECT_EQ(advanced(), "b");
}

TEST_F(JugglerTest, timeIsScaled) {
    juggler.add(a.get());
    scenery->globalTimeScale = 0.5F;
    frame(0.25);
    // 0.25 seconds at half speed are 0.125.
    EXPECT_FLOAT_EQ(a->total, 0.125F);
    EXPECT_DOUBLE_EQ(juggler.elapsedTime(), 0.125);

    // While disabled, the juggler neither advances its clips nor counts the time.
    juggler.disable();
    frame(0.25);
    EXPECT_FLOAT_EQ(a->total, 0.125F);
    EXPECT_DOUBLE_EQ(juggler.elapsedTime(), 0.125);
}

TEST_F(JugglerTest, anErrorEndsItForGoodAndNothingElse) {
    juggler.add(a.get());
    juggler.add(b.get());
    a->onAdvance = [] { throw std::runtime_error("broken"); };
    // The error stops the whole juggler, so b isn't reached in this pass or in later ones.
    EXPECT_EQ(advanced(), "a");
    EXPECT_EQ(advanced(), "");
    EXPECT_EQ(timesLogged("There was an error in juggler function"), 1);
    EXPECT_EQ(timesLogged("Error object: Clip"), 1);

    bool restarted = false;
    // The rest of the scenery goes on: the delayed call comes due within the one frame, and the
    // new quad gets its number, 2 after the stage at 0 and the root at 1.
    tween::Delayed::call(0.01, scenery.get(), [&] { restarted = true; });
    const Ref<Quad> quad = addQuad();
    frame();
    EXPECT_TRUE(restarted);
    EXPECT_EQ(quad->drawIndex(), Stage::FIRST_DRAW_INDEX + 2);
}

/// Sums of frame times must reach whole seconds in time, because tickers count these.
TEST_F(JugglerTest, aSecondOfSixteenMilliseconds) {
    juggler.add(a.get());
    int frames = 0;
    for (; a->total < 1; ++frames) {
        frame();
    }
    // 62 frames of 0.016 make 0.992, so the second is full with the 63rd.
    EXPECT_EQ(frames, 63);

    a->total = 0;
    scenery->globalTimeScale = 0.5F;
    for (frames = 0; a->total < 1; ++frames) {
        frame();
    }
    // 125 × 0.008 is exactly 1. If rounding left the sum just below that, a 126th frame would be
    // needed.
    EXPECT_EQ(frames, 125);
}

}  // namespace
}  // namespace game::display
