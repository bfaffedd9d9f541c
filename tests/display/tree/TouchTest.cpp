#include "display/tree/TouchEvent.h"
#include "tests/display/SceneryTest.h"

namespace game::display {
namespace {

/// Writes down each touch event that reaches an object, as "NAME:PHASE ".
struct Toucher : Object {
    Toucher(Ref<DisplayObject> touched, std::string& touchersDiary)
        : object(std::move(touched)), diary(touchersDiary) {}

    void construct() override { object->addEventListener(TouchEvent::TOUCH, {this, &Toucher::onTouch}); }

    void onTouch(TouchEvent& event) {
        const Touch* const touch = event.getTouch(object.get());
        diary += fmt::format("{}:{} ", object->name(), touch ? touch->phase() : "left");
        if (then) {
            then(event);
        }
    }

    Ref<DisplayObject> object;
    std::string& diary;
    std::function<void(TouchEvent&)> then;
};

struct TouchTest : SceneryTest {
    TouchTest() {
        scenery->root()->addChild(panel);
        panel->setName("panel");
        button->setName("button");
        other->setName("other");
    }

    /// The frame's touch events, with the finger at a point of the stage.
    std::string touch(engine::TouchPhase phase, Point at, int id = 0, float pressure = 1) {
        engine.input().setTouch({id, {at.x, HEIGHT - at.y}, phase, pressure});
        return next();
    }
    std::string mouse(Point at, bool down) {
        engine.input().setMouse({at.x, HEIGHT - at.y}, down);
        return next();
    }
    std::string next() {
        diary.clear();
        frame();
        return diary;
    }

    using Phase = engine::TouchPhase;

