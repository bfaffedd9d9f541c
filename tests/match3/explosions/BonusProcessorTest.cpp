/*
 * Lets bonuses explode on small boards written as rows of letters and checks which cells they hit,
 * in what order and with what side effects. A test builds a board with use(), prepares single
 * stones or cells, and reads the children that BonusProcessor returns as text through explode().
 * Where the parent matters afterwards, the test keeps the pointer from explosionAt(). A board
 * keeps its state between calls, so locks and used keys from one bonus steer the next.
 */
#include <gmock/gmock.h>

#include "match3/board/MotionData.h"
#include "match3/board/StartEffect.h"
#include "match3/explosions/BonusProcessor.h"
#include "match3/explosions/Explosion.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;
using E = StoneEffect;

/// Describes the cells that a bonus hits: "24 14" stands for (2, 4) and (1, 4).
class BonusProcessorTest : public testing::Test {
protected:
    Explosion* explosionAt(int x, int y, const StoneEffect* effect) {
        board->stone(x, y)->setEffect(effect);
        return board->field().arena().create<Explosion>(board->stone(x, y));
    }

    // Keeps the order in which explodeProcess returns the children, so comparing the text checks
    // the order too. Column and row have no separator, which is unambiguous while both are below
    // 10.
    std::string explode(Explosion* explosion) {
        std::string text;
        for (const Explosion* child : board->get<BonusProcessor>().explodeProcess(explosion)) {
            text += fmt::format("{}{}{}", text.empty() ? "" : " ", child->stone()->posX(), child->stone()->posY());
        }
        return text;
    }

    std::string explode(int x, int y, const StoneEffect* effect) { return explode(explosionAt(x, y, effect)); }

    // Destroys the former board, so stones and explosions fetched from it must not be used after
    // this call.
    void use(const std::vector<std::string_view>& rows, const TestBoard::Mappings& mappings = {}) {
        board = std::make_unique<TestBoard>(rows, mappings);
    }

    std::unique_ptr<TestBoard> board;
};

void turnInto(GameStone* stone, const StoneType* kind, int level) {
    stone->setStoneType(kind);
    stone->setLevel(level);
}

}  // namespace

// The bonus is at (3, 4) on an 8 by 8 board. A line runs outwards from it, first towards 0 (24 14
// 04), then towards 7. The bomb takes its square column by column without the centre, and the
// diagonal finishes one arm before it starts the next.
TEST_F(BonusProcessorTest, eachShapeHasItsOrder) {
    const struct {
        const StoneEffect* effect;
        const char* cells;
    } cases[] = {
        {E::HORIZONTAL, "24 14 04 44 54 64 74"},
        {E::VERTICAL, "33 32 31 30 35 36 37"},
        {E::BOMB, "23 24 25 33 35 43 44 45"},
        {E::DIAGONAL, "23 12 01 43 52 61 70 25 16 07 45 56 67"},
        {E::MILK_2, ""},
        {E::NONE, ""},
    };
    for (const auto& [effect, cells] : cases) {
        use(std::vector<std::string_view>(8, "RGBYRGBY"));
        EXPECT_EQ(explode(3, 4, effect), cells) << effect->name;
    }
}

// From (4, 0) the left arm takes 3 and then the swirl at 2, which is hit but shields 1 and 0. The
// right arm takes 5 and stops at the gap in column 6.
TEST_F(BonusProcessorTest, aLineEndsAtAGapAndWithASwirl) {
    use({"RGBYRG_Y"});
    turnInto(board->stone(2, 0), StoneType::SWIRL, 1);
    EXPECT_EQ(explode(4, 0, E::HORIZONTAL), "30 20 50");
}

TEST_F(BonusProcessorTest, aLayerHoldsTheBonusBack) {
    use({"RGB"});
    board->stone(1, 0)->netLevel = 1;
    Explosion* explosion = explosionAt(1, 0, E::HORIZONTAL);
    EXPECT_EQ(explode(explosion), "");
    EXPECT_EQ(explosion->effect, ExplosionEffect::NONE);
}

