/*
 * Checks buttons, check boxes, tabs, progress bars, typed-out text, freezable panels and image
 * loaders through what a player would see or touch. Elements that take touches are built from
 * plain rectangles at known positions, so that clicks can be given as fixed points. A shared
 * counter receives their callbacks, and the tests compare its count with the number of clicks that
 * should have had an effect.
 */
#include <gmock/gmock.h>

#include "assets/libraries/AssetManager.h"
#include "display/drawing/Quad.h"
#include "tests/ui/UIFixture.h"
#include "ui/elements/UIButtonTab.h"
#include "ui/elements/UICheckBox.h"
#include "ui/elements/UIElementFreezable.h"
#include "ui/elements/UIProgressBar.h"
#include "ui/elements/UITextField.h"
#include "ui/images/ImageLoader.h"

namespace game::ui {

namespace {

// The two handlers fit the two kinds of callback, with and without an event, and add to the same
// count.
struct ClickCounter : Object {
    void onClick(display::Event& /*event*/) { ++count; }
    void onChange() { ++count; }

    int count = 0;
};

struct ElementsTest : UITest {
    /// Creates an element at (x, 100). For each name it gets a child of 100 by 50 pixels.
    template <class Element>
    Ref<Element> place(std::initializer_list<const char*> children, float x = 100) {
        const auto element = make<Element>();
        element->setX(x);
        element->setY(100);
        for (const char* name : children) {
            element->addChild(make<display::Quad>(100.0F, 50.0F))->setName(name);
        }
        // The states depend on the children, so they are updated after the children have been
        // added. The constexpr test lets elements without updateStates compile.
        if constexpr (std::derived_from<Element, UIButton>) {
            element->updateStates();
        }
        layers->uiLayer->addChild(element);
        return element;
    }

