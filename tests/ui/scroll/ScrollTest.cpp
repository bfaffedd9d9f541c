#include <gmock/gmock.h>

#include "tests/support/heap.h"
#include "tests/ui/UIFixture.h"
#include "ui/scroll/UICarousel.h"
#include "ui/scroll/UIGridScrollController.h"
#include "ui/scroll/UIScrollZoomController.h"

namespace game::ui {

namespace {

struct ScrollEvents : Object {
    void hear(display::Event& event) {
        heard += event.type().text() + (event.data().isNull() ? " " : ":" + event.data().toText() + " ");
    }
    void keep(display::Event& event) { event.stopPropagation(); }

    std::string heard;
};

struct BoxTile : ScrollableItem {
    BoxTile(float width, float height, Point tileGap = {}) : gap(tileGap) { tileBounds = {0, 0, width, height}; }
    void construct() override { addChild(make<display::Quad>(tileBounds.width, tileBounds.height)); }
    Point getGridGap() const override { return gap; }
    Ref<IScrollableItem> clone() const override { return make<BoxTile>(tileBounds.width, tileBounds.height); }

    Point gap;
};

struct PooledRow : InteractiveScrollableItem {
    PooledRow(Ref<ScrollElementsPool> pool, int& counter) : InteractiveScrollableItem(std::move(pool)), built(counter) {
        setTileSize(400, 60);
    }
    Ref<DisplayObject> createView() override {
        ++built;
        return make<display::Quad>(400.0F, 60.0F);
    }

    int& built;
};

struct ScrollTest : UITest {
    template <class Controller = UIScrollController>
    Ref<Controller> area(float width, float height, const Rectangle& content) {
        const auto scroll = make<Controller>();
        layers->uiLayer->addChild(scroll);
        scroll->manualInit();
        scroll->viewportSetTo({0, 0, width, height});
        scroll->updateContentSize(content);
        for (const display::EventType type : {display::Event::COMPLETE, UIScrollController::ENTER_SPRING,
                                              UIScrollController::EXIT_SPRING, UIScrollZoomController::ZOOM_COMPLETE}) {
            scroll->addEventListener(type, {events.get(), &ScrollEvents::hear});
        }
        return scroll;
    }

    /// The button's TRIGGERED is heard, too.
    Ref<UIElement> addButton(UIScrollController& scroll, float width, float height) const {
        const auto button = make<UIElement>();
        button->addChild(make<display::Quad>(width, height));
        button->initTouch();
        button->addEventListener(display::Event::TRIGGERED, {events.get(), &ScrollEvents::hear});
        scroll.addChildToContainer(button);
        return button;
    }

    /// Moves the mouse to (100, y) and runs a frame of this length.
    void mouse(float y, bool isDown, double seconds) {
        player.game().input().setMouse({100, 640 - y}, isDown);
        player.game().runFrame(seconds);
    }
    void turnWheel(int steps) {
        player.moveMouse({100, 100});
        player.game().input().turnWheel(steps);
        player.frames();
    }

