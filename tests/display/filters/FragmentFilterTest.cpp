/*
 * Tests how a filter draws its target into a texture and puts that picture into the scene.
 * Graphics that record instead of rendering list the passes drawn into textures, and the engine's
 * draw calls show what reaches the screen. passes() draws a frame itself and returns that frame's
 * passes, so an empty list means that the picture from before was used again. Comparing a pass's
 * target with the handles from shown() ties the two sides together.
 */
#include <gmock/gmock.h>

#include "display/drawing/Image.h"
#include "display/filters/BlurFilter.h"
#include "display/filters/FragmentFilter.h"
#include "display/textures/ConcreteTexture.h"
#include "platform/engine/RecordingGraphics.h"
#include "tests/display/SceneryTest.h"

namespace game::display {
namespace {

using Passes = std::vector<engine::RecordingGraphics::Pass>;

struct FragmentFilterTest : SceneryTest {
    FragmentFilterTest() { scenery->root()->addChild(group); }

    /// The passes that the next frame draws into textures.
    const Passes& passes() {
        frame();
        return static_cast<engine::RecordingGraphics&>(engine.graphics()).passes();
    }

    /// The handles of the textures that are drawn on the screen, from the bottom up; 0 for a quad without one.
    static std::vector<uint32_t> shown() {
        std::vector<uint32_t> textures;
        for (const engine::Drawn& call : engine::drawn()) {
            textures.push_back(call.texture ? call.texture->handle() : 0);
        }
        return textures;
    }

