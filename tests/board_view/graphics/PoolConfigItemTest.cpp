/*
 * Checks how a configuration text becomes pool entries: placeholders are expanded into one entry
 * for each colour or direction, omitted fields get defaults, and later texts override earlier
 * ones. Bad input has to end in an exception while reading.
 */
#include <gmock/gmock.h>

#include "board_view/graphics/PoolConfigItem.h"

namespace game::board_view {
namespace {

using testing::ElementsAre;

TEST(PoolConfig, anIdWithAPlaceholderStandsForEachColourOrDirection) {
    PoolConfig config;
    appendConfig(config, R"({"boom_#color": {"type": "mesh", "useCache": true, "animations": ["#color_#color", "end"]},
                             "arrow_#direction": {"type": "fast", "count": 2, "armature": "arrows"},
                             "#color_#direction": {"type": "fast"}})");
    // Seven colours, four directions, and seven again: in an id with both placeholders only the
    // colour is expanded, so \"pink_#direction\" stays as an id.
    EXPECT_EQ(config.size(), 7U + 4U + 7U);
    EXPECT_TRUE(config.has("pink_#direction"));

    const PoolConfigItem& boom = *config.find("boom_blue");
    EXPECT_THAT(boom.animations, ElementsAre("blue_blue", "end"));
    // The first animation listed is the default; without a list, as for the arrow, it is the id
    // itself.
    EXPECT_EQ(boom.defaultAnimation(), "blue_blue");
    EXPECT_EQ(boom.armature, "Explosions");
    EXPECT_TRUE(boom.isCachedMesh());

    const PoolConfigItem& arrow = *config.find("arrow_LEFT");
    EXPECT_EQ(arrow.defaultAnimation(), "arrow_LEFT");
    EXPECT_EQ(arrow.armature, "arrows");
    EXPECT_EQ(arrow.count, 2);

    appendConfig(config, R"({"arrow_LEFT": {"type": "mesh"}})");
    // A later entry replaces the whole earlier one. The count of 2 isn't kept.
    EXPECT_EQ(config.find("arrow_LEFT")->count, 0);
}

TEST(PoolConfig, anUnknownTypeStopsTheReading) {
    PoolConfig config;
    EXPECT_THAT([&] { appendConfig(config, R"({"a": {"type": "slow"}})"); },
                testing::ThrowsMessage<std::runtime_error>("Wrong armature type slow"));
    EXPECT_THROW(appendConfig(config, R"({"a": {}})"), std::runtime_error);
    EXPECT_THROW(appendConfig(config, "{"), std::runtime_error);
}

TEST(PoolConfig, refusesACountThatWouldFillTheMemory) {
    PoolConfig config;
    // Two thousand million still fits into a 32-bit int, so reading the number succeeds and a
    // limit of its own has to refuse it.
    EXPECT_THROW(appendConfig(config, R"({"a": {"type": "mesh", "count": 2000000000}})"), std::runtime_error);
}

}  // namespace
}  // namespace game::board_view
