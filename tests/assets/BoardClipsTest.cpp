#include <gmock/gmock.h>

#include <numbers>

#include "platform/base/Json.h"
#include "tests/assets/readBoardSkeleton.h"
#include "tests/display/SceneryTest.h"

namespace game::animation {
namespace {

/// The armatures of the board, as the build has made them.
struct BoardClipsTest : display::SceneryTest {
    /// The animations that can't be played, out of a list of clips.
    std::vector<std::string> missing(const std::string& list) const {
        std::vector<std::string> names;
        const Value clips = readJson(engine::Engine::current().resources().text(list).value()).value();
        for (const auto& [clip, entry] : clips.entries()) {
            FastArmature::Settings settings{.displayType = entry["type"].asString() == "mesh"
                                                               ? FastArmature::DisplayType::Mesh
                                                               : FastArmature::DisplayType::Sprite};
            for (const Value& animation : entry["animations"].items()) {
                settings.animations.push_back(animation.asString());
            }
            const Ref<FastArmature> figure = factory->buildFastArmature(entry["armature"].asString(), settings);
            for (const std::string& animation : settings.animations) {
                if (!figure || !figure->animation().gotoAndPlay(animation) || figure->slotList().empty()) {
                    names.push_back(clip + ": " + animation);
                }
            }
        }
        return names;
    }

    Ref<TarnFactory> factory = test::readBoardSkeleton();
};

TEST_F(BoardClipsTest, allOfTheGamesListsCanBePlayed) {
    EXPECT_THAT(missing("graphicsConfigStones"), testing::IsEmpty());
    EXPECT_THAT(missing("graphicsConfigEffects"), testing::IsEmpty());
}

/// The wheel turns once around in four seconds. Tweened the short way, it would stand still.
TEST_F(BoardClipsTest, wheelsTurnAllTheWay) {
    const auto super = factory->buildFastArmature("super");
    super->animation().gotoAndPlay("superStoneIdle");
    for (const float quarterTurns : {1.0F, 2.0F, 3.0F}) {
        super->advanceTime(1);
        EXPECT_NEAR(super->getBone("wheel")->global().skewX, quarterTurns * std::numbers::pi_v<float> / 2, 1e-3F);
    }
}

}  // namespace
}  // namespace game::animation