    Ref<ScrollEvents> events = make<ScrollEvents>();
};

TEST_F(ScrollTest, aFlingSlowsDownEvenlyAndAListThatThenFitsShowsItsTop) {
    const auto scroll = area(400, 200, {0, 0, 400, 2000});
    mouse(150, true, 0.01);
    mouse(140, true, 0.02);
    mouse(120, true, 0.01);
    EXPECT_TRUE(scroll->moved());
    mouse(120, false, 0.01);  // a speed of 1000 pixels a second; this frame already counts for the fling
    player.frames(70);
    EXPECT_NEAR(scroll->currentPosition().y, 538.3, 0.3);
    EXPECT_FALSE(scroll->moved());
    EXPECT_EQ(events->heard, "complete ");
    EXPECT_EQ(scroll->getViewedPercent(), 36);

    scroll->updateContentSize({0, 0, 400, 150});
    EXPECT_FALSE(scroll->isActivated());
    EXPECT_EQ(scroll->container().y(), 0);
}

TEST_F(ScrollTest, aFlingIsAsFastWhereverInAFrameTheMouseIsReleased) {
    constexpr double FRAME = 1.0 / 60;
    for (const float lastWay : {0.0F, 3.0F, 15.0F, 30.0F}) {
        const auto scroll = area(400, 200, {0, 0, 400, 4000});
        float y = 190;
        mouse(y, true, FRAME);
        for (int step = 0; step < 3; ++step) {
            mouse(y -= 30, true, FRAME);
        }
        player.game().input().setMouse({100, 640 - (y -= lastWay)}, true);
        mouse(y, false, FRAME);
        player.frames(70);
        EXPECT_NEAR(scroll->currentPosition().y, 90 + lastWay + 450, 15) << lastWay;
        scroll->removeFromParent(true);
    }
}

TEST_F(ScrollTest, afterADragThatEndedAtRestTheNextTapIsATap) {
    const auto scroll = area(400, 200, {0, 0, 400, 2000});
    const auto touch = [this](float y, engine::TouchPhase phase, float pressure) {
        player.game().input().setTouch({0, {100, 640 - y}, phase, pressure});
        player.game().runFrame(0.01);
    };
    touch(150, engine::TouchPhase::Began, 0.5F);
    touch(100, engine::TouchPhase::Moved, 0.5F);
    touch(100, engine::TouchPhase::Moved, 0.4F);  // touch screens also report changes of pressure
    EXPECT_TRUE(scroll->moved());
    touch(100, engine::TouchPhase::Ended, 0);
    player.frames(2);
    EXPECT_FALSE(scroll->moved());
    EXPECT_EQ(scroll->currentPosition().y, 50);
}

TEST_F(ScrollTest, aTapOnAButtonMaySlipAndADragIsNone) {
    const auto scroll = area(400, 200, {0, 0, 400, 2000});
    addButton(*scroll, 400, 2000);
    struct Case {
        const char* what;
        std::vector<Point> steps;
        bool isTap;
    };
    for (const Case& row :
         {Case{"a tap", {}, true}, Case{"a slip along the list", {{0, -8}}, true},
          Case{"a slip across it", {{12, 0}, {30, 3}}, true}, Case{"a drag", {{0, 20}, {0, 60}}, false},
          Case{"a slow drag", {{0, 4}, {0, 8}, {0, 12}, {0, 16}}, false},
          Case{"a drag that comes back", {{0, 40}, {0, 0}}, false},
          Case{"a wide swipe across", {{30, 0}, {60, 0}}, false}}) {
        events->heard.clear();
        player.touch({100, 100});
        for (const Point& step : row.steps) {
            player.touch({100 + step.x, 100 + step.y});
        }
        player.lift();
        player.frames(30);
        EXPECT_EQ(events->heard.find("triggered") != std::string::npos, row.isTap) << row.what;
        if (row.isTap) {
            EXPECT_LE(scroll->currentPosition().y, 8) << row.what << " must not make the list glide";
        }
        scroll->setPosition({});
    }
}

TEST_F(ScrollTest, aTapOnTheEdgeOfAButtonMaySlipToo) {
    const auto scroll = area(400, 200, {0, 0, 400, 2000});
    addButton(*scroll, 100, 40)->setY(180);
    scroll->setPosition({0, 100});
    events->heard.clear();
    player.touch({50, 83});
    player.touch({50, 92});  // the button follows, and leaves the point where the touch began
    player.lift();
    EXPECT_EQ(events->heard, "triggered complete ");
}

TEST_F(ScrollTest, aTapMaySlipAsFarInASmallWindow) {
    resize(540, 800);
    const auto scroll = area(400, 200, {0, 0, 400, 2000});
    for (const auto& [slip, isTap] : {std::pair(11.0F, true), std::pair(14.0F, false)}) {
        player.touch({100, 100});
        player.touch({100, 100 - slip});
        EXPECT_EQ(scroll->moved(), !isTap) << slip;
        player.lift();
        player.frames(2);
    }
}

TEST_F(ScrollTest, aTapOnAFlungListOnlyStopsIt) {
    const auto scroll = area(400, 200, {0, 0, 400, 2000});
    addButton(*scroll, 400, 2000);
    const auto fling = [this] {
        mouse(150, true, 0.01);
        mouse(120, true, 0.01);
        mouse(90, true, 0.01);
        mouse(90, false, 0.01);
        player.frames(5);
        events->heard.clear();
    };
    fling();
    const float reached = scroll->currentPosition().y;
    player.click({100, 100});
    EXPECT_EQ(events->heard, "");
    player.seconds(1);
    EXPECT_NEAR(scroll->currentPosition().y, reached, 40);
    player.click({100, 100});
    EXPECT_EQ(events->heard, "triggered ") << "the list was at rest";

    scroll->setPosition({0, 1790});
    fling();
    EXPECT_EQ(scroll->currentPosition().y, 1800);
    player.click({100, 100});
    EXPECT_EQ(events->heard, "triggered ") << "the list rested at its end";
}

TEST_F(ScrollTest, theContentFollowsTheNewestFinger) {
    const auto scroll = area(400, 200, {0, 0, 400, 2000});
    player.touch({600, 400}, 0);  // this finger rests beside the list
    player.touch({100, 150}, 1);
    player.touch({100, 110}, 1);
    EXPECT_EQ(scroll->currentPosition().y, 40);
    player.touch({300, 50}, 2);
    player.touch({300, 40}, 2);
    EXPECT_EQ(scroll->currentPosition().y, 50);
}

TEST_F(ScrollTest, aDragWhoseEndAListDoesNotHearDoesNotHoldIt) {
    const auto behind = area(400, 200, {0, 0, 400, 2000});
    const auto front = area(400, 200, {0, 0, 400, 2000});
    front->setX(500);
    player.touch({600, 150}, 0);  // the list in front gets the stage's touches from now on
    player.touch({100, 150}, 1);
    player.lift(1);
    behind->setPosition({0, 100}, true);
    player.seconds(1);
    EXPECT_EQ(behind->currentPosition().y, 100);
    EXPECT_EQ(behind->container().y(), -100);

    player.touch({600, 100}, 0);
    front->updateContentSize({0, 0, 400, 150});
    player.frames(2);
    EXPECT_FALSE(front->isActivated() || front->moved());
}

TEST_F(ScrollTest, contentThatOnlyCodeMovesKeepsItsPlaceWhenItIsMeasuredAgain) {
    const auto scroll = area(400, 200, {0, 0, 2000, 200});
    scroll->horisontalScrollEnabled(false);
    scroll->setPosition({800, 0});
    scroll->updateContentSize({0, 0, 2000, 200});
    EXPECT_FALSE(scroll->isActivated());
    EXPECT_EQ(scroll->container().x(), -800);
    scroll->updateContentSize({0, 0, 1000, 200});
    EXPECT_EQ(scroll->container().x(), -600);
}

TEST_F(ScrollTest, aSpringGivesWayLessAndLessAndPullsTheContentBack) {
    const auto scroll = area(400, 200, {0, 0, 400, 2000});
    scroll->setSpring(0.15F);
    player.press({100, 50});
    player.moveMouse({100, 150});
    EXPECT_NEAR(scroll->container().y(), 0.875 * 0.15 * 200, 0.01);
    player.release();
    player.seconds(2);
    EXPECT_EQ(scroll->container().y(), 0);
    EXPECT_EQ(events->heard, "enter_spring:top exit_spring complete ");
}

TEST_F(ScrollTest, codeMovesItInALineAndTheWheelOnlyWhileNoDialogIsOpen) {
    const auto scroll = area(400, 200, {0, 0, 1000, 200});
    scroll->setScrollTo({600, 0}, true);
    player.seconds(0.4);
    EXPECT_NEAR(scroll->currentPosition().x, 200, 0.1);
    player.seconds(1);
    EXPECT_EQ(events->heard, "complete ");
    turnWheel(3);
    EXPECT_EQ(scroll->currentPosition().x, 300);

    const auto inner = area(400, 200, {0, 0, 400, 1000});
    dialogs->registerDialog("List", [&] {
        const auto dialog = make<DialogWindowScenery>();
        dialog->addChild(inner);
        return dialog;
    });
    dialogs->createWindowById("List", nullptr, {});
    player.seconds(0.5);
    turnWheel(-1);
    EXPECT_EQ(scroll->currentPosition().x, 300);
    EXPECT_EQ(inner->currentPosition().y, 50);
}

TEST_F(ScrollTest, aNotchOfTheWheelMovesAQuarterOfTheViewportOrTheListsOwnStep) {
    const auto scroll = area(400, 200, {0, 0, 400, 2000});
    scroll->setSpring(0.15F);
    const auto positionAfter = [&](int steps) {
        player.seconds(0.2);
        turnWheel(steps);
        return scroll->currentPosition().y;
    };
    EXPECT_EQ(positionAfter(-1), 50);
    EXPECT_EQ(positionAfter(1), 0);
    EXPECT_EQ(positionAfter(1), 0) << "beyond the end";

    scroll->wheelStep = 20;
    EXPECT_EQ(positionAfter(-1), 80);
    scroll->wheelStep.reset();
    for (int i = 0; i < 60; ++i) {
        player.game().input().turnWheel(-1);
        player.frames();
    }
    EXPECT_NEAR(scroll->currentPosition().y, 80 + 3 * 200, 50) << "a second on a touchpad";
}

TEST_F(ScrollTest, theWheelStopsAFlingAndRestsDuringADrag) {
    const auto scroll = area(400, 200, {0, 0, 400, 2000});
    mouse(150, true, 0.01);
    mouse(110, true, 0.01);
    turnWheel(-1);
    EXPECT_EQ(scroll->currentPosition().y, 50) << "where the drag has brought it";
    mouse(70, true, 0.01);
    mouse(30, true, 0.01);
    mouse(30, false, 0.01);
    turnWheel(-1);
    const float reached = scroll->currentPosition().y;
    player.seconds(1);
    EXPECT_EQ(scroll->currentPosition().y, reached);
}

TEST_F(ScrollTest, theThumbMovesTheContentUnlessItFillsItsTrack) {
    const auto scroll = area(400, 200, {0, 0, 400, 1000});
    const auto track = make<display::Quad>(20.0F, 200.0F);
    const auto thumb = make<display::Quad>(20.0F, 20.0F);
    scroll->addChild(thumb)->setX(420);
    scroll->adjustThumbSize = true;
    scroll->setScrollBar(*track, *thumb);
    scroll->viewportSetTo({0, 0, 400, 200});
    EXPECT_FLOAT_EQ(thumb->height(), 40);
    player.drag({430, 20}, {430, 100});
    EXPECT_NEAR(scroll->currentPosition().y, 400, 0.1);
    scroll->setScrollRatio(0);
    player.drag({430, 100}, {430, 20});
    EXPECT_NEAR(scroll->currentPosition().y, 400, 0.1);

    track->setY(50);
    scroll->updateScrollSize();
    scroll->viewportSetTo({0, 0, 400, 200});
    scroll->setPosition({});
    EXPECT_EQ(thumb->y(), 50);
    track->setY(0);
    scroll->updateScrollSize();
    scroll->viewportSetTo({0, 0, 400, 200});
    scroll->setPosition({});

    scroll->setSpring(0.1F);
    scroll->springWithoutScroll = true;
    scroll->updateContentSize({0, 0, 400, 200});
    player.frames(2);
    player.drag({430, 20}, {430, 100});
    EXPECT_LE(scroll->currentPosition().y, 1);
}

TEST_F(ScrollTest, aGridLaysItsTilesOutInRows) {
    const auto grid = area<UIGridScrollController>(300, 60, {});
    for (int i = 0; i < 3; ++i) {
        grid->addItem(make<BoxTile>(100.0F, 50.0F, Point{10, 10}));
    }
    grid->setOffset({5, 5}, {5, 5});
    grid->setMaxPerRow(2);
    EXPECT_EQ(grid->tiles()[1]->tileBounds, (Rectangle{115, 5, 100, 50}));
    EXPECT_EQ(grid->tiles()[2]->tileBounds, (Rectangle{5, 65, 100, 50}));
    EXPECT_EQ(grid->getContentBounds(), (Rectangle{0, 0, 220, 120}));
    EXPECT_FALSE(grid->tiles()[2]->asDisplayObject().visible());
    grid->scrollToTile(2);
    EXPECT_TRUE(grid->tiles()[2]->asDisplayObject().visible());
}

TEST_F(ScrollTest, fiveHundredRowsBuildOnlyThoseInViewAndScrollWithoutAllocating) {
    const auto grid = area<UIGridScrollController>(400, 480, {});
    const auto pool = make<ScrollElementsPool>();
    int built = 0;
    for (int i = 0; i < 500; ++i) {
        grid->addItem(make<PooledRow>(pool, built));
    }
    grid->repositionItems();
    grid->setScrollToPercents({0, 1}, true, 5);
    player.seconds(1);
    const size_t before = test::allocationCount();
    player.seconds(3.5);
    EXPECT_EQ(test::allocationCount(), before);
    player.seconds(1);
    EXPECT_TRUE(dynamic_cast<PooledRow&>(*grid->tiles().back()).getRealViewItem());
    grid->setPosition({});
    EXPECT_LE(built, 9);
}

TEST_F(ScrollTest, aPinchZoomsAroundItsMiddleAndCodeAroundTheMiddleOfTheView) {
    const auto zoom = area<UIScrollZoomController>(950, 640, {0, 0, 3000, 3000});
    zoom->centralize();
    const Point pivot = zoom->container().globalToLocal({300, 200});
    player.touch({200, 200}, 0);
    player.touch({400, 200}, 1);
    player.touch({460, 200}, 1);
    EXPECT_FLOAT_EQ(zoom->contentScale(), 1.3F);
    player.touch({900, 200}, 1);
    EXPECT_FLOAT_EQ(zoom->contentScale(), 1.5F);
    EXPECT_NEAR(zoom->container().localToGlobal(pivot).x, 300, 0.1);
    player.lift(0);
    player.lift(1);
    player.touch({300, 300}, 0);
    EXPECT_FALSE(zoom->moved()) << "a tap after the pinch";
    player.lift(0);

    zoom->centralize();
    events->heard.clear();
    zoom->setZoom(0.1F, true);
    player.seconds(1);
    EXPECT_FLOAT_EQ(zoom->contentScale(), 950.0F / 3000);  // the content still covers the viewport
    EXPECT_NEAR(zoom->getViewRegion().center().y, 1500, 1);
    EXPECT_EQ(events->heard, "zoomComplete ");
}

TEST_F(ScrollTest, aPinchEndsWithItsLastFingerAlsoOverAButtonThatKeepsItsTouches) {
    const auto zoom = area<UIScrollZoomController>(950, 640, {0, 0, 3000, 3000});
    const auto bubble = addButton(*zoom, 100, 100);
    bubble->addEventListener(display::TouchEvent::TOUCH, {events.get(), &ScrollEvents::keep});
    player.touch({400, 200}, 0);
    player.touch({50, 50}, 1);
    player.touch({460, 200}, 0);
    player.lift(0);
    player.lift(1);
    EXPECT_EQ(events->heard, "");
    player.click({50, 50});
    EXPECT_EQ(events->heard, "triggered ");
}

struct CarouselScreen : UIOrientation {
    const ClassInfo& classInfo() const override {
        static const ClassInfo info =
            ClassInfo::of<CarouselScreen, UIOrientation>("CarouselScreen").bind(&CarouselScreen::carousel, "Carousel");
        return info;
    }