    std::string diary;
    Ref<Sprite> panel = make<Sprite>();
    Ref<Quad> button = addQuad(*panel, 100, 100, 50, 50);
    Ref<Quad> other = addQuad(200, 100, 50, 50);
    Ref<Toucher> onButton = make<Toucher>(button, diary);
    Ref<Toucher> onPanel = make<Toucher>(panel, diary);
    Ref<Toucher> onOther = make<Toucher>(other, diary);
};

TEST_F(TouchTest, staysWithWhatItBeganOn) {
    EXPECT_EQ(touch(Phase::Began, {110, 110}), "button:began panel:began ");
    EXPECT_EQ(touch(Phase::Moved, {210, 110}), "button:moved panel:moved ");
    EXPECT_EQ(touch(Phase::Ended, {210, 110}), "button:ended panel:ended ");
    EXPECT_EQ(next(), "");
}

TEST_F(TouchTest, tellsWhereItIs) {
    panel->setX(10);
    onButton->then = [&](TouchEvent& event) {
        const Touch* const touch = event.getTouch(button.get(), TouchPhase::MOVED, 3);
        if (!touch) {
            return;
        }
        EXPECT_EQ(touch->getLocation(panel.get()), (Point{120, 115}));
        EXPECT_EQ(touch->getMovement(panel.get()), (Point{10, 5}));
        EXPECT_FALSE(touch->targetChanged());
        EXPECT_EQ(event.getTouch(button.get(), TouchPhase::MOVED, 4), nullptr);
        diary += "checked";
    };
    touch(Phase::Began, {120, 110}, 3);
    EXPECT_EQ(touch(Phase::Moved, {130, 115}, 3), "button:moved checkedpanel:moved ");
}

TEST_F(TouchTest, oneEventHoldsAllTouchesOfAFrame) {
    addQuad(*panel, 10, 10);
    size_t touches = 0;
    onPanel->then = [&](TouchEvent& event) { touches = event.getTouches(panel.get()).size(); };
    engine.input().setTouch({1, {15, HEIGHT - 15}, Phase::Began});
    EXPECT_EQ(touch(Phase::Began, {110, 110}, 2), "panel:began button:began ");
    EXPECT_EQ(touches, 2U);
}

TEST_F(TouchTest, passesThroughWhatIsNotThereForIt) {
    const Ref<Quad> cover = addQuad(*panel, 100, 100, 50, 50);
    EXPECT_EQ(scenery->stage()->hitTest({110, 110}, true), cover.get());
    cover->touchable = false;
    EXPECT_EQ(scenery->stage()->hitTest({110, 110}, true), button.get());
    EXPECT_EQ(scenery->stage()->hitTest({110, 110}, false), cover.get());
    cover->touchable = true;
    cover->setScale(0);
    EXPECT_EQ(scenery->stage()->hitTest({110, 110}, true), button.get());
    panel->touchGroup = true;
    EXPECT_EQ(scenery->stage()->hitTest({110, 110}, true), panel.get());
    panel->setVisible(false);
    EXPECT_EQ(scenery->stage()->hitTest({110, 110}, true), nullptr);
}

TEST_F(TouchTest, hitsWhatIsTurnedAndScaled) {
    panel->setX(200);
    panel->setRotation(0.7F);
    panel->setScaleX(-1.5F);
    button->setRotation(-0.3F);
    button->setPivotX(25);
    const Matrix skewed{1, 0.2F, 0.4F, 1, 100, 100};
    button->setTransformationMatrix(skewed);
    for (const auto& [local, hits] : {std::pair(Point{-20, 5}, true), std::pair(Point{20, 45}, true),
                                      std::pair(Point{30, 45}, false), std::pair(Point{0, 55}, false)}) {
        const DisplayObject* const hit =
            scenery->stage()->hitTest(button->localToGlobal(skewed.deltaTransform(local)), true);
        EXPECT_EQ(hit == button.get(), hits) << local.x;
    }
}

TEST_F(TouchTest, largerAreasAreTriedWhereNoButtonWasHit) {
    struct Area : Quad {
        Area() : Quad(10, 10) {}
        DisplayObject* hitTest(Point, bool) override { return Stage::globalStage->inflateClickRect ? this : nullptr; }
    };
    Stage& stage = *scenery->stage();
    const Ref<Area> area = make<Area>();
    scenery->root()->addChildAt(area, 0);
    EXPECT_EQ(stage.hitTest({5, 5}, true), nullptr);
    stage.availableInflateClickRect = true;
    EXPECT_EQ(stage.hitTest({5, 5}, true), area.get());
    EXPECT_EQ(stage.hitTest({5, 5}, false), nullptr);

    scenery->root()->addChild(area);
    EXPECT_EQ(stage.hitTest({110, 110}, true), area.get());
    button->setUseHandCursor(true);
    EXPECT_EQ(stage.hitTest({110, 110}, true), button.get());
}

/// The first click brings up a dialog over the button.
TEST_F(TouchTest, aDoubleClickDoesNotReachWhatItsFirstClickHasBroughtUp) {
    const Ref<Quad> dialog = addQuad(0, 0, WIDTH, HEIGHT);
    const Ref<Toucher> onDialog = make<Toucher>(dialog, diary);
    for (const Ref<Toucher>& each : {onButton, onDialog}) {
        each->then = [&](TouchEvent& event) { diary += event.touches().front()->cancelled() ? "cancelled " : ""; };
    }
    const auto click = [&](bool isDialogOpen, Point at = {110, 110}) {
        dialog->setVisible(isDialogOpen);
        touch(Phase::Began, at);
        const bool isCancelled = diary.find("cancelled") != std::string::npos;
        touch(Phase::Ended, at);
        return isCancelled;
    };
    const auto wait = [&](double seconds, double frameTime = 0.05) {
        for (; seconds > 0.001; seconds -= frameTime) {
            frame(frameTime);
        }
    };
    EXPECT_FALSE(click(false));
    wait(0.1);
    EXPECT_FALSE(click(false)) << "a quick tap on the same button";
    wait(0.3);
    EXPECT_TRUE(click(true, {113, 107}));
    EXPECT_FALSE(click(true, {140, 110})) << "another place";
    wait(0.2);
    EXPECT_TRUE(click(true)) << "a triple click";
    wait(0.2);
    EXPECT_FALSE(click(true)) << "dead for longer than a double click takes";

    wait(1);
    EXPECT_FALSE(click(false));
    wait(0.4, 0.2);
    EXPECT_TRUE(click(true)) << "on a slow machine";

    button->takesDoubleClicks = false;
    wait(1);
    EXPECT_FALSE(click(false));
    wait(0.3);
    EXPECT_TRUE(click(false));
    wait(0.4);
    EXPECT_TRUE(click(false)) << "a triple click";
    wait(0.7);
    EXPECT_FALSE(click(false)) << "after a pause it counts again";
}

TEST_F(TouchTest, theMouseServesAsAFinger) {
    EXPECT_EQ(mouse({110, 110}, false), "");
    EXPECT_EQ(mouse({110, 110}, true), "button:began panel:began ");
    EXPECT_EQ(next(), "button:moved panel:moved ");
    EXPECT_EQ(next(), "");
    EXPECT_EQ(mouse({120, 110}, true), "button:moved panel:moved ");
    EXPECT_EQ(mouse({210, 110}, false), "button:moved panel:moved ") << "a release follows its movement";
    EXPECT_EQ(next(), "button:ended panel:ended ");
    EXPECT_EQ(next(), "");
}

TEST_F(TouchTest, withCtrlTheMouseIsTwoFingers) {
    size_t fingers = 0;
    onPanel->then = [&](TouchEvent& event) { fingers = event.touches().size(); };
    engine.input().press(engine::Key::Ctrl);
    mouse({110, 110}, true);
    EXPECT_EQ(fingers, 2U);
    onPanel->then = [&](TouchEvent& event) {
        const Touch& mirrored = *event.touches()[1];
        EXPECT_EQ(mirrored.id(), 1);
        EXPECT_EQ((Point{mirrored.globalX(), mirrored.globalY()}), (Point{WIDTH - 120, HEIGHT - 110}));
    };
    mouse({120, 110}, true);
}

TEST_F(TouchTest, aHoveringOneTellsWhatItLeaves) {
    constexpr float ABOVE = 55555;
    touch(Phase::Began, {110, 110});
    EXPECT_EQ(touch(Phase::Moved, {110, 110}, 0, ABOVE), "button:hover panel:hover ");
    EXPECT_EQ(touch(Phase::Moved, {210, 110}, 0, ABOVE), "button:left panel:left other:hover ");
}

TEST_F(TouchTest, anErrorInAListenerHurtsNobodyElse) {
    Ref<Toucher> onStage = make<Toucher>(scenery->stage(), diary);
    onButton->then = [](TouchEvent&) { throw std::runtime_error("broken"); };
    touch(Phase::Began, {110, 110});
    EXPECT_EQ(touch(Phase::Ended, {110, 110}), "button:ended ");
    EXPECT_EQ(next(), "");  // a purchase must not be made twice
    EXPECT_EQ(touch(Phase::Began, {210, 110}), "other:began stage:began ");
}

TEST_F(TouchTest, somethingOverTheStageTakesThem) {
    scenery->stage()->touchesCovered = true;
    EXPECT_EQ(touch(Phase::Began, {110, 110}), "");
}

TEST_F(TouchTest, staysAliveWhenAListenerOfTheFrameFails) {
    struct Clock : Object {
        void tick(Event&) {
            ++ticks;
            throw std::runtime_error("broken");
        }
        int ticks = 0;
    };
    const Ref<Clock> clock = make<Clock>();
    scenery->stage()->addEventListener(Event::ENTER_FRAME, {clock.get(), &Clock::tick});
    frame();
    frame();
    EXPECT_EQ(clock->ticks, 1);
    EXPECT_EQ(timesLogged("There was an error at onEnterFrame"), 1);
    EXPECT_EQ(touch(Phase::Began, {110, 110}), "button:began panel:began ");
}

}  // namespace
}  // namespace game::display
