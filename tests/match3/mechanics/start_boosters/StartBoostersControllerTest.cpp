#include <gmock/gmock.h>

#include "match3/boosters/BoosterController.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/faultsOf.h"
#include "tests/match3/sampleLevels.h"
#include "tests/match3/shippedLevels.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

using testing::IsEmpty;
using testing::UnorderedElementsAre;

struct WritingOff : BoosterController {
    void useStartBoosters() override { ++times; }
    int times = 0;
};

class StartBoostersControllerTest : public testing::Test {
protected:
    void SetUp() override {
        builderDO->requirements =
            parseRequirements({Value::map({{"type", "stone"}, {"stone", "pink"}, {"count", 999}})});
        offer("makeBomb", 1);
        offer("makeLine", 1);
    }
    StartBoosterData& offer(const char* type, int count) {
        builderDO->boosters.addData(StartBoosterData(Value::map({{"type", type}, {"count", count}})));
        return *builderDO->boosters.startBoosters.find(type);
    }
    /// Starts the level with these boosters, and plays until the player can move.
    void start(std::vector<std::string> boosters) {
        builderDO->selectedStartBoosters = std::move(boosters);
        level.emplace(builderDO,
                      [](context::Injector& injector) { injector.map<BoosterController>().toSingleton<WritingOff>(); });
        player = make<LevelPlayer>(*level, LevelPlayer::Style::GREEDY, 1);
        player->start();
        ASSERT_TRUE(player->waitForTurn());
        EXPECT_EQ(faultsOf(level->table()), "");
    }
    void passMove() {
        level->get<GameTimeline>().startCycle(CycleMode::USER_MOVE);
        ASSERT_TRUE(player->waitForTurn());
    }
    std::vector<GameStone*> bonusStones() const { return level->table().selectStones(selectors::BONUS); }
    std::vector<const StoneEffect*> bonuses() const {
        std::vector<const StoneEffect*> effects;
        std::ranges::transform(bonusStones(), std::back_inserter(effects), &GameStone::effect);
        return effects;
    }

    test::LogLines log;
    Ref<FieldBuilderDO> builderDO = TestLevel::builderFor(readLevel(sampleLevels().front()));
    std::optional<TestLevel> level;
    Ref<LevelPlayer> player;
};

}  // namespace

TEST_F(StartBoostersControllerTest, placesThemApartBeforeTheFirstMoveWhichWritesThemOff) {
    start({"makeBomb", "makeBomb_video", "makeSuper", "unknown"});
    EXPECT_THAT(bonuses(), UnorderedElementsAre(StoneEffect::BOMB, StoneEffect::BOMB, StoneEffect::SUPER));
    const std::vector<GameStone*> stones = bonusStones();
    for (size_t index = 0; index < stones.size(); ++index) {
        const GameStone* next = stones[(index + 1) % stones.size()];
        EXPECT_GE(Position::distance({stones[index]->posX(), stones[index]->posY()}, {next->posX(), next->posY()}), 2);
    }
    const int& writtenOff = static_cast<WritingOff&>(level->get<BoosterController>()).times;
    EXPECT_EQ(writtenOff, 0);
    passMove();
    passMove();
    EXPECT_EQ(writtenOff, 1);
    EXPECT_EQ(bonuses().size(), 3u);
}

TEST_F(StartBoostersControllerTest, waitsForTheLevelsMoveAndKeepsToItsSpawnArea) {
    builderDO->boosters.firstMove = 2;
    offer("makeIceCream", 1).spawnArea = {{1, 2}};
    start({"makeIceCream"});
    passMove();
    EXPECT_THAT(bonuses(), IsEmpty());
    passMove();
    EXPECT_EQ(level->field().getStone(1, 2)->effect(), StoneEffect::ICE_CREAM);
}

/// In the middle of level 11, only the corners of a cell touch plain stones: honey lies on all four sides.
TEST_F(StartBoostersControllerTest, placesABonusWhereItCanBeSwapped) {
    builderDO = TestLevel::builderFor(readShippedLevel(shippedContent() / "levels/1-sunny-meadow/11-honey.level"));
    offer("makeBomb", 1);
    start({"makeBomb"});
    ASSERT_EQ(bonusStones().size(), 1u);
    const GameStone& bonus = *bonusStones().front();
    EXPECT_TRUE(std::ranges::any_of(Direction::directions(), [&](const Direction* direction) {
        const GameCell* cell = level->field().getCellNear(bonus.posX(), bonus.posY(), direction, SelectType::ALL_FIELD);
        return (direction->x == 0 || direction->y == 0) && cell && cell->getStone() && cell->getStone()->notBlocked();
    }));
}

TEST_F(StartBoostersControllerTest, moreKindsThanTheClipHoldsAreThrownWithoutIt) {
    start({"makeBomb", "makeLine", "makeSuper", "makeIceCream", "explodeSquare"});
    EXPECT_GT(level->field().getCounter()->getValue("scores"), 0) << "the squares have hit";
    EXPECT_THAT(bonuses(), testing::Contains(StoneEffect::ICE_CREAM));
}

TEST_F(StartBoostersControllerTest, placesNothingUnlessEveryTargetIsFound) {
    offer("makeLine", 2);
    start({"makeBomb", "makeLine"});
    passMove();
    EXPECT_THAT(bonuses(), IsEmpty());
}

}  // namespace game::match3
