/*
 * Loads the packed skeleton and atlas of the game and checks them against the lists of clips that
 * the game plays. The fixture inflates both files and feeds them to the factory, then missing()
 * builds an armature for each clip in a list and tries its animations by name. A second check
 * follows the angle of one bone over time.
 */
#include <numbers>

#include "platform/engine/Files.h"
#include "platform/engine/Inflater.h"
#include "platform/engine/Resources.h"
#include "tests/animation/AnimationTest.h"

namespace game::animation {
namespace {

/// The figures of the board, as they come with the game.
struct BoardClipsTest : AnimationTest {
    BoardClipsTest() {
        // Four zero bytes make a page of one pixel, which will do because these tests look at
        // slots, bones and playback, not at pictures.
        factory->readGfxObkect({packed("skeleton.amf3"), packed("texture.amf3"),
                                display::SceneryTexture::fromBitmapDataBytes(std::vector<std::byte>(4), 1, 1)});
    }

    Ref<ByteInput> packed(const std::string& name) const {
        auto bytes = std::make_shared<Bytes>(content.read("libraries/libs/Gfx.zip/" + name));
        return make<BytesInput>(engine::Inflater::unpack(std::move(bytes)));
    }

    /// The animations that can't be played, out of a list of clips.
    std::vector<std::string> missing(const std::string& list) const {
        std::vector<std::string> names;
        const Value clips = readJson(content.readText(list)).value();
        for (const auto& [clip, entry] : clips.entries()) {
            FastArmature::Settings settings{.displayType = entry["type"].asString() == "mesh"
                                                               ? FastArmature::DisplayType::Mesh
                                                               : FastArmature::DisplayType::Sprite};
            for (const Value& animation : entry["animations"].items()) {
                settings.animations.push_back(animation.asString());
            }
            const Ref<FastArmature> figure = factory->buildFastArmature(entry["armature"].asString(), settings);
            for (const std::string& animation : settings.animations) {
                // Without a figure, all animations of the clip are reported. One without slots
                // counts as unplayable too, because it would show nothing.
                if (!figure || !figure->animation().gotoAndPlay(animation) || figure->slotList().empty()) {
                    names.push_back(clip + ": " + animation);
                }
            }
        }
        return names;
    }

    // This initializer runs before the constructor's body, which already reads from content
    // through packed().
    engine::Files content{engine::Engine::current().resources().folder()};
};

TEST_F(BoardClipsTest, allOfTheGamesListsCanBePlayed) {
    EXPECT_THAT(missing("graphicsConfigStones.json"), testing::IsEmpty());
    EXPECT_THAT(missing("graphicsConfigEffects.json"), testing::IsEmpty());
}

/// Once around in four seconds, not the short way, which would be none.
TEST_F(BoardClipsTest, wheelsTurnAllTheWay) {
    const auto super = factory->buildFastArmature("super");
    super->animation().gotoAndPlay("superStoneIdle");
    for (const float quarterTurns : {1.0F, 2.0F, 3.0F}) {
        super->advanceTime(1);
        // After one, two and three seconds the angle is pi/2, pi and 3pi/2, so it has to grow past
        // half a turn without wrapping round.
        EXPECT_NEAR(super->getBone("wheel")->global().skewX, quarterTurns * std::numbers::pi_v<float> / 2, 1e-3F);
    }
}

}  // namespace
}  // namespace game::animation
