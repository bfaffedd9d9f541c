/*
 * Checks the conversion from screen pixels to design units, then how the layers follow it.
 * GameResizer is tested alone with a table of screens; ApplicationLayers is built on a resizer,
 * attached to the scenery's root and watched while the resizer changes size.
 */
#include <gmock/gmock.h>

#include "shell/layout/ApplicationLayers.h"
#include "shell/layout/GameResizer.h"
#include "tests/display/SceneryTest.h"

namespace game::shell {
namespace {

using testing::ElementsAre;

TEST(GameResizer, measuresInUnitsOfTheDesign) {
    struct Case {
        int width, height;
        Rectangle safe;
        std::vector<int> stageAndUi;  // width, height; x, y, width, height
    };
    // One unit is the screen's width / 950 pixels. For 2436 pixels that is about 2.564, so the
    // safe area's left edge 132 / 2.564 = 51.5 goes down to 51 and its width 2172 / 2.564 = 847.05
    // goes up to 848. The 10 x 64 screen would be 6080 units high but is held at 1900, and its
    // empty safe area stands for the whole stage.
    const Case cases[] = {
        {1920, 1080, {0, 0, 1920, 1080}, {950, 535, 0, 0, 950, 535}},
        {1125, 2436, {0, 102, 1125, 2202}, {951, 2058, 0, 86, 951, 1860}},  // a little larger than the design's width
        {2436, 1125, {132, 20, 2172, 1042}, {951, 439, 51, 0, 848, 439}},   // nothing is in the way above and below
        {10, 64, {}, {950, 1900, 0, 0, 950, 1900}},
    };
    for (const Case& each : cases) {
        const auto resizer = make<GameResizer>(950);
        resizer->resize(each.width, each.height, each.safe);
        EXPECT_THAT((std::vector{resizer->stageWidth(), resizer->stageHeight(), resizer->uiX(), resizer->uiY(),
                                 resizer->uiWidth(), resizer->uiHeight()}),
                    testing::ElementsAreArray(each.stageAndUi))
            << each.width;
        EXPECT_EQ(resizer->isPortrait(), each.width < each.height);
    }
}

struct ApplicationLayersTest : display::SceneryTest {
    ApplicationLayersTest() { scenery->root()->addChild(layers); }

    // Must come before `layers`, which is constructed with it.
    Ref<GameResizer> resizer = make<GameResizer>(950);
    Ref<ApplicationLayers> layers = make<ApplicationLayers>(resizer);
};

TEST_F(ApplicationLayersTest, standInTheirOrder) {
    std::vector<std::string> names;
    for (int i = 0; i < layers->numChildren(); ++i) {
        names.push_back(layers->getChildAt(i)->name());
    }
    // Compared in order and in full, so a new layer needs its place here; the unnamed second child
    // counts too.
    EXPECT_THAT(names, ElementsAre("GameLayer", "", "LayerTree", "LayerMap", "LayerUI", "LayerDialogOverlay",
                                   "LayerDialogs", "TutorialMask", "LayerTutorialView", "LayerStateLoader",
                                   "LayerDialogsTop", "LayerAccrualEffects", "LayerHints", "CursorLayer"));
}

TEST_F(ApplicationLayersTest, keepWhatIsReadClearOfNotches) {
    // 475 / 950 gives scale 0.5, so the 22 pixels of the notch become 44 units. The cursor's scale
    // of 2 cancels the 0.5, while the map stays at 0 and runs on under the notch.
    resizer->resize(475, 1000, Rectangle{0, 22, 475, 978});
    EXPECT_EQ(layers->scale(), 0.5F);
    EXPECT_EQ(layers->cursorLayer->scale(), 2);
    for (const auto& layer : {layers->uiLayer, layers->dialogLayer, layers->dialogLayerTop, layers->hintsLayer}) {
        EXPECT_EQ(layer->y(), 44);
    }
    EXPECT_EQ(layers->mapLayer->y(), 0);
    resizer->resize(1425, 3000);
    // At 1425 / 950 = 1.5 the cursor keeps scale 1: shrinking is undone, enlarging isn't.
    EXPECT_EQ(layers->cursorLayer->scale(), 1);
}

}  // namespace
}  // namespace game::shell
