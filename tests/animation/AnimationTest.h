// Armatures of plain rectangles, without a window.
#pragma once

#include <gmock/gmock.h>

#include "animation/TarnFactory.h"
#include "animation/reading/skeletonReader.h"
#include "display/textures/ConcreteTexture.h"
#include "tests/animation/amfFile.h"
#include "tests/display/SceneryTest.h"

namespace game::animation {

/// A skeleton with 10 frames a second, around the JSON of its armatures.
inline std::string skeletonOf(const std::string& armatures, int frameRate = 10, bool isGlobal = false) {
    return fmt::format(R"({{"name": "zoo", "frameRate": {}, "isGlobal": {}, "armature": [{}]}})", frameRate,
                       isGlobal ? 1 : 0, armatures);
}

inline Ref<const SkeletalData> readJsonSkeleton(const std::string& json) {
    return readSkeleton(*amfFile(json));
}

/// A fixture whose atlas has the pictures "red", "green" and "blue", each 10 pixels wide and high.
class AnimationTest : public display::SceneryTest {
protected:
    void addSkeleton(const std::string& armatures, int frameRate = 10, bool isGlobal = false) {
        constexpr std::string_view ATLAS = R"({"name": "zoo", "SubTexture": [
            {"name": "red", "x": 0, "y": 0, "width": 10, "height": 10},
            {"name": "green", "x": 10, "y": 0, "width": 10, "height": 10},
            {"name": "blue", "x": 20, "y": 0, "width": 10, "height": 10}]})";
        factory->readGfxObkect({amfFile(skeletonOf(armatures, frameRate, isGlobal)), amfFile(ATLAS), page()});
    }

    static Ref<display::SceneryTexture> page() {
        return display::SceneryTexture::fromBitmapDataBytes(std::vector<std::byte>(30 * 10 * 4, std::byte{255}), 30,
                                                            10);
    }

    /// The armature, standing on the stage.
    Ref<FastArmature> show(std::string_view name, FastArmature::Settings settings = {}) {
        const Ref<FastArmature> figure = factory->buildFastArmature(name, std::move(settings));
        scenery->root()->addChild(figure->display());
        return figure;
    }

    /// The left top corners of all drawn quads, the lowest first, as "red 10 20".
    std::vector<std::string> drawn() {
        frame(0);
        std::vector<std::string> quads;
        for (const engine::Drawn& call : engine::drawn()) {
            for (size_t i = 0; i < call.indices.size(); i += 6) {
                const engine::Vertex& corner = call.vertices[call.indices[i]];
                const char* const names[] = {"red", "green", "blue"};
                quads.push_back(fmt::format("{} {} {}", names[std::lround(corner.uv.x * 3)],
                                            std::lround(corner.position.x), std::lround(-corner.position.y)));
            }
        }
        return quads;
    }

    Ref<TarnFactory> factory = make<TarnFactory>();
};

}  // namespace game::animation
