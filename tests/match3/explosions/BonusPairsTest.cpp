/*
 * Checks what happens when two stones with bonuses are swapped: which combinations arise, which
 * cells they hit and in which order. Swapped sets the effects, swaps the stones and turns the
 * result of findCombinations into text, while main remembers the pair's own combination for later
 * checks. Further tests cover swaps that make no pair, a colour bomb beside an ordinary match, and
 * the bonus that a square carries along when its combination explodes.
 */
#include <gmock/gmock.h>

#include "match3/explosions/Explosion.h"
#include "tests/match3/TestBoard.h"
#include "tests/match3/matching/describe.h"

namespace game::match3 {

namespace {

using E = StoneEffect;

/// Two swapped stones: `moved` went from the left cell to the middle one, and `partner` the other way.
struct Swapped {
    // After the swap moved stands at 22 and partner at 12, written as column then row. The effects
    // are set first, so they travel with their stones.
    Swapped(const StoneEffect* movedEffect, const StoneEffect* partnerEffect) {
        moved->setEffect(movedEffect);
        partner->setEffect(partnerEffect);
        board.field().swap(moved, partner);
    }

    /// Each combination as "KIND centre: cells", in the order of the explosions.
    std::vector<std::string> make() {
        std::vector<std::string> texts;
        for (Combination* combination : board.field().findCombinations(std::vector{moved, partner})) {
            // Only a combination marked isSuper replaces main, so the INVISIBLE or plain ones
            // don't have to be told apart by position. If none is marked, main stays null, and a
            // caller must check that before using it.
            main = combination->isSuper ? combination : main;
            std::string text = fmt::format("{} {}{}:", combination->effect()->name, combination->stone()->posX(),
                                           combination->stone()->posY());
            for (const GameStone* stone : combination->stones()) {
                text += fmt::format(" {}{}", stone->posX(), stone->posY());
            }
            texts.push_back(text);
        }
        return texts;
    }

