// The settings that level files give to the mechanics.
#include <gtest/gtest.h>

#include "match3/board/ChestData.h"
#include "match3/board/ClimbData.h"
#include "match3/board/ColumnData.h"
#include "match3/board/ConveyorData.h"
#include "match3/board/Direction.h"
#include "match3/board/GameCell.h"
#include "match3/board/MotionData.h"
#include "match3/board/PlatformData.h"
#include "match3/board/PlatformTriggerData.h"
#include "match3/board/StartBoosterData.h"
#include "match3/board/SwapblockData.h"
#include "match3/board/WolfData.h"
#include "platform/base/Json.h"

namespace game::match3 {

namespace {

Value json(std::string_view text) {
    return readJson(text).value();
}

std::vector<std::string> keysOf(const ChestData& chest) {
    std::vector<std::string> keys;
    for (const ChestDataItem& item : chest.items) {
        keys.push_back(item.key);
    }
    return keys;
}

}  // namespace

TEST(ChestData, ordersWhatItHolds) {
    // Counts and chances are given as separate maps keyed by name, and the items list beside them
    // is ignored: green does not appear in the result.
    const ChestData chest(json(R"({"levelCount": 2, "counts": {"red": 1, "effect_bomb": 2, "mark": 1, "blue": 1},
                                   "chance": {"red": 50, "effect_bomb": 100}, "items": [{"key": "green"}]})"));
    // Neither the order of the text nor plain alphabetical order holds: the mark leads, the effect
    // follows, and the colours come last, sorted by name. Mark and blue are kept although no
    // chance is named for them.
    EXPECT_EQ(keysOf(chest), (std::vector<std::string>{"mark", "effect_bomb", "blue", "red"}));
    EXPECT_EQ(chest.items[1].chance, 100);
    EXPECT_EQ(chest.items[3].data, ChestDataItem::Data(StoneType::RED));
    // Without the map of chances the counts alone yield no items.
    EXPECT_TRUE(ChestData(json(R"({"counts": {"red": 1}})")).items.empty());

    // Sorting has to be stable for equal keys, or levels 1 and 2 could change places.
    const ChestData twice(json(R"({"items": [{"key": "red", "level": 1}, {"key": "red", "level": 2}]})"));
    EXPECT_EQ(twice.items[0].level, 1) << "two of one name stay in their order";
}

TEST(ChestData, isEmptyAfterAllItsCyclesAndStones) {
    ChestData chest(json(R"({"cycleCount": 3, "items": [{"key": "red", "chance": 100, "count": 2}]})"));
    ChestDataItem& item = chest.items[0];
    // The need covers all cycles: 2 stones in each of 3 cycles make 6.
    EXPECT_EQ(item.needCount, 6);
    chest.cycle = 3;
    // Five of the six are out, so one is left to give. Even in the last cycle the chest may go
    // only when nothing is left.
    item.spawnedCount = 5;
    EXPECT_EQ(item.getCount(), 1);
    EXPECT_FALSE(chest.remove());
    item.spawnedCount = 6;
    EXPECT_TRUE(chest.remove());
    // With no number of cycles set, the chest stays although all its stones have been given.
    chest.cycleCount = 0;
    EXPECT_FALSE(chest.remove());
}

TEST(ConveyorData, missingNumbersAreZeroButThePeriod) {
    // The y of the path is a string and still reads as the number 2. The portal has no y at all,
    // which is accepted as well.
    const ConveyorData conveyor(json(R"({"path": [{"x": 1, "y": "2"}], "portals": [{"x": 3, "direction": "LEFT"}]})"));
    EXPECT_EQ(conveyor.typeActivation, 0);
    // The period falls back to 1 where other missing numbers fall back to 0.
    EXPECT_EQ(conveyor.period, 1);
    EXPECT_EQ(conveyor.path, (std::vector<Position>{{1, 2}}));
    EXPECT_EQ(conveyor.portals[0].getDirrection(), Direction::LEFT);
}

TEST(ColumnData, aColumnThatIsOneWholeStandsEverywhere) {
    GameCell inside(0, 0);
    GameCell outside(1, 0);
    ColumnData column(json("{}"));
    EXPECT_EQ(column.type, ColumnData::DEFAUT);
    // Cells are known by their address, so the two cells have to be distinct objects that outlive
    // the column's use of them.
    column.cells[&inside] = 1;
    EXPECT_TRUE(column.availableCell(&inside));
    EXPECT_FALSE(column.availableCell(&outside));
    // With PROGRESS the map of cells no longer limits anything: even a cell that was not entered
    // is available.
    column.type = ColumnData::PROGRESS;
    EXPECT_TRUE(column.availableCell(&outside));
}

TEST(MotionData, choosesAmongItsKinds) {
    const Value settings = json(R"({"motionType": 3, "subTypes": [2.7, 4]})");
    // The second argument is a draw that picks from the list. With two entries 0.49 takes the
    // first and 0.5 the second; 2.7 is cut to 2, not rounded.
    EXPECT_EQ(MotionData(settings, 0.49).subType, 2);
    EXPECT_EQ(MotionData(settings, 0.5).subType, 4);
    EXPECT_TRUE(MotionData(settings, 0).locked);
    // An empty list leaves nothing to pick, so the draw must not be used as an index; the result
    // is 1.
    EXPECT_EQ(MotionData(json(R"({"motionType": 1, "subTypes": []})"), 0).subType, 1);
    // The text is compared as a whole, so the order of the keys and the defaults written for
    // missing settings are part of the contract.
    EXPECT_EQ(MotionData(json(R"({"road": [{"x": 1, "y": 2}]})"), 0).toJSON(),
              R"({"motionType":0,"road":[{"x":1,"y":2}],"id":0,"keyCount":0,"neighbour":false,"subTypes":[]})");
}

TEST(PlatformData, alwaysHasAPeriod) {
    struct Case {
        const char* settings;
        std::vector<int> period, backward;
    };
    // A single number becomes a list of one. A missing, null or empty period turns into 1, while a
    // missing, null or zero backward period leaves its list empty.
    for (const Case& test : {Case{"{}", {1}, {}}, Case{R"({"period": 3, "backwardPeriod": 0})", {3}, {}},
                             Case{R"({"period": [2, 4], "backwardPeriod": 5})", {2, 4}, {5}},
                             Case{R"({"period": [], "backwardPeriod": [1, 2]})", {1}, {1, 2}},
                             Case{R"({"period": null, "backwardPeriod": null})", {1}, {}}}) {
        const PlatformData platform(json(test.settings));
        EXPECT_EQ(platform.period, test.period) << test.settings;
        EXPECT_EQ(platform.backwardPeriod, test.backward) << test.settings;
        // Swapblocks read their period by the same rules, so the same cases serve for both.
        EXPECT_EQ(SwapblockData(json(test.settings)).period, test.period) << test.settings;
    }
}

TEST(PlatformTriggerData, countsAllHits) {
    const PlatformTriggerData trigger(
        json(R"({"stoneTypes": [{"stoneType": "red", "count": 3}, {"stoneType": "dragon"}]})"));
    // The unknown name stays in the list as EMPTY and, having no count, adds nothing to the 3.
    EXPECT_EQ(trigger.getSumCounts(), 3);
    EXPECT_EQ(trigger.stoneTypes[1].stoneType, StoneType::EMPTY);
    EXPECT_EQ(writeJson(trigger.stoneTypes[0].jsonData()), R"({"stoneType":"red","count":3})");
}

TEST(StartBoosterData, takesEachCellOnce) {
    // The cell (1, 2) is named twice and kept once, which leaves two cells.
    const StartBoosterData booster(json(R"({"spawnArea": [{"x":1,"y":2}, {"x":1,"y":2}, {"x":3,"y":2}]})"));
    EXPECT_EQ(booster.spawnArea.size(), 2u);
    EXPECT_EQ(booster.count, 0);
}

TEST(SwapblockDataContainer, closesTheNamedSides) {
    // The arena is declared first so that it outlives the container built with it.
    Arena arena;
    // Within a conformation, unknown names and values that are not text are passed over. An entry
    // that is not an object, like the 7, still takes its place in the list, so three swapblocks
    // result.
    const SwapblockDataContainer container(
        json(R"({"swapblocks": [{"conformation": ["LEFT", "sideways", 3]}, {"movable": true}, 7]})"), arena);
    EXPECT_TRUE(container.swapBlocked(Direction::LEFT));
    EXPECT_FALSE(container.swapBlocked(Direction::RIGHT));
    // The target is the entry marked as movable, here the second.
    EXPECT_EQ(container.target(), container.swapblocks[1]);
    EXPECT_EQ(container.swapblocks.size(), 3u);
}

TEST(WolfData, itsAreaIsGivenByItsEnds) {
    // The four numbers are taken over in the order x, y, w, h, without any arithmetic on w and h.
    // When the settings name no area, none is made up.
    const WolfData wolf(json(R"({"direction": "TOP", "area": {"x":2, "y":1, "w":5, "h":4}})"));
    EXPECT_EQ(wolf.direction, Direction::TOP);
    EXPECT_EQ(wolf.area, (Area{2, 1, 5, 4}));
    EXPECT_FALSE(WolfData(json("{}")).area);
}

// Missing settings may fall back on defaults, as the tests above show. A value of the wrong type
// is different: these readers must throw, so that a broken level file is noticed when it is
// loaded.
TEST(MechanicSettings, refuseWhatIsOfTheWrongKind) {
    EXPECT_THROW(ChestData(json(R"({"counts": "many"})")), std::invalid_argument);
    EXPECT_THROW(ChestData(json(R"({"flowerRandom": 1})")), std::invalid_argument);
    EXPECT_THROW(ClimbData(json(R"({"area": {"x": 1}})")), std::invalid_argument);
    EXPECT_THROW(ColumnData(json(R"({"area": [3]})")), std::invalid_argument);
    EXPECT_THROW(PlatformData(json(R"({"period": "often"})")), std::invalid_argument);
    EXPECT_THROW(ConveyorData(json("[]")), std::invalid_argument);
}

}  // namespace game::match3
