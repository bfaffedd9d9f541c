/*
 * Checks that a mesh armature draws with the texture page that holds its pictures when one atlas
 * is spread over two pages. The fixture loads two armatures of the same build, and the tests
 * compare the material of the shown mesh with the one the expected page hands out. Both armatures
 * use the picture flash, which is on both pages, so finding it by name alone could pick the wrong
 * page.
 */
#include "animation/recorded/AnimationCacheManager.h"
#include "tests/animation/AnimationTest.h"

namespace game::animation {
namespace {

/// The cow's pictures are on the first page and the hen's on the second. Both pages have the flash.
struct AtlasPagesTest : AnimationTest {
    AtlasPagesTest() {
        const auto armature = [](std::string_view name) {
            return fmt::format(
                R"({{"name": "{0}", "bone": [{{"name": "flash"}}, {{"name": "body"}}], "skin": [{{"slot": [
                {{"name": "flash", "parent": "flash", "display": [{{"name": "flash"}}]}},
                {{"name": "body", "parent": "body", "display": [{{"name": "{0}"}}]}}]}}],
                "animation": [{{"name": "idle", "duration": 2, "timeline": [
                    {{"name": "flash", "frame": [{{"duration": 2}}]}}, {{"name": "body", "frame": [{{"duration": 2}}]}}]}}]}})",
                name);
        };
        const auto description = [](std::string_view name) {
            return amfFile(fmt::format(R"({{"SubTexture": [{{"name": "flash", "width": 10, "height": 10}},
                                           {{"name": "{}", "x": 10, "width": 10, "height": 10}}]}})",
                                       name));
        };
        // Skeleton, atlas description and page come first; the list after them adds further pages,
        // each with its own description.
        factory->readGfxObkect({amfFile(skeletonOf(armature("cow") + "," + armature("hen"))),
                                description("cow"),
                                first,
                                {{description("hen"), second}}});
    }

    static bool drawsFrom(const BaseArmature& armature, display::SceneryTexture& page) {
        // Casting to a reference throws std::bad_cast if the display is no mesh, so the test then
        // fails.
        const auto& mesh = dynamic_cast<const display::BaseMeshSprite&>(*armature.display());
        return mesh.getMaterial() == page.getSharedMaterial(mesh.blendMode(), mesh.maskId(), nullptr);
    }

    Ref<display::SceneryTexture> first = page();
    Ref<display::SceneryTexture> second = page();
};

TEST_F(AtlasPagesTest, aMeshTakesAllItsPicturesFromItsOwnPage) {
    EXPECT_TRUE(drawsFrom(*show("cow", {.displayType = FastArmature::DisplayType::Mesh}), *first));
    EXPECT_TRUE(drawsFrom(*show("hen", {.displayType = FastArmature::DisplayType::Mesh}), *second));
    EXPECT_EQ(factory->getFirstTextureAtlas()->getTexture("hen")->parent(), second);
}

TEST_F(AtlasPagesTest, aCachedMeshChangesItsPageWhenItIsReusedForAnotherArmature) {
    const auto generator = factory->buildFastArmature("hen", {.displayType = FastArmature::DisplayType::MeshGenerator});
    const auto cache = make<AnimationCacheManager>(generator->armatureData(), 10.0F);
    cache->generateAnimationCache(*generator, "idle");

    // The mesh is built for the cow and then given the hen's armature data and recording, so a
    // material kept from the first page would be wrong here.
    const Ref<CachedMeshArmature> reused = factory->buildCachedMeshArmature("cow");
    reused->setArmatureData(cache->armatureData());
    cache->bindCacheUserArmature(*reused);
    reused->animation().gotoAndPlay("idle");
    reused->advanceTime(0);
    EXPECT_TRUE(drawsFrom(*reused, *second));
}

}  // namespace
}  // namespace game::animation