    // Each colour occurs once in every row and column, and the swap of the two middle stones lines
    // up no three alike. So whatever is found comes from the effects and not from an ordinary
    // match.
    TestBoard board{{"RGBYO", "BYORG", "ORGBY", "GBYOR", "YORGB"}};
    GameStone* moved = board.stone(1, 2);
    GameStone* partner = board.stone(2, 2);
    /// The pair's own combination, once it is made.
    Combination* main = nullptr;
};

}  // namespace

TEST(BonusPairs, whatIsHitAndInWhichOrder) {
    const struct {
        const char* pair;
        const StoneEffect* moved;
        const StoneEffect* partner;
        // The effect on the stone of main once the combinations are made. Pairs such as two bombs
        // turn it into a new effect, while others leave it with NONE.
        const StoneEffect* centreBecomes;
        // The order counts, and so do repeats. For bombDiagonal, three rows and three columns are
        // listed one after the other, so 11, 13, 31 and 33 come twice: 24 entries for 20 cells.
        // The lineBomb row hits the same cells, but names those four again at the end.
        std::vector<std::string> combinations;
    } cases[] = {
        {"bombBomb",
         E::BOMB,
         E::BOMB,
         E::BIG_BOMB,
         {"BIG_BOMB 22: 00 01 02 03 04 10 11 12 13 14 20 21 23 24 30 31 32 33 34 40 41 42 43 44"}},
        {"bombDiagonal",
         E::BOMB,
         E::DIAGONAL,
         E::NONE,
         {"BIG_CROSS 22: 11 01 31 41 12 02 32 42 13 03 33 43 11 10 13 14 21 20 23 24 31 30 33 34"}},
        {"diagonalDiagonal",
         E::DIAGONAL,
         E::DIAGONAL,
         E::NONE,
         {"CROSS_DIAGONAL 22: 12 02 32 42 21 20 23 24 11 00 31 40 13 04 33 44"}},
        {"lineBomb",
         E::VERTICAL,
         E::BOMB,
         E::NONE,
         {"BIG_CROSS 22: 11 01 31 41 12 02 32 42 13 03 33 43 10 14 21 20 23 24 30 34 11 13 31 33"}},
        {"lineDiagonal",
         E::DIAGONAL,
         E::HORIZONTAL,
         E::NONE,
         {"CROSS_DIAGONAL 22: 12 02 32 42 21 20 23 24 11 00 31 40 13 04 33 44"}},
        {"lineLine", E::HORIZONTAL, E::VERTICAL, E::NONE, {"CROSS 22: 12 02 32 42 21 20 23 24"}},
        {"bombSquare", E::BOMB, E::SQUARE, E::SQUARE_BOMB, {"INVISIBLE 22: 22", "SQUARE 12: 12"}},
        {"squareDiagonal", E::SQUARE, E::DIAGONAL, E::SQUARE_DIAGONAL, {"INVISIBLE 12: 12", "SQUARE 22: 22"}},
        {"lineSquare", E::SQUARE, E::HORIZONTAL, E::SQUARE_HORIZONTAL, {"SQUARE 22: 22", "INVISIBLE 12: 12"}},
        {"squareSquare", E::SQUARE, E::SQUARE, E::SQUARE_SQUARE, {"INVISIBLE 12: 12", "SQUARE 22: 22"}},
        {"squareSuper", E::SQUARE, E::SUPER, E::SUPER, {"INVISIBLE 22: 22", "SUPER_SQUARE 12: 00 24 31 43"}},
        {"bombSuper", E::SUPER, E::BOMB, E::SUPER, {"INVISIBLE 12: 12", "SUPER_BOMB 22: 03 10 34 41"}},
        {"superDiagonal", E::SUPER, E::DIAGONAL, E::SUPER, {"INVISIBLE 12: 12", "SUPER_DIAGONAL 22: 03 10 34 41"}},
        {"lineSuper", E::VERTICAL, E::SUPER, E::SUPER, {"INVISIBLE 22: 22", "SUPER_LINE 12: 00 24 31 43"}},
        {"", E::SUPER, E::NONE, E::SUPER, {"SUPER 22: 03 10 12 34 41"}},
        {"superSuper",
         E::SUPER,
         E::SUPER,
         E::NONE,
         {"INVISIBLE 12: 12",
          "SUPER_SUPER 22: 00 01 02 03 04 10 11 13 14 20 21 22 23 24 30 31 32 33 34 40 41 42 43 44"}},
        {"", E::ICE_CREAM, E::BOMB, E::ICE_CREAM, {"ICE_CREAM_ROLL_BONUS 22: 32 12 42"}},
        {"iceCreamSuper",
         E::ICE_CREAM,
         E::SUPER,
         E::NONE,
         {"ICE_CREAM_SUPER 22: 00 01 02 03 04 10 11 12 13 14 20 21 22 23 24 30 31 32 33 34 40 41 42 43 44 00 01 02 03 "
          "04 10 11 12 13 14 20 21 22 23 24 30 31 32 33 34 40 41 42 43 44 22 22"}},
        {"", E::ICE_CREAM, E::NONE, E::ICE_CREAM, {"ICE_CREAM_ROLL 22: 12 23 21 32 31 33 42 43 41"}},
    };
    for (const auto& [pair, moved, partner, centreBecomes, combinations] : cases) {
        // The colour hit by a colour bomb is that of the other stone. In bombSuper the partner is
        // green, so the greens at 03, 10, 34 and 41 are hit, and its own cell 12 goes to the
        // INVISIBLE combination. With a plain green partner there is no second combination, and 12
        // joins the list.
        Swapped swapped(moved, partner);
        EXPECT_EQ(swapped.make(), combinations) << pair;
        EXPECT_EQ(swapped.main->subType, pair);
        // Read after make(), because finding the combinations is what changes the effect.
        EXPECT_EQ(swapped.main->stone()->effect(), centreBecomes) << pair;
    }
}

TEST(BonusPairs, someSwapsAreNoPair) {
    const struct {
        const char* swap;
        const StoneEffect* moved;
        const StoneEffect* partner;
        void (*make)(Swapped& swapped);
        // Null means that no combination was marked isSuper. Direction matters: a claw moved onto
        // a colour bomb gives SUPER, but the bomb moved onto the claw gives nothing.
        const ExplosionEffect* effect;
    } cases[] = {
        {"a plain stone onto an ice cream", E::NONE, E::ICE_CREAM, [](Swapped&) {}, nullptr},
        {"a line onto a plain stone", E::VERTICAL, E::NONE, [](Swapped&) {}, nullptr},
        {"a colour bomb onto a claw", E::SUPER, E::CLEW, [](Swapped&) {}, nullptr},
        {"a claw onto a colour bomb", E::CLEW, E::SUPER, [](Swapped&) {}, ExplosionEffect::SUPER},
        {"a colour bomb onto what has no colour", E::SUPER, E::NONE,
         [](Swapped& swapped) { swapped.partner->setStoneType(StoneType::CRAFT); }, nullptr},
        {"an ice cream onto a bomb in a net", E::ICE_CREAM, E::BOMB,
         [](Swapped& swapped) { swapped.partner->netLevel = 1; }, ExplosionEffect::ICE_CREAM_ROLL},
        {"a bomb onto an ice cream", E::BOMB, E::ICE_CREAM, [](Swapped&) {}, ExplosionEffect::ICE_CREAM_ROLL_BONUS},
        {"a bomb onto an ice cream that can't roll on", E::BOMB, E::ICE_CREAM,
         [](Swapped& swapped) { swapped.board.field().setActiveSize(1, 1); }, nullptr},
    };
    for (const auto& [swap, moved, partner, make, effect] : cases) {
        Swapped swapped(moved, partner);
        // This runs after the swap in the constructor, so a change to partner applies to the stone
        // now at 12, before any combination is sought.
        make(swapped);
        swapped.make();
        EXPECT_EQ(swapped.main ? swapped.main->effect() : nullptr, effect) << swap;
    }
}

TEST(BonusPairs, aMatchThatEarnsABonusIsKeptFromTheColourBomb) {
    TestBoard board({"GBGBG", "RRGRB", "BYYBR"});
    board.get<BonusCollector>().enabled = true;
    GameStone* bomb = board.stone(2, 1);
    GameStone* red = board.stone(2, 2);
    // The Y at (2, 2) becomes red so that the swap brings it up between the reds of the middle
    // row, making four in a row from (0, 1) to (3, 1).
    red->setStoneType(StoneType::RED);
    bomb->setEffect(E::SUPER);
    board.field().swap(bomb, red);
    const auto combinations = board.field().findCombinations(std::vector{bomb, red});
    ASSERT_EQ(combinations.size(), 2u);
    // Of the five reds on the board, the four in the row belong to their own match, which leaves
    // the colour bomb just the one at (4, 2).
    EXPECT_EQ(describe(combinations[0]), "2,2: 4,2");
    EXPECT_EQ(describe(combinations[1]), "2,1: 1,1 0,1 3,1");
}

TEST(BonusPairs, aSquareCarriesTheOtherBonusAway) {
    // The square is moved and the other bonus is its partner, which is the green stone. A line
    // gives two flights, the first starting with the green vertical bonus; a second square gives
    // three, and its null text skips the check of what is dropped.
    const struct {
        const StoneEffect* partner;
        size_t flights;
        const char* dropped;
    } cases[] = {{E::VERTICAL, 2, "green|effect_vertical"}, {E::SQUARE, 3, nullptr}};
    for (const auto& [partner, flights, dropped] : cases) {
        Swapped swapped(E::SQUARE, partner);
        // This must come before the explosion, since it is what sets main, which is dereferenced
        // next.
        swapped.make();
        Explosion* square = swapped.board.get<Exploder>().explodeCombination(*swapped.main);
        const auto explosions = swapped.board.get<BonusProcessor>().explodeProcess(square);
        // An assertion rather than an expectation, because the first element is read below and an
        // empty list would have none.
        ASSERT_EQ(explosions.size(), flights);
        if (dropped) {
            EXPECT_TRUE(explosions[0]->stone()->debugInfoString().starts_with(dropped));
        }
    }
}

}  // namespace game::match3
