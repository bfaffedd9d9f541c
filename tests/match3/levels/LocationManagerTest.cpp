#include <gtest/gtest.h>

#include "match3/levels/LocationManager.h"
#include "platform/base/Json.h"
#include "platform/util/Console.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

/// Chapters of 15 levels each; the second has a bonus chapter and the last isn't there yet.
ValueList chapters() {
    return readJson(R"([
        {"location": 3, "levelBegin": 31, "levelEnd": 45, "exist": true},
        {"location": 1, "levelBegin": 1, "levelEnd": 15, "exist": true},
        {"location": 2, "levelBegin": 16, "levelEnd": 30, "exist": true, "bonusLocation": 1002},
        {"location": 1002, "levelBegin": 100011, "levelEnd": 100013, "exist": true, "isBonus": true},
        {"location": 50, "levelBegin": 200001, "levelEnd": 200003, "exist": true, "isEvent": true},
        {"location": 4, "levelBegin": 46, "levelEnd": 60}
    ])")
        ->items();
}

M3LevelCycleConfig cycle(const char* settings) {
    M3LevelCycleConfig result;
    result.parse(readJson(settings).value());
    return result;
}

}  // namespace

TEST(LocationManager, findsChapters) {
    const test::LogLines quiet;
    LocationManager manager;
    EXPECT_EQ(manager.getLastExistingLocation(), nullptr);
    manager.parseLocations(chapters());
    EXPECT_EQ(manager.sortLocation().size(), 3u);
    EXPECT_EQ(manager.sortBonusLocation().size(), 1u);
    EXPECT_EQ(manager.getLastExistingLocation()->location, 3);
    EXPECT_FALSE(manager.isLocationExist(4));
    EXPECT_EQ(manager.getLocationFromLevel(1)->location, 1);
    EXPECT_EQ(manager.getLocationFromLevel(30)->location, 2);
    EXPECT_EQ(manager.getLocationFromLevel(100'012)->location, 1002);
    EXPECT_EQ(manager.getLocationFromLevel(0)->location, 1);
    EXPECT_EQ(manager.getLocationFromLevel(0, true), nullptr);
    EXPECT_EQ(manager.getLocationFromLevel(61, true), nullptr);
    EXPECT_EQ(manager.getCurrentStarsByLocation(*manager.getLocationById(1), [](int level) { return level == 15; }), 1);

    EXPECT_FALSE(manager.getLocationById(77)->exist);
    EXPECT_EQ(Console::instance().lines().back().text, "There is no hardcoded levels for location 77 ");
}

TEST(LocationManager, repeatsChaptersAfterTheLast) {
    LocationManager manager;
    manager.parseLocations(chapters(), cycle(R"({"enabled": true, "cycleStartLocation": 1, "cycleEndLocation": 3,
                                                 "lastRealLocation": 3})"));
    EXPECT_EQ(manager.getLastExistingLocation()->location, 999);

    const LocationManager::Location repeated = manager.getLocationFromLevel(75);
    EXPECT_EQ(repeated->location, 5);
    EXPECT_EQ(repeated->assetId, "2");
    EXPECT_EQ(repeated->levelBegin(), 61);
    EXPECT_EQ(repeated->levelShift, 45);

    const LocationManager::Location bonus = manager.getLocationById(repeated->numBonusLocation);
    EXPECT_EQ(bonus->location, 1005);
    EXPECT_EQ(bonus->levelBegin(), 100'501);
    EXPECT_EQ(bonus->assetId, "1002");
}

TEST(LocationManager, doesntRepeatAnEmptyCycle) {
    EXPECT_FALSE(
        cycle(R"({"enabled": true, "cycleStartLocation": 9, "cycleEndLocation": 9, "lastRealLocation": 3})").enabled);
    EXPECT_FALSE(cycle(R"({"enabled": true})").enabled);
    EXPECT_FALSE(
        cycle(R"({"enabled": true, "cycleStartLocation": 1, "cycleEndLocation": 3, "lastRealLocation": 2147483647})")
            .enabled);
    EXPECT_FALSE(cycle("null").enabled);
}

}  // namespace game::match3
