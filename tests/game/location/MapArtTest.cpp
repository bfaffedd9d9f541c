// The shipped maps, as players see them who have won none, half or all of the levels. PICTURES=folder saves them, each
// in a wide and in a tall window.
#include <fmt/format.h>

#include "match3/levels/LocationManager.h"
#include "screens/map/location/RewardHighlighter.h"
#include "tests/game/location/LocationFixture.h"

namespace game::screens {
namespace {

class MapArt : public LocationFixture, public testing::WithParamInterface<int> {
protected:
    MapArt() : LocationFixture({.width = 1400, .height = 1360}) {}

    void saveWholeMap(const std::string& name) {
        for (const auto& [shape, width, height] : {std::tuple{"wide", 1400, 1360}, {"tall", 720, 1280}}) {
            game.resize(width, height);
            container->resize();
            for (const int part : {0, 1}) {
                container->scrollController().setScrollToPercents({0.5F, static_cast<float>(part)});
                game.player().frames(2);
                game.picture(fmt::format("{}-{}-{}", name, shape, part));
            }
        }
    }
};

TEST_P(MapArt, showsOneOfTheTwoPicturesOfEachReward) {
    const auto data = match3::LocationManager::getInstance().getLocationById(GetParam());
    for (const int won : {0, data->levelsCount() / 2, data->levelsCount()}) {
        setLevels(data->levelBegin(), std::vector(won, 2));
        show(GetParam());
        const auto highlighter = make<RewardHighlighter>();
        highlighter->setRewards(location);
        for (int i = 0; i < location->locationMc()->numChildren(); ++i) {
            const display::DisplayObject& child = *location->locationMc()->getChildAt(i);
            if (child.name().starts_with("reward_")) {
                const bool isWon = numberAfter("reward_", child.name()) < data->levelBegin() + won;
                EXPECT_EQ(child.visible(), isWon != child.name().ends_with("_old")) << child.name();
            }
        }
        saveWholeMap(fmt::format("map{}-{}", GetParam(), won));
    }
}

// Location 7 is a copy in the endless cycle.
INSTANTIATE_TEST_SUITE_P(Shipped, MapArt, testing::Values(1, 2, 3, 4, 5, 6, 7, 1002),
                         testing::PrintToStringParamName());

}  // namespace
}  // namespace game::screens