    Ref<ClickCounter> clicks = make<ClickCounter>();
};

TEST_F(ElementsTest, aButtonShrinksAroundItsMiddleAndClicksOnlyWhenReleasedNearby) {
    const auto button = place<UIButton>({"up", "disabled"});
    button->addEventListener(display::Event::TRIGGERED, {clicks.get(), &ClickCounter::onClick});
    player.press({150, 125});
    player.seconds(0.2);
    EXPECT_FLOAT_EQ(button->scaleX(), 0.9F);
    // The button covers 100 to 200, so its middle is at 150. Shrinking to 0.9 from the left edge
    // alone would move the middle to 145, so the button has to shift as it shrinks.
    EXPECT_NEAR(middleOf(*button).x, 150, 0.01);
    // This is 60 pixels beyond the right edge, far enough to cancel the press: the scale returns
    // at once and the release gives no click.
    player.moveMouse({260, 125});
    EXPECT_EQ(button->scaleX(), 1);
    player.release();
    EXPECT_EQ(clicks->count, 0);

    player.click({150, 125});
    EXPECT_EQ(clicks->count, 1);
    button->setEnabled(false);
    player.click({150, 125});
    EXPECT_EQ(clicks->count, 1);
    EXPECT_TRUE(button->getChildByName("disabled")->visible());
    EXPECT_FALSE(button->getChildByName("up")->visible());
}

TEST_F(ElementsTest, aButtonThatComesUpUnderADoubleClickTakesOnlyTheNextClick) {
    for (const bool isClickOnTouchBegin : {false, true}) {
        SCOPED_TRACE(isClickOnTouchBegin);
        player.seconds(1);
        player.click({150, 125});
        // In the second round the button of the first still lies under this point and counts the
        // click above, so the count is cleared after that click.
        clicks->count = 0;
        const auto button = place<UIElement>({"up"});
        button->initTouch(isClickOnTouchBegin);
        button->addEventListener(display::Event::TRIGGERED, {clicks.get(), &ClickCounter::onClick});
        player.seconds(0.3);
        // This press comes soon after a click that was made before the button existed. Neither the
        // small move, the long hold nor the release turns it into a click, in either touch mode.
        player.press({150, 125});
        player.moveMouse({155, 125});
        player.seconds(0.4);
        player.release();
        EXPECT_EQ(clicks->count, 0);
        player.click({150, 125});
        EXPECT_EQ(clicks->count, 1);
    }
}

TEST_F(ElementsTest, aCheckBoxFlipsAndTabsSwapWithTheirTwins) {
    const auto box = place<UICheckBox>({"up", "CheckIcon"}, 600);
    player.click(middleOf(*box));
    EXPECT_TRUE(box->checked() && box->getChildByName("CheckIcon")->visible());

    const auto first = place<UIButtonTab>({"up"});
    const auto second = place<UIButtonTab>({"up"}, 300);
    const auto secondTwin = place<UIButtonTab>({"up"}, 300);
    first->addOtherGroup(second.get(), secondTwin.get());
    first->start(true, {clicks.get(), &ClickCounter::onChange});
    // A selected tab is hidden and its twin shown in its place, while an unselected tab is the
    // reverse. Here first is selected, so second is visible and secondTwin is not.
    EXPECT_EQ(std::tuple(first->visible(), second->visible(), secondTwin->visible()), std::tuple(false, true, false));
    player.click({350, 125});
    // The first click selected second, so this one lands on the twin at the same place and changes
    // nothing. The count stays 1 to the end, which also shows that start and setIsSelected do not
    // call the handler.
    player.click({350, 125});
    EXPECT_EQ(std::tuple(first->visible(), second->visible(), secondTwin->visible()), std::tuple(true, false, true));
    second->setIsSelected(false);
    EXPECT_TRUE(first->isSelected());
    EXPECT_EQ(clicks->count, 1);
}

TEST_F(ElementsTest, aBarGrowsFromItsFarEndAndChangesItsColour) {
    const auto bar = place<UIProgressBarMultiColor>({"green", "red"});
    bar->setMode(UIProgressBar::Mode::RightToLeft);
    bar->addColorBar("green", 0);
    bar->addColorBar("red", 0.61F);
    bar->setProgress(0.6, false);
    display::DisplayObject& green = *bar->getChildByName("green");
    EXPECT_TRUE(green.visible());
    // The bar keeps 5 of its 100 pixels at zero progress and spreads the other 95: 0.6 gives 62.
    // Growing from the right, it then starts at x 38 and ends at 100.
    EXPECT_NEAR(green.width(), 5 + 95 * 0.6, 0.01);
    EXPECT_NEAR(green.x() + green.width(), 100, 0.01);
    // A colour's limit belongs to that colour, so exactly 0.61 already shows red.
    bar->setProgress(0.61, false);
    EXPECT_FALSE(green.visible());
    // Progress above 1 is held at 1, which gives 5 + 95 = 100 pixels. This change is animated,
    // hence the wait before the check.
    bar->setProgress(1.7, true);
    player.seconds(1);
    EXPECT_NEAR(bar->getChildByName("red")->width(), 100, 0.01);
}

TEST_F(ElementsTest, theTypewriterNeverSplitsACharacter) {
    const auto field = make<UITextField>(200.0F, 50.0F, "", "mini");
    field->animateShowText("Привет, друг", 3, 1);
    player.seconds(1.5);
    // These are six of the twelve characters. A Cyrillic letter takes two bytes in UTF-8, so a
    // text cut by bytes could end in the middle of one.
    EXPECT_EQ(field->text(), "Привет");
    field->finishShowText();
    player.seconds(2);
    EXPECT_EQ(field->text(), "Привет, друг");
}

TEST_F(ElementsTest, theWaitScreenAndARewardFreezeAPanelEachByItself) {
    struct Panel : UIElementFreezable {
        using UIElementFreezable::onUIInitialized;
        void onUnfreezed() override { ++unfrozen; }
        int unfrozen = 0;
    };
    const auto panel = make<Panel>();
    panel->onUIInitialized();
    Hold reward = repository->freezePanels(shell::Repository::BY_REWARD_EFFECT);
    Hold waiting = dialogs->showWaitScreen(shell::WaitScreen::Invisible);
    // The wait screen still holds the panel, so it stays frozen. It thaws with the last hold, and
    // onUnfreezed runs once rather than once for each hold.
    reward.release();
    EXPECT_TRUE(panel->isFreezed());
    waiting.release();
    EXPECT_FALSE(panel->isFreezed());
    EXPECT_EQ(panel->unfrozen, 1);
}

TEST_F(ElementsTest, loadersOfOnePictureShareItUntilTheLastOneEnds) {
    const std::string path = "misc/level_backgrounds/back_0.jpg";
    const auto early = make<ImageLoader>(path, ImageLoaderOptions{.onLoaded = {clicks.get(), &ClickCounter::onChange}});
    // Disposed before the picture arrives, so its callback must not run: the count is still 0
    // after the other two have loaded.
    early->dispose();
    const auto first = make<ImageLoader>(path);
    const auto second = make<ImageLoader>(path, ImageLoaderOptions{.maxWidth = 100, .maxHeight = 30});
    ASSERT_TRUE(player.waitFor([&] { return first->getTexture() && second->getTexture(); }));
    EXPECT_EQ(clicks->count, 0);
    EXPECT_NEAR(second->width(), 100, 0.01);
    first->dispose();
    // The second loader still uses the picture, so its lock outlives the first loader and goes
    // with the last one.
    EXPECT_TRUE(assets::AssetManager::hasLocks(path));
    second->dispose();
    EXPECT_FALSE(assets::AssetManager::hasLocks(path));

    const auto later = make<ImageLoader>(path);
    ASSERT_TRUE(player.waitFor([&] { return later->getTexture() != nullptr; }));
    // Loading the picture again after its last lock ended must give a texture with a live handle,
    // not one left over from the released picture.
    EXPECT_NE(later->getTexture()->texture()->handle(), 0U);
}

}  // namespace

}  // namespace game::ui
