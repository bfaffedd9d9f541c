/*
 * Checks when the manager hands out a material it already has and when it makes a new one. Blend
 * mode, mask and filter together decide this, and the shader is fixed when a material is made.
 */
#include <gtest/gtest.h>

#include "display/drawing/BlendMode.h"
#include "display/drawing/MaterialManager.h"

namespace game::display {
namespace {

struct Gray : ShaderFilter {
    std::string_view shader() const override { return "Scenery/Sprite"; }
    void applyMaterialProperties(engine::Material& material) override {
        // Counts the calls, so a test can tell a reused material from one that was set up again.
        ++applied;
        material.setKeyword("GRAYSCALE", true);
    }

    int applied = 0;
};

struct MaterialManagerTest : testing::Test {
    Ref<MaterialManager> manager = make<MaterialManager>("Scenery/Sprite");
};

TEST_F(MaterialManagerTest, sharesOneMaterialForEachCombination) {
    struct Case {
        std::string_view mode;
        int mask;
        int source;
        int destination;
    };
    for (const Case& each : {Case{"none", 0, 1, 0}, Case{"add", 0, 1, 1}, Case{"multiply", 7, 2, 10},
                             Case{"screen", 0, 1, 10}, Case{"normal", 7, 1, 10}, Case{"below", 1, 8, 7}}) {
        const Ref<engine::Material> material = manager->getSharedMaterial(each.mode, each.mask);
        // The mode is passed as a new string, so this finds the material only if names are
        // compared by content.
        EXPECT_EQ(manager->getSharedMaterial(std::string(each.mode), each.mask), material);
        EXPECT_EQ(material->properties().integer("SrcMode", -1), each.source);
        EXPECT_EQ(material->properties().integer("DstMode", -1), each.destination);
        EXPECT_EQ(material->properties().integer("_MaskId", 0), each.mask);
        // Any mask other than 0 turns on the stencil comparison, so 1 and 7 both give 3.
        EXPECT_EQ(material->properties().integer("_StencilComp", 0), each.mask ? 3 : 0);
    }
    EXPECT_EQ(manager->getSharedMaterial("normal", 0), manager->getSharedMaterial());
    EXPECT_THROW(manager->getSharedMaterial("auto", 0), std::invalid_argument);
}

TEST_F(MaterialManagerTest, eachFilterHasItsOwn) {
    Ref<Gray> gray = make<Gray>();
    const Ref<engine::Material> material = manager->getSharedMaterial("normal", 0, gray);
    EXPECT_EQ(manager->getSharedMaterial("normal", 0, gray), material);
    EXPECT_EQ(gray->applied, 1);
    EXPECT_TRUE(material->keywords().contains("GRAYSCALE"));
    // Filters are told apart by object and not by type: a second Gray gets its own material.
    EXPECT_NE(manager->getSharedMaterial("normal", 0, make<Gray>()), material);

    // Uses another blend mode because the variable above still holds the normal material and would
    // keep it alive.
    const std::weak_ptr<engine::Material> watched = manager->getSharedMaterial("add", 0, gray);
    gray.reset();
    // The filter is gone, and the next request with a new one must release the old filter's
    // materials.
    manager->getSharedMaterial("normal", 0, make<Gray>());
    EXPECT_TRUE(watched.expired());
}

TEST_F(MaterialManagerTest, aNewShaderIsForWhatIsMadeLater) {
    // Held across the change to show that a material in use keeps its shader.
    const Ref<engine::Material> before = manager->getSharedMaterial("add", 0);
    manager->setShader("Scenery/Background");
    EXPECT_EQ(before->shader(), "Scenery/Sprite");
    EXPECT_EQ(manager->getSharedMaterial()->shader(), "Scenery/Background");
    EXPECT_EQ(manager->getSharedMaterial("none", 0)->shader(), "Scenery/Background");
}

}  // namespace
}  // namespace game::display
