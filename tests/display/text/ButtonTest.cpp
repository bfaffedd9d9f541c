/*
 * Drives a button with simulated touches and checks its state, its look, its label and how often
 * it is triggered. The fixture puts a button of 100 by 10 at x = 100, so it covers 100 to 200
 * across and 0 to 10 down. A touch goes through the engine's input and one frame before the state
 * is read. The label tests look inside the button, where the picture comes first and the label, if
 * there is one, second.
 */
#include "display/text/Button.h"
#include "tests/display/text/TextTest.h"

namespace game::display {
namespace {

/// Counts what an object dispatches.
struct Counter : Object {
    void count(Event&) { ++times; }

    int times = 0;
};

struct ButtonTest : TextTest {
    using Phase = engine::TouchPhase;

    ButtonTest() {
        scenery->root()->addChild(button);
        button->setX(100);
        button->addEventListener(Event::TRIGGERED, {triggered.get(), &Counter::count});
    }

    static Ref<SceneryTexture> picture(float width = 100) {
        return make<SubTexture>(page(), Rectangle{0, 0, width, 10});
    }

    std::string_view touch(Phase phase, Point at, float pressure = 1) {
        // The input counts y from the bottom, the scenery from the top, so y is turned over here.
        engine.input().setTouch({0, {at.x, HEIGHT - at.y}, phase, pressure});
        frame();
        return button->state();
    }

    // Casting to a reference throws if the child has another type, so a changed structure inside
    // the button fails the test at once.
    const Image& body() const { return dynamic_cast<Image&>(*contents().getChildAt(0)); }
    Sprite& contents() const { return dynamic_cast<Sprite&>(*button->getChildAt(0)); }

    Ref<SceneryTexture> up = picture();
    // The button is built from the picture, so it must stay declared after it: members are
    // initialised in the order of their declaration.
    Ref<Button> button = make<Button>(up);
    Ref<Counter> triggered = make<Counter>();
};

TEST_F(ButtonTest, isPressedUntilTheFingerIsFarAway) {
    EXPECT_EQ(touch(Phase::Began, {150, 5}), "down");
    // A pressed button allows for some distance: 40 units beyond its edge still count, 60 don't.
    // Coming back within reach presses it again, and it is triggered when the finger lifts there.
    EXPECT_EQ(touch(Phase::Moved, {240, 50}), "down");
    EXPECT_EQ(touch(Phase::Moved, {260, 5}), "up");
    EXPECT_EQ(touch(Phase::Moved, {60, 5}), "down");
    EXPECT_EQ(triggered->times, 0);
    EXPECT_EQ(touch(Phase::Ended, {60, 5}), "up");
    EXPECT_EQ(triggered->times, 1);

    touch(Phase::Began, {150, 5});
    touch(Phase::Moved, {300, 5});
    EXPECT_EQ(touch(Phase::Ended, {300, 5}), "up");
    EXPECT_EQ(triggered->times, 1);

    button->setEnabled(false);
    touch(Phase::Began, {150, 5});
    EXPECT_EQ(touch(Phase::Ended, {150, 5}), "disabled");
    EXPECT_EQ(triggered->times, 1);
}

TEST_F(ButtonTest, noticesWhatHoversOverIt) {
    constexpr float ABOVE = 55555;
    touch(Phase::Began, {300, 200});
    EXPECT_EQ(touch(Phase::Moved, {150, 5}, ABOVE), "over");
    // Hovering has no such margin: 40 units below the button is already outside, though a pressing
    // finger would still hold it there.
    EXPECT_EQ(touch(Phase::Moved, {150, 50}, ABOVE), "up");
}

TEST_F(ButtonTest, statesLookDifferent) {
    button->setState("down");
    // Without a picture for "down" the button shrinks to 0.9 around its middle: 100 loses 10, 5 on
    // either side, and the height of 10 loses 0.5 at the top.
    EXPECT_FLOAT_EQ(button->bounds().x, 105);
    EXPECT_FLOAT_EQ(button->bounds().width, 90);
    EXPECT_FLOAT_EQ(button->bounds().y, 0.5F);
    const Ref<SceneryTexture> down = picture(50);
    button->setDownState(down);
    EXPECT_EQ(body().texture(), down);
    button->setState("over");
    // There is no picture for "over", so the one for "up" stands in, and replacing that one shows
    // at once.
    EXPECT_EQ(body().texture(), up);
    up = picture(20);
    button->setUpState(up);
    EXPECT_EQ(body().texture(), up);
    button->setEnabled(false);
    EXPECT_EQ(contents().alpha(), 0.5F);
    button->setEnabled(true);
    EXPECT_EQ(button->state(), "up");
    EXPECT_EQ(contents().alpha(), 1);

    EXPECT_THROW(button->setState("pushed"), std::invalid_argument);
    EXPECT_THROW(button->setUpState(nullptr), std::invalid_argument);
    EXPECT_THROW(make<Button>(nullptr), std::invalid_argument);
    // A button that has its own picture for "down" doesn't shrink as well.
    EXPECT_EQ(make<Button>(up, "", down)->scaleWhenDown(), 1);
}

TEST_F(ButtonTest, hasALabelWhenItNeedsOne) {
    button->setText("");
    EXPECT_EQ(contents().numChildren(), 1);
    EXPECT_EQ(button->fontName(), "Verdana");

    button->setText("Buy");
    ASSERT_EQ(contents().numChildren(), 2);
    DisplayObject* const label = contents().getChildAt(1);
    EXPECT_EQ(label->bounds(), (Rectangle{0, 0, 100, 10}));
    button->setTextBounds({10, 0, 80, 10});
    EXPECT_EQ(label->bounds(), (Rectangle{10, 0, 80, 10}));

    button->setText("");
    EXPECT_EQ(contents().numChildren(), 1);
    button->setText("Sell");
    // The emptied label was taken out but kept, and the same object comes back with the next text.
    EXPECT_EQ(contents().getChildAt(1), label);
    button->setUpState(picture(60));
    button->readjustSize();
    // Readjusting also drops the text bounds set above: the label covers the whole new picture
    // again.
    EXPECT_EQ(label->bounds(), (Rectangle{0, 0, 60, 10}));
}

}  // namespace
}  // namespace game::display
