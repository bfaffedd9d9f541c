/*
 * Checks how a screen builds its elements from a template, binds them to its fields, rebuilds when
 * the window turns and plays the keyframes stored in layers. A screen class describes its bindings
 * in a ClassInfo, which a subclass can redirect to other paths and classes. The tests register
 * JSON templates, show a screen through the fixture and then look at the bound fields, at
 * positions on the stage and at the state after some simulated time. The last test needs no
 * screen: it checks which template variant a window size selects.
 */
#include <gmock/gmock.h>

#include "platform/tween/Tweens.h"
#include "tests/ui/UIFixture.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/UITextBlock.h"

namespace game::ui {

namespace {

// Counts the two hooks, so that a test can tell an element that was kept from one that was built
// anew: a new one would start at zero again.
struct CountingButton : UIButton {
    void onUIInitialized() override { ++initialized; }
    void onTemplateChanged() override { ++changed; }

    int initialized = 0;
    int changed = 0;
};

struct BannerScreen : UIOrientation {
    static const ClassInfo& info() {
        // ButtonClose has to be in the template, while the optional fields stay null where their
        // layer is absent. The path "Box.Block" leads to a layer inside another one.
        static const ClassInfo info = ClassInfo::of<BannerScreen, UIOrientation>("BannerScreen")
                                          .bind(&BannerScreen::button, "ButtonClose")
                                          .bind(&BannerScreen::banner, "Banner", ClassInfo::Need::Optional)
                                          .bind(&BannerScreen::block, "Box.Block", ClassInfo::Need::Optional);
        return info;
    }
    // info() is static and can't be overridden, so this virtual method is what leads from an
    // object to the bindings of its own class.
    const ClassInfo& classInfo() const override { return info(); }

    CountingButton* button = nullptr;
    DisplayObject* banner = nullptr;
    UIElement* block = nullptr;
};

struct MovedBannerScreen : BannerScreen {
    static const ClassInfo& info() {
        // "Box" becomes "Frame", so the inherited field block is looked up at "Frame.Block", and
        // overrideClass has to use that new path. "Ban" is only the beginning of the word "Banner"
        // and must not change it: paths are replaced by whole names.
        static const ClassInfo info = ClassInfo::of<MovedBannerScreen, BannerScreen>("MovedBannerScreen")
                                          .overridePath("Box", "Frame")
                                          .overridePath("Ban", "Nowhere")
                                          .overrideClass<UITextBlock>("Frame.Block");
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }
};

struct UIConstructorTest : UITest {
    template <class Screen = BannerScreen>
    Ref<Screen> show(const std::string& landscape, const std::string& portrait = "") {
        const auto screen = make<Screen>();
        layers->uiLayer->addChild(screen);
        screen->setAutoScale(true);
        // Errors in the template come out of this call, which is why the tests of refused
        // templates wrap show() as a whole.
        screen->setTemplates({TEMPLATES, landscape, portrait});
        return screen;
    }
};

TEST_F(UIConstructorTest, turningTheWindowKeepsSharedElementsAndEmptiesTheFieldsOfLostOnes) {
    addTemplate("wide", R"({'width': 1280, 'height': 720, 'layers': [{'type': 'sprite', 'instanceName': 'Banner'},
        {'type': 'shape', 'instanceName': 'Guide'}, {'type': 'sprite', 'instanceName': 'ButtonClose_TR', 'x': -20, 'y': 30}]})");
    addTemplate("tall",
                "{'width': 720, 'height': 1280, 'layers': [{'type': 'sprite', 'instanceName': 'ButtonClose_BL'}]}");
    resize(1920, 1080);
    const auto screen = show("wide", "tall");
    CountingButton* const button = screen->button;
    // A weak reference, since a strong one would keep the banner alive and hide whether the screen
    // let go of it.
    const Weak<Object> banner = refTo(screen->banner);
    EXPECT_EQ(std::pair(screen->canvasWidth(), screen->canvasHeight()), std::pair(1280, 720));
    // 1920 / 1280 gives the scale 1.5. The button hangs on the right edge with x = -20, so it
    // stands at 1920 - 20 * 1.5 = 1890, and at 30 * 1.5 = 45 from the top.
    EXPECT_NEAR(button->localToGlobal({}).x, 1890, 0.01);
    EXPECT_NEAR(button->localToGlobal({}).y, 45, 0.01);

    resize(1080, 1920);
    EXPECT_TRUE(screen->isPortraitTemplate());
    // Both templates have ButtonClose, so the element survives with its state: initialized once,
    // but told of a template twice, for "wide" and for "tall". The banner is only in "wide", so
    // its field must be emptied along with the element, or it would dangle.
    EXPECT_EQ(screen->button, button);
    EXPECT_EQ(screen->banner, nullptr);
    EXPECT_TRUE(banner.expired());
    EXPECT_EQ(std::pair(button->initialized, button->changed), std::pair(1, 2));

    resize(1080, 2400);  // the same template: only placed anew
    EXPECT_EQ(button->changed, 2);
    // The button has no offset of its own, so its lower anchor puts it on the bottom edge of the
    // window.
    EXPECT_NEAR(button->localToGlobal({}).y, 2400, 2);
    EXPECT_EQ(log.takeErrors(), "");
}