TEST_F(BonusProcessorTest, whatTheTreeHitsAlreadyIsLeftOut) {
    use({"RGBYR"});
    Explosion* root = explosionAt(1, 0, E::HORIZONTAL);
    EXPECT_EQ(explode(root), "00 20 30 40");
    turnInto(board->stone(0, 0), StoneType::FLOWER, 3);
    // This is the child at (3, 0), which exists because the call on the root has filled its list.
    // Its line would cover 2, 1, 0 and 4, but 1 is the root and 2 and 4 are hit by it already.
    Explosion* second = root->explosions[2];
    second->stone()->setEffect(E::HORIZONTAL);
    EXPECT_EQ(explode(second), "00") << "a flower can be hit by several";

    // Bombs that explode together after a delay don't hit each other.
    use({"RGBYR"});
    Explosion* late = explosionAt(1, 0, E::BOMB);
    Explosion* other = explosionAt(2, 0, E::BOMB);
    late->delayedExplosion = true;
    // The blast covers 0 and 2. Column 2 is left out because its bomb is in this list, although
    // neither bomb is the parent of the other.
    late->delayedTogether = {late, other};
    EXPECT_EQ(explode(late), "00");
}

TEST_F(BonusProcessorTest, aSquareFliesToWhatMattersMostAndKeepsItForItself) {
    use({"RGBY", "GBYR"});
    turnInto(board->stone(3, 1), StoneType::PLATE, 2);
    EXPECT_EQ(explode(0, 0, E::SQUARE), "31");
    EXPECT_TRUE(board->stone(3, 1)->lockExplode && board->stone(3, 1)->lockCombination);

    // The plate is still locked for the first square, so the puddle is now the best target. This
    // time the claim is a flag on the cell, not on a stone.
    board->cell(2, 0)->puddleLevel = 1;
    Explosion* square = explosionAt(0, 0, E::SQUARE);
    EXPECT_EQ(explode(square), "20");
    EXPECT_EQ(square->explosions[0]->stone()->ownKind(), StoneType::RANDOM) << "the cell, not its stone";
    EXPECT_EQ(square->explosions[0]->startEffect, StartEffect::SQUARE_CHILD);
    EXPECT_TRUE(board->cell(2, 0)->destroyFromSquare);
}

TEST_F(BonusProcessorTest, squaresDontSetEachOtherOffForEver) {
    for (const int before : {3, 4}) {
        use({"RG"});
        board->stone(1, 0)->setEffect(E::SQUARE);
        Explosion* last = explosionAt(0, 0, E::SQUARE);
        Explosion* square = last;
        // Stacks square explosions above the last one. With three of them it still flies to the
        // square at (1, 0); with four it gets no target, which ends the chain.
        for (int count = 0; count < before; ++count) {
            square->parentExplosion = board->field().arena().create<Explosion>(
                board->table().createStone(StoneType::RED, 0, 0), ExplosionEffect::SQUARE);
            square = square->parentExplosion;
        }
        EXPECT_EQ(explode(last), before < 4 ? "10" : "");
    }
}

TEST_F(BonusProcessorTest, squareBombsDropABombWhereTheyLand) {
    use({"RGB"});
    turnInto(board->stone(2, 0), StoneType::PLATE, 1);
    // Has to be set before the square explodes. It then gets two children for (2, 0), the first
    // being a new bomb that points to the plate as its duplicateStone.
    board->get<BonusTargets>().setSquareBomb();
    Explosion* square = explosionAt(0, 0, E::SQUARE);
    EXPECT_EQ(explode(square), "20 20");
    const GameStone* dropped = square->explosions[0]->stone();
    EXPECT_EQ(dropped->debugInfoString(), "red|effect_bomb(2,0),duplicate");
    EXPECT_EQ(dropped->duplicateStone, board->stone(2, 0));
    EXPECT_EQ(square->explosions[0]->startEffect, StartEffect::SQUARE_BONUS_CHILD_PERK);
}