    // Must stay above quad, whose initializer puts it into this group.
    Ref<Sprite> group = make<Sprite>();
    Ref<Quad> quad = addQuad(*group, 100, 100);
};

TEST_F(FragmentFilterTest, showsItInPlaceOfTheTargetBelowOrAboveIt) {
    const Ref<Quad> before = addQuad(*group);
    const Ref<Quad> target = addQuad(*group);
    const Ref<Quad> after = addQuad(*group);
    const Ref<FragmentFilter> filter = make<FragmentFilter>(0, 1);
    target->setFilter(filter);
    const uint32_t picture = passes().at(0).target;
    // The quads below the target, the filter's picture, and the quad above it: a picture with its
    // own texture splits what would be one draw call.
    EXPECT_EQ(shown(), (std::vector<uint32_t>{0, picture, 0}));
    EXPECT_EQ(engine::drawn()[2].vertices.size(), 4U);
    filter->setMode(FragmentFilterMode::BELOW);
    frame();
    // The target is drawn on top of its picture now and shares a call with the quad after it: 2 *
    // 4 = 8 vertices.
    EXPECT_EQ(engine::drawn()[2].vertices.size(), 8U);
    filter->setMode(FragmentFilterMode::ABOVE);
    frame();
    EXPECT_EQ(engine::drawn()[2].vertices.size(), 4U);
    // The target lies beneath its picture here, in one call with the two quads before it: 3 * 4 =
    // 12 vertices.
    EXPECT_EQ(engine::drawn()[0].vertices.size(), 12U);

    target->setFilter(nullptr);
    EXPECT_TRUE(passes().empty());
    EXPECT_EQ(shown(), (std::vector<uint32_t>{0}));
}

TEST_F(FragmentFilterTest, itsPictureHasTheSizeThatTheResolutionAsksFor) {
    // The quad is 10 by 10 at (100, 100), and its texture has at least 64 pixels a side. At
    // resolution 0.25 these cover 64 / 0.25 = 256 units. At resolution 8 with a margin of 1, 12 *
    // 8 = 96 pixels need a texture of 128, covering 16 units from 99 on. The last case is held at
    // 4096 pixels, stretched over just the 10 units.
    const struct {
        float resolution;
        float scale;  // of the parent
        std::string_view space;
        float margin;
        int texture;
        engine::Bounds place;
    } cases[] = {
        {1, 1, FragmentFilterSpace::PARENT, 0, 64, {{100, -164}, {164, -100}}},
        {0.25F, 1, FragmentFilterSpace::PARENT, 0, 64, {{100, -356}, {356, -100}}},
        {8, 1, FragmentFilterSpace::PARENT, 1, 128, {{99, -115}, {115, -99}}},
        {1, 2, FragmentFilterSpace::PARENT, 5, 64, {{190, -318}, {318, -190}}},
        {1, 2, FragmentFilterSpace::STAGE, 5, 64, {{195, -259}, {259, -195}}},
        {10000, 1, FragmentFilterSpace::PARENT, 0, 4096, {{100, -110}, {110, -100}}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(fmt::format("resolution {}, scale {}", each.resolution, each.scale));
        const Ref<FragmentFilter> filter = make<FragmentFilter>(0, each.resolution);
        filter->setSpace(each.space);
        filter->setMarginX(each.margin);
        filter->setMarginY(each.margin);
        group->setScale(each.scale);
        quad->setFilter(filter);
        frame();
        const engine::Drawn picture = engine::drawn().at(0);
        EXPECT_EQ(picture.texture->width(), each.texture);
        EXPECT_EQ(picture.bounds(), each.place);
    }
}

TEST_F(FragmentFilterTest, drawsAgainOnlyWhatChanged) {
    const Ref<ConcreteTexture> texture = SceneryTexture::fromBitmapDataBytes(std::vector<std::byte>(16), 2, 2);
    const Ref<Quad> outside = addQuad();
    const Ref<Sprite> inner = make<Sprite>();
    group->addChild(inner);
    group->setFilter(make<FragmentFilter>(0, 1));
    // The first frame draws what is still pending, and the second must draw nothing, which shows
    // that the picture is kept. Only then can passes in the third frame be put down to the change.
    const auto isDrawnAfter = [this](const auto& change) {
        passes();
        EXPECT_TRUE(passes().empty());
        change();
        return !passes().empty();
    };
    // A quad beside the filtered group isn't in its picture, so moving it costs no pass. The
    // changes below are in the group, above it, in a texture it uses or in the filter itself.
    EXPECT_FALSE(isDrawnAfter([&] { outside->setX(5); }));
    EXPECT_TRUE(isDrawnAfter([&] { quad->setX(101); }));
    EXPECT_TRUE(isDrawnAfter([&] { scenery->root()->setX(1); }));
    EXPECT_TRUE(isDrawnAfter([&] { scenery->root()->setAlpha(0.5F); }));
    EXPECT_TRUE(isDrawnAfter([&] { inner->addChild(make<Image>(texture)); }));
    EXPECT_TRUE(isDrawnAfter([&] { inner->getChildAt(0)->setX(10); }));
    EXPECT_TRUE(isDrawnAfter([&] { texture->uploadBitmapDataBytes(std::vector<std::byte>(16)); }));
    EXPECT_TRUE(isDrawnAfter([&] { inner->removeChildAt(0); }));
    EXPECT_TRUE(isDrawnAfter([&] { group->filter()->setMode(FragmentFilterMode::ABOVE); }));
    EXPECT_TRUE(isDrawnAfter([&] { quad->setColor(0xFF0000); }));
}

TEST_F(FragmentFilterTest, comesAndGoesWithItsTarget) {
    quad->setFilter(make<FragmentFilter>(0, 1));
    frame();
    // The changes build on each other, so each one that hides the quad is undone before the next
    // is tried.
    const auto isSeenAfter = [this](const auto& change) {
        change();
        frame();
        return !engine::drawn().empty();
    };
    EXPECT_FALSE(isSeenAfter([&] { quad->setX(-50); }));
    // The quad is 10 wide: at -50 it is wholly off the stage, at -5 half of it still shows.
    EXPECT_TRUE(isSeenAfter([&] { quad->setX(-5); }));
    EXPECT_FALSE(isSeenAfter([&] { group->setVisible(false); }));
    EXPECT_TRUE(isSeenAfter([&] { group->setVisible(true); }));
    EXPECT_FALSE(isSeenAfter([&] { group->setScale(0); }));
    EXPECT_TRUE(isSeenAfter([&] { group->setScale(1); }));
    EXPECT_FALSE(isSeenAfter([&] { group->removeChild(quad.get()); }));
}

TEST_F(FragmentFilterTest, whatLeavesItsTargetIsSeenElsewhere) {
    group->setFilter(make<FragmentFilter>(0, 1));
    frame();
    scenery->root()->addChild(quad);
    // The group is empty now, so its filter has nothing to draw, and the quad must be visible
    // again by itself.
    EXPECT_TRUE(passes().empty());
    EXPECT_EQ(shown(), (std::vector<uint32_t>{0}));
}

TEST_F(FragmentFilterTest, aDisposedOneGivesTheTargetItsLookBack) {
    const Ref<FragmentFilter> filter = make<FragmentFilter>(0, 1);
    quad->setFilter(filter);
    frame();
    filter->dispose();
    frame();
    EXPECT_EQ(shown(), (std::vector<uint32_t>{0}));
    quad->setFilter(nullptr);
    quad->setFilter(filter);
    frame();
    // A disposed filter can still be set, but the target is then drawn as if it had none.
    EXPECT_EQ(shown(), (std::vector<uint32_t>{0}));
}

TEST_F(FragmentFilterTest, aBlurGoesAcrossFirst) {
    const Ref<BlurFilter> blur = make<BlurFilter>(2, 1.5F, 1);
    // Both margins fit the strength rounded up plus 3: 2 + 3 for x, and 1.5 rounded up to 2 plus 3
    // for y.
    EXPECT_EQ(blur->marginX(), 5);
    EXPECT_EQ(blur->marginY(), 5);
    blur->setUniformColor(true, 0xFF0000, 0.5F);
    quad->setFilter(blur);
    const Passes made = passes();
    // One pass draws the target, then two blur across and two down.
    ASSERT_EQ(made.size(), 5U);
    const auto vector = [&made](size_t pass, std::string_view name) {
        return std::get<engine::Vec4>(*made[pass].properties.find(name));
    };
    for (size_t pass = 1; pass < 5; ++pass) {
        const engine::Vec4 offsets = vector(pass, "_vc4");
        const engine::Vec4 weights = vector(pass, "_fc0");
        // x and y of the offsets belong to the near samples, z and w to the far ones. Passes 1 and
        // 2 step sideways only, 3 and 4 downwards only.
        EXPECT_EQ(offsets.x > 0 && offsets.z > offsets.x, pass < 3);
        EXPECT_EQ(offsets.y > 0 && offsets.w > offsets.y, pass >= 3);
        // The middle sample counts once and the other two weights twice, for both sides. The sum
        // of 1 keeps the brightness as it was.
        EXPECT_NEAR(weights.x + 2 * weights.y + 2 * weights.z, 1, 1e-6);
        // The uniform color comes in with the last pass only; applied earlier, its alpha of 0.5
        // would be multiplied in again by each pass.
        EXPECT_EQ(vector(pass, "_Color"), pass == 4 ? engine::Vec4(1, 0, 0, 0.5F) : engine::Vec4(1, 1, 1, 1));
        // The passes form a chain, each reading what the one before it has drawn.
        EXPECT_EQ(made[pass].source, made[pass - 1].target);
    }
    EXPECT_GT(vector(4, "_fc0").x, vector(3, "_fc0").x);  // the second blur of each direction has half the strength
    EXPECT_EQ(shown(), (std::vector<uint32_t>{made[4].target}));
}

TEST_F(FragmentFilterTest, noBlurIsNextToNone) {
    const Ref<BlurFilter> blur = make<BlurFilter>(0, -1, 1);
    // A strength of 0 is raised to a tiny one, which still takes one pass and a margin of 1 + 3 =
    // 4. The negative strength adds no pass and leaves the margin at 3.
    EXPECT_EQ(blur->blurX(), 0.001F);
    EXPECT_EQ(blur->marginX(), 4);
    EXPECT_EQ(blur->marginY(), 3);
    quad->setFilter(blur);
    const Passes made = passes();
    ASSERT_EQ(made.size(), 2U);
    // All the weight is on the middle sample and the offsets are zero, so this pass copies the
    // picture unchanged.
    EXPECT_EQ(std::get<engine::Vec4>(*made[1].properties.find("_fc0")), engine::Vec4(1, 0, 0, 0));
    EXPECT_EQ(std::get<engine::Vec4>(*made[1].properties.find("_vc4")), engine::Vec4());
}

}  // namespace
}  // namespace game::display