TEST_F(UIConstructorTest, aSubclassMovesPathsAndChangesClassesAndBlocksBindTheirOwnFields) {
    addTemplate(
        "moved",
        R"({'layers': [{'type': 'sprite', 'instanceName': 'ButtonClose'}, {'type': 'sprite', 'instanceName': 'Banner'},
        {'type': 'sprite', 'instanceName': 'Frame', 'layers': [{'type': 'sprite', 'instanceName': 'Block', 'layers': [
            {'type': 'text', 'instanceName': 'tfCount', 'width': 200, 'height': 40, 'fontSize': 20}]}]}]})");
    const auto screen = show<MovedBannerScreen>("moved");
    EXPECT_NE(screen->banner, nullptr);
    // The cast to a reference throws if the overridden class wasn't used. The text then has to
    // reach tfCount through the block's own binding, which the next line checks by the full path.
    dynamic_cast<UITextBlock&>(*screen->block).setText("12");
    EXPECT_EQ(screen->getTextField("Frame.Block.tfCount")->text(), "12");

    // Held across clean(), so that the same data can build the screen a second time.
    const Ref<const TemplateData> data = screen->currentTemplate();
    screen->clean();
    EXPECT_EQ(screen->block, nullptr);
    screen->buildOrUpdateUI(data);
    EXPECT_NE(screen->block, nullptr);
}

TEST_F(UIConstructorTest, aTemplateThatDoesNotFitItsClassIsRefused) {
    addTemplate("lacking", "{'layers': []}");
    addTemplate(
        "mistyped",
        "{'layers': [{'type': 'sprite', 'instanceName': 'ButtonClose'}, {'type': 'sprite', 'instanceName': 'Box', "
        "'layers': [{'type': 'text', 'instanceName': 'Block'}]}]}");
    // Optional excuses only a missing layer. Box.Block exists in "mistyped" but is a text, which
    // doesn't fit the field's UIElement, so that is an error too.
    EXPECT_THAT([&] { show("lacking"); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("lacks ButtonClose")));
    EXPECT_THAT([&] { show("mistyped"); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("Box.Block is not")));
}

TEST_F(UIConstructorTest, playsTheKeyframesOfItsLayers) {
    addTemplate("moving", R"({'layers': [{'type': 'sprite', 'instanceName': 'ButtonClose'},
        {'type': 'sprite', 'instanceName': 'Banner', 'tweenParams': {
            'open': [{'alpha': 0}, {'delay': 0.2, 'duration': 0.3, 'alpha': 1}, {'delay': 3, 'duration': 1}],
            'idle': [{'x': 0}, {'duration': 1, 'x': 60}]}}]})");
    const auto screen = show("moving");
    // Delay 0.2 plus duration 0.3 makes 0.5. The last keyframe changes no property, so its 4
    // seconds don't count.
    EXPECT_NEAR(screen->playOpenTween(), 0.5, 1e-6);
    EXPECT_EQ(screen->banner->alpha(), 0);
    // 0.35 - 0.2 = 0.15 seconds into a fade of 0.3, which is half way. Before that, the first
    // keyframe has set alpha to 0 at once.
    player.seconds(0.35);
    EXPECT_NEAR(screen->banner->alpha(), 0.5, 0.06);

    screen->playIdleTween();
    // The idle movement takes 1 second and repeats, so after 2.5 seconds it is in the middle of a
    // run, at 30 of 60.
    player.seconds(2.5);
    EXPECT_NEAR(screen->banner->x(), 30, 4);
    // There are no keyframes for closing, hence the length 0. Closing must still stop the
    // repeating idle movement, or a tween would be left below.
    EXPECT_EQ(screen->playCloseTween(), 0);
    player.seconds(1);
    EXPECT_EQ(tween::Tweens::count(), 0U);
}

TEST_F(UIConstructorTest, aScreenCanPlayTheKeyframesOfItsLayersLater) {
    struct LateScreen : UIOrientation {
        double tweenLayers(Layers layers, std::string_view animation, tween::Timeline& timeline, double) override {
            // Replaces the start time it is given by 1, so the half second of keyframes ends at
            // 1.5, and 1.25 is the middle of the fade.
            return UIOrientation::tweenLayers(layers, animation, timeline, 1);
        }
    };
    addTemplate("late", R"({'layers': [{'type': 'sprite', 'instanceName': 'Banner', 'tweenParams': {
        'open': [{'alpha': 0}, {'duration': 0.5, 'alpha': 1}]}}]})");
    const auto screen = make<LateScreen>();
    screen->setTemplates({TEMPLATES, "late"});
    EXPECT_EQ(screen->playOpenTween(), 1.5);
    player.seconds(1.25);
    EXPECT_NEAR(screen->getElement("Banner")->alpha(), 0.5, 0.06);
}

TEST(TemplateVariants, fallBackToTheMoreGeneralOne) {
    const TemplateVariants variants{
        .socialLandscape = "wide", .socialPortrait = "tall", .mobileLandscape4x3 = "4x3", .mobilePortrait3x4 = "3x4"};
    // The limit lies between 1000 / 740 = 1.351, which still takes the 4x3 variant, and 1000 / 739
    // = 1.353, which falls back to "wide". The third argument must be true for the 4x3 and 3x4
    // variants. With the last one false even an upright window gets a landscape template, and 562
    // / 1000 is below the limit, so that is "4x3".
    EXPECT_EQ(variants.select(1000, 740, true, true), "4x3");
    EXPECT_EQ(variants.select(1000, 739, true, true), "wide");
    EXPECT_EQ(variants.select(1000, 740, false, true), "wide");
    EXPECT_EQ(variants.select(750, 1000, true, true), "3x4");
    EXPECT_EQ(variants.select(562, 1000, true, true), "tall");
    EXPECT_EQ(variants.select(562, 1000, true, false), "4x3");
}

}  // namespace

}  // namespace game::ui