namespace {

/// Only offers red stones, and counts them.
class RedOnly : public GeneratorContainer {
public:
    GameStone* getShuffleStone(int x, int y) override {
        ++asked;
        GameStone* stone = GeneratorContainer::getShuffleStone(x, y);
        stone->setStoneType(StoneType::RED);
        return stone;
    }

    int asked = 0;
};

void onlyRed(context::Injector& injector) {
    injector.map<GeneratorContainer>().toSingleton<RedOnly>();
}

}  // namespace

TEST_F(BonusProcessorTest, aColourBombTriesSevenKinds) {
    use({"RGBR"}, onlyRed);
    board->stone(0, 0)->netLevel = 1;
    EXPECT_EQ(explode(1, 0, E::SUPER), "00 30");
    EXPECT_EQ(static_cast<RedOnly&>(board->get<GeneratorContainer>()).asked, 1);

    // No stone is red here, so a drawn colour finds nothing. The draws are bounded: the generator
    // is asked 13 times in all, then the bomb gives up.
    use({"GGBB"}, onlyRed);
    EXPECT_EQ(explode(1, 0, E::SUPER), "");
    EXPECT_EQ(static_cast<RedOnly&>(board->get<GeneratorContainer>()).asked, 13);
}

TEST_F(BonusProcessorTest, aSuperBombTurnsItsColourIntoBombs) {
    use({"RGR"});
    EXPECT_EQ(explode(0, 0, E::SUPER_BOMB), "20");
    EXPECT_EQ(board->stone(2, 0)->debugInfoString(), "red|effect_bomb(2,0)");
}

TEST_F(BonusProcessorTest, anIceCreamRollsOverThreeLanes) {
    use({"RGBY", "GBYR", "BYRG", "YRGB"});
    Explosion* roll = explosionAt(0, 0, E::ICE_CREAM);
    // The lanes around column 0 are -1, 0 and 1. The first is off the board, so a row gives two
    // cells, and the row where the ice cream starts isn't hit.
    EXPECT_EQ(explode(roll), "01 11 02 12 03 13") << "downwards, as it happens";
    EXPECT_EQ(roll->effect, ExplosionEffect::ICE_CREAM_ROLL);

    use({"R"});
    Explosion* alone = explosionAt(0, 0, E::ICE_CREAM);
    EXPECT_EQ(explode(alone), "");
    EXPECT_EQ(alone->effect, ExplosionEffect::INVISIBLE);
}

TEST_F(BonusProcessorTest, keysGoWhereTheyAreStillNeeded) {
    use({"RLRLR"});
    for (const int x : {1, 3}) {
        turnInto(board->stone(x, 0), StoneType::LOCK, 1);
    }
    MotionData portal;
    portal.motionType = 3;
    portal.keyCount = 1;
    board->cell(4, 0)->motionData = &portal;

    Explosion* first = explosionAt(0, 0, E::KEY);
    const std::string one = explode(first);
    const std::string two = explode(0, 0, E::KEY);
    // The locks are equally good, so either may come first. What matters is that the second key
    // skips the lock the first one has taken.
    EXPECT_THAT((std::vector{one, two}), testing::UnorderedElementsAre("10", "30"));
    EXPECT_TRUE(first->explosions[0]->explodeIndestructable);
    EXPECT_EQ(explode(0, 0, E::KEY), "40") << "the portal";
    EXPECT_EQ(explode(0, 0, E::KEY), "");
}

TEST_F(BonusProcessorTest, energyGoesToTheMotionStoneThatNeedsItMost) {
    use({"RRRG"});
    for (const int x : {1, 2}) {
        turnInto(board->stone(x, 0), StoneType::MOTION, 2);
    }
    board->stone(2, 0)->getInfo().motion()->roadCells = {board->cell(3, 0)};  // the other one has no road ahead
    // Both motion stones have level 2, so the road cell at (3, 0) decides.
    EXPECT_EQ(explode(0, 0, E::ENERGY), "20");
    EXPECT_EQ(board->stone(2, 0)->usedKeys, 1);
}

}  // namespace game::match3