    UICarousel* carousel = nullptr;
};

TEST_F(ScrollTest, aCarouselTurnsByDragAndTapWithoutAnEnd) {
    addTemplate("carousel", R"({'layers': [{'type': 'sprite', 'instanceName': 'Carousel', 'x': 400, 'layers': [
        {'type': 'sprite', 'instanceName': 'ScrollContainer', 'layers': [{'type': 'sprite', 'instanceName': 'Content'}]}]}]})");
    const auto screen = make<CarouselScreen>();
    layers->uiLayer->addChild(screen);
    screen->setTemplates({TEMPLATES, "carousel"});
    UICarousel& carousel = *screen->carousel;
    carousel.addChild(make<display::Quad>(100.0F, 100.0F))->setY(300);
    player.drag({450, 350}, {600, 350});  // a drag on a carousel without slides

    for (int i = 0; i < 3; ++i) {
        carousel.addItem(make<BoxTile>(200.0F, 100.0F));
    }
    carousel.gridSize(3, 0, 3, 0.25F);
    carousel.updateTiles();
    carousel.updateTiles();
    player.frames();
    EXPECT_EQ(carousel.getContainer("ScrollContainer.Content")->numChildren(), 5);
    const auto slide = [&](size_t index) { return &carousel.tiles()[index]->asDisplayObject(); };
    EXPECT_EQ(slide(0)->scale(), 1.25F);

    player.drag({500, 50}, {370, 50});
    player.frames(10);
    EXPECT_EQ(std::pair(slide(0)->x(), slide(1)->x()), std::pair(-200.0F, 0.0F));
    player.click({750, 50});
    player.frames(10);
    EXPECT_EQ(slide(2)->x(), 0);
}

}  // namespace

}  // namespace game::ui
