#include <stdexcept>

#include "animation/TarnFactory.h"
#include "animation/reading/atlasReader.h"
#include "animation/reading/skeletonReader.h"
#include "display/textures/ConcreteTexture.h"
#include "display/tree/Scenery.h"
#include "platform/engine/Drawn.h"
#include "platform/engine/Engine.h"
#include "tests/animation/BytesInput.h"

using namespace game;
using namespace game::animation;

namespace {

/// Everything that the game would do with the armatures of a file.
void play(const SkeletalData& skeleton, const TarnFactory& factory, display::DisplayObjectContainer& stage) {
    using Type = FastArmature::DisplayType;
    for (const ArmatureData& armature : skeleton.armatures) {
        for (const Type type : {Type::Sprite, Type::Mesh}) {
            try {
                const Ref<FastArmature> figure = factory.buildFastArmature(armature.name, {.displayType = type});
                stage.addChild(figure->display());
                for (const auto& [name, animation] : armature.animations) {
                    figure->animation().gotoAndPlay(name);
                    for (const float step : {0.01F, 0.3F, 5.0F}) {
                        figure->advanceTime(step);
                    }
                }
                engine::drawn();
                figure->display()->removeFromParent(true);
            } catch (const std::invalid_argument&) {
                // a mesh with armatures in it
            }
        }
    }
}

}  // namespace

/// A skeleton, and an atlas: the same bytes are both.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    static engine::Engine engine{{.recording = true}};
    static const Ref<display::Scenery> scenery = make<display::Scenery>(make<display::Sprite>());
    static const Ref<display::SceneryTexture> page =
        display::SceneryTexture::fromBitmapDataBytes(std::vector<std::byte>(8 * 8 * 4), 8, 8);
    const auto input = [&] {
        const auto bytes = std::as_bytes(std::span(data, size));
        return make<BytesInput>(Bytes(bytes.begin(), bytes.end()));
    };
    const auto factory = make<TarnFactory>();
    try {
        const auto atlas = readTextureAtlas(*input(), page);
        atlas->addRegion("a", {0, 0, 4, 4});
        const Ref<const SkeletalData> skeleton = readSkeleton(*input());
        factory->addSkeletonData(skeleton, "made up");
        factory->addTextureAtlas(atlas, "made up");
        play(*skeleton, *factory, *scenery->root());
    } catch (const std::runtime_error&) {
    } catch (const std::invalid_argument&) {
    }
    return 0;
}
