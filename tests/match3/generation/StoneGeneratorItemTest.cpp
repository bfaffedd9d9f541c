/*
 * Exercises one generator entry at a time: how its JSON becomes a weight, a counter name and a
 * stone, and when it may drop. The item helper parses an entry and builds the generator on a
 * shared board, whose counters the tests set and read directly. Because the counters outlive an
 * item, their values pass from one item to the next within a test.
 */
#include <gmock/gmock.h>

#include "match3/generation/StoneGeneratorItem.h"
#include "tests/match3/generation/balance.h"

namespace game::match3 {

namespace {

class StoneGeneratorItemTest : public testing::Test {
protected:
    // The entry must be in place before the item is made from it. Another call replaces both, so
    // references from an earlier call, such as one to its config, must not be kept.
    StoneGeneratorItem& item(std::string_view json) {
        entry.emplace(readJson(json).value());
        made.emplace(*entry, runeOnField, 7, levelOf(board));
        return *made;
    }

    std::vector<std::string_view> drop(StoneGeneratorItem& from, int times) {
        std::vector<std::string_view> names;
        for (int i = 0; i < times; ++i) {
            names.push_back(from.createStone(true)->ownKind()->name);
        }
        return names;
    }

    // Three red stones stand here, one of them in the left column; the limits below count on that.
    TestBoard board{{"RRG", "BRG"}};
    LevelCounter& counter = board.get<LevelCounter>();
    std::optional<ParsedStoneDataSource> entry;
    std::optional<StoneGeneratorItem> made;
    int runeOnField = 0;
};

}  // namespace

TEST_F(StoneGeneratorItemTest, weightsAreWholePercents) {
    // The product is cut and not rounded: 0.29 * 100 is slightly below 29 in floating point and
    // gives 28, and 0.57 gives 56 in the same way.
    for (const auto& [percent, weight] : {std::pair("0.29", 28), {"0.57", 56}, {"0.3", 30}, {"20", 2000}}) {
        EXPECT_EQ(item(fmt::format(R"({{"type": "red", "percent": {}}})", percent)).config().percent, weight);
    }
}

TEST_F(StoneGeneratorItemTest, itsCounterIsNamedByAllThatItMayDrop) {
    const auto nameOf = [&](std::string_view json) { return item(json).config().getLevelCountAvailableKey(); };
    EXPECT_EQ(nameOf(R"({"type": "red"})"), "available_red");
    EXPECT_EQ(nameOf(R"({"type": "red", "effect": "effect_bomb"})"), "available_red_effect_bomb");
    EXPECT_EQ(nameOf(R"({"type": "red", "effect": "mark"})"), "available_red_mark");
    EXPECT_EQ(nameOf(R"({"type": "swipe", "effect": "mark"})"), "available_swipe_effect_swipe_mark");
    // The colours are put in alphabetical order, so "red;blue" becomes blue_red, and effect_line
    // stands for both of its directions. A double underscore parts the lists.
    EXPECT_EQ(nameOf(R"({"type": "random_type", "effect": "effect_line", "rndColors": "red;blue"})"),
              "available_blue_red__effect_horizontal_effect_vertical");
}

TEST_F(StoneGeneratorItemTest, dropsEachOfItsColoursBeforeAnyComesAgain) {
    StoneGeneratorItem& several = item(R"({"type": "random_type", "rndColors": "red;blue,0;green", "level": 1})");
    // Any order is fine within a pass, but a repeat before all three have come would fail.
    for (int pass = 0; pass < 5; ++pass) {
        EXPECT_THAT(drop(several, 3), testing::UnorderedElementsAre("red", "blue", "green"));
    }
    const std::vector<GameStone*> shown = several.createRandomColoredGameStonesForThumbs();
    // Stops the test here if the size is wrong, since the next lines index both elements. Blue,
    // written with ",0", drops like the others but isn't among the thumbs.
    ASSERT_EQ(shown.size(), 2u);
    EXPECT_EQ(shown[0]->ownKind(), StoneType::GREEN);
    EXPECT_EQ(shown[1]->ownKind(), StoneType::RED);
}

TEST_F(StoneGeneratorItemTest, givesStonesTheLevelAndEffectOfTheirSort) {
    const GameStone* bomb = item(R"({"type": "red", "effect": "effect_bomb", "level": 1})").createStone(false);
    EXPECT_EQ(bomb->effect(), StoneEffect::BOMB);
    // The entry says level 1; being a bomb raises it to 2.
    EXPECT_EQ(bomb->level(), 2);
    const GameStone* marked = item(R"({"type": "red", "effect": "mark", "level": 1})").createStone(false);
    // A mark is a flag on the stone and leaves its effect empty.
    EXPECT_TRUE(marked->mark);
    EXPECT_EQ(marked->effect(), StoneEffect::NONE);
    EXPECT_EQ(item(R"({"type": "swipe", "level": 1})").createStone(false)->effect(), StoneEffect::SWIPE);
    // The direction isn't fixed by the entry, so either line is accepted.
    EXPECT_TRUE(StoneEffect::isLine(item(R"({"type": "red", "effect": "effect_line"})").createStone(false)->effect()));
}

TEST_F(StoneGeneratorItemTest, whatIsOnTheBoardCountsForTheLevelsLimit) {
    struct Case {
        int count;
        int left;
    };
    // The three red stones on the board are taken off the count: 5 leaves 2, 3 leaves 0, and 1
    // stops at 0 and doesn't go to -2.
    for (const Case& test : {Case{5, 2}, Case{3, 0}, Case{1, 0}}) {
        // Called for what building the item does to the counter; the result is reached through
        // made.
        item(fmt::format(R"({{"type": "red", "level": 1, "count": {}}})", test.count));
        EXPECT_EQ(counter.getValue("available_red"), test.left);
        EXPECT_EQ(made->isAvailableForFall(true, 0, 0), test.left > 0);
    }
    // The last case left nothing available. A red stone gives one back, the green one doesn't fit
    // and changes nothing, and a second red takes it away again.
    EXPECT_TRUE(made->increaseAvailableIfFit(board.stone(0, 0)));
    EXPECT_TRUE(made->isAvailableForFall(true, 0, 0));
    EXPECT_FALSE(made->decreaseAvailableIfFit(board.stone(2, 0)));
    EXPECT_TRUE(made->decreaseAvailableIfFit(board.stone(0, 0)));
    EXPECT_FALSE(made->isAvailableForFall(true, 0, 0));
}

TEST_F(StoneGeneratorItemTest, stonesWithoutAColourAreCountedByTheirKind) {
    const auto& pairs = item(R"({"type": "random_type", "rndColors": "red;blue", "effect": "effect_super"})")
                            .config()
                            .getAllPossibleCombinationsOfTypeEffectPair();
    // Both colours collapse into one pair, because a super stone has a kind of its own.
    EXPECT_THAT(pairs, testing::ElementsAre(testing::Pair(StoneType::SUPER, StoneEffect::SUPER)));
}

TEST_F(StoneGeneratorItemTest, itsPeriodCountsFromTheLastOne) {
    StoneGeneratorItem& every5 = item(R"({"type": "red", "isPeriod": true, "period": 5})");
    counter.setCounterValue("move_count", 7);
    counter.setCounterValue("ai_move_count", 3);
    // Making a stone at move 7 starts the wait: at move 11 only 4 moves have passed, at move 12
    // the full 5.
    every5.createStone(true);
    counter.setCounterValue("move_count", 11);
    EXPECT_FALSE(every5.isPeriodical(true));
    EXPECT_TRUE(every5.isPeriodical(false));
    counter.setCounterValue("move_count", 12);
    EXPECT_TRUE(every5.isPeriodical(true));
    // Without a period there is nothing to wait for.
    EXPECT_TRUE(item(R"({"type": "red", "isPeriod": true})").isPeriodical(true));
}

TEST_F(StoneGeneratorItemTest, limitsCountWhatTheCameraShowsUnlessTheySayOtherwise) {
    // The camera shows one column, with one red stone in view.
    board.field().setActiveSize(1, 2);
    const CameraItem left{0, 1};
    board.field().setCamera(&left);
    const auto fits = [&](std::string_view limits) {
        return item(fmt::format(R"({{"type": "red", "level": 1, "onStart": true, {}}})", limits))
            .isAvailableForFall(true, 0, 0);
    };
    // One red in view is below 2 but not below 1. With minMaxAllField all three count, so a limit
    // of 3 is reached. A limit for the current camera position replaces the general 9; one for
    // another position is ignored.
    EXPECT_TRUE(fits(R"("onField": 2)"));
    EXPECT_FALSE(fits(R"("onField": 1)"));
    EXPECT_FALSE(fits(R"("onField": 3, "minMaxAllField": true)"));
    EXPECT_FALSE(fits(R"("onField": 9, "minMaxOnCameras": [{"cameraPosX": 0, "cameraPosY": 1, "onField": 1}])"));
    EXPECT_TRUE(fits(R"("onField": 9, "minMaxOnCameras": [{"cameraPosX": 5, "cameraPosY": 1, "onField": 1}])"));
}

TEST_F(StoneGeneratorItemTest, aLevelMakesOnlySoManyRunes) {
    // Has to be set before the item is built, as the helper passes it to the constructor.
    runeOnField = 2;
    // The limit of 9 on the field is out of reach, so the limit of two runes decides.
    StoneGeneratorItem& runes = item(R"({"type": "rune_claw", "onField": 9})");
    EXPECT_TRUE(runes.isAvailableForFall(true, 0, 0));
    EXPECT_FALSE(runes.isAvailableForFall(false, 0, 0));
    runes.createStone(false);
    // Drawing must not count as making: the second rune is still allowed afterwards, and the
    // counter ends at 2, not 3.
    runes.drawStone(board.get<RandomGenerator>().settingsRandom);
    EXPECT_TRUE(runes.isAvailableForFall(true, 0, 0));
    runes.createStone(false);
    EXPECT_FALSE(runes.isAvailableForFall(true, 0, 0));
    EXPECT_EQ(counter.getValue("rune_count_on_field"), 2);
}

}  // namespace game::match3
