/*
 * Checks stone and cell selectors against tables of small situations. A case takes a new board
 * with one red stone, lets its lambda change the cell or the stone, and asks the selector for a
 * yes or no. Neighbouring cases often differ in one property, which shows what tips the decision.
 * The selectors are built once with the table, before any lambda runs, so whatever they or the
 * lambdas refer to must outlive the loop.
 */
#include <gtest/gtest.h>

#include "match3/board/ColumnData.h"
#include "match3/board/MotionData.h"
#include "match3/generation/cellSelectors.h"
#include "match3/generation/mechanicSelectors.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

namespace {

using namespace selectors;

// Ghosts and water are judged by level as well as kind, so both are set together.
void become(GameStone* stone, const StoneType* kind, int level = 1) {
    stone->setStoneType(kind);
    stone->setLevel(level);
}

}  // namespace

TEST(Selectors, stones) {
    static const StoneTypeSet none;
    // The board's cell gets a pointer to this, so it is declared outside the loop and outlives the
    // boards.
    MotionData portal;
    portal.motionType = 3;
    portal.keyCount = 1;
    // Some contrasts to keep: a net leaves a colour selectable where amber doesn't, and a line
    // stone joins a shuffle only if its kind is passed to the selector.
    const struct {
        const char* what;
        StoneSelector selector;
        std::function<void(GameCell* cell, GameStone* stone)> make;
        bool accepted;
    } cases[] = {
        {"another level", BY_STONE_TYPE(StoneType::RED, false, 2), [](auto*, auto*) {}, false},
        {"a bomb of any level", BY_STONE_TYPE(StoneType::RED, false, 2),
         [](auto*, auto* stone) {
             // The selector asks for level 2, which the plain red stone above fails; a bomb passes
             // even with level 1. The level is set last, so it holds whatever setEffect does to
             // it.
             stone->setEffect(StoneEffect::BOMB);
             stone->setLevel(1);
         },
         true},
        {"any level", BY_STONE_TYPE(StoneType::RED, false, -1), [](auto*, auto*) {}, true},
        {"a colour in a net", BY_STONE_TYPE_NO_BLOCKERS(StoneType::RED),
         [](auto*, auto* stone) { stone->netLevel = 1; }, true},
        {"a colour in amber", BY_STONE_TYPE_NO_BLOCKERS(StoneType::RED),
         [](auto*, auto* stone) { stone->amberLevel = 1; }, false},
        {"a closed swipe", DESTRUCTIBLE, [](auto*, auto* stone) { stone->setEffect(StoneEffect::SWIPE); }, true},
        {"a locked stone", DESTRUCTIBLE, [](auto*, auto* stone) { stone->lockExplode = true; }, false},
        {"a line in a shuffle", SHUFFLE_STONES(), [](auto*, auto* stone) { stone->setEffect(StoneEffect::VERTICAL); },
         false},
        {"a line of a kind that takes part", SHUFFLE_STONES({StoneType::RED}),
         [](auto*, auto* stone) { stone->setEffect(StoneEffect::VERTICAL); }, true},
        {"a hole that a stone may fall into", EMPTY_OR_MOABLE,
         [](auto*, auto* stone) { become(stone, StoneType::EMPTY); }, true},
        {"another side's motion stone", MOTION_STONE(StoneEffectSet{StoneEffect::MOTION_2}),
         [](auto*, auto* stone) {
             // The kind fits and the effect doesn't: the selector's set holds MOTION_2 alone.
             become(stone, StoneType::MOTION);
             stone->setEffect(StoneEffect::MOTION_1);
         },
         false},

        {"a colour", BLOCKERS, [](auto*, auto*) {}, false},
        {"a plate", BLOCKERS, [](auto*, auto* stone) { become(stone, StoneType::PLATE); }, true},
        {"an empty net", BLOCKERS_BY_TYPE("destroyNet"),
         [](auto*, auto* stone) { become(stone, StoneType::EMPTY_NET); }, true},
        {"an unknown blocker", BLOCKERS_BY_TYPE("net"), [](auto*, auto* stone) { stone->netLevel = 1; }, false},
        {"a weak ghost for a key", LOCK_AND_GHOSTS2LVL, [](auto*, auto* stone) { become(stone, StoneType::GHOST); },
         false},
        {"a strong ghost for a key", NEED_KEY_DESTROY, [](auto*, auto* stone) { become(stone, StoneType::GHOST, 2); },
         true},
        {"a portal that needs keys", PORTAL_IN, [&](auto* cell, auto*) { cell->motionData = &portal; }, true},

        {"where a chest has thrown", REGULAR_CHEST(none, false),
         [](auto* cell, auto*) { cell->chestSpawnLocked = true; }, false},
        {"a locked stone on its way", REGULAR_CHEST(none, true),
         [](auto*, auto* stone) { stone->lockCombination = stone->isMoving = true; }, true},
        {"a plain stone among bonuses", REGULAR_BONUS_CHEST(none), [](auto*, auto*) {}, false},
        {"water under sand", WATER_LVL1,
         [](auto*, auto* stone) {
             // A layer of sand doesn't hide the water from the selector.
             become(stone, StoneType::WATER);
             stone->sandLevel = 1;
         },
         true},
        {"a locked wolf that could walk", WOLF_UPDATE_STONES,
         [](auto*, auto* stone) {
             // The combination lock by itself keeps a wolf out.
             become(stone, StoneType::WOLF);
             stone->lockCombination = true;
         },
         false},
        {"a stunned wolf", WOLF_UPDATE_STONES,
         [](auto*, auto* stone) {
             // The chained assignment sets both flags. The lock is the same as in the case before,
             // so it is the stun that lets this wolf through.
             become(stone, StoneType::WOLF);
             stone->lockCombination = stone->getInfo().wolf()->stunned = true;
         },
         true},
        {"a bare mirror for ink", FOR_INKWELL, [](auto* cell, auto*) { cell->mirror = true; }, false},
        {"a mirror with a puddle for ink", FOR_INKWELL,
         [](auto* cell, auto*) {
             // The mirror alone was refused in the case before; one level of puddle turns the
             // answer round.
             cell->mirror = true;
             cell->puddleLevel = 1;
         },
         true},
    };
    for (const auto& [what, selector, make, accepted] : cases) {
        // A new board for each case keeps the changes of one from reaching the next.
        TestBoard board({"R"});
        make(board.cell(0, 0), board.stone(0, 0));
        // The label goes into the failure message, as the line number is the same for all cases.
        EXPECT_EQ(selector.check(board.cell(0, 0), board.stone(0, 0)), accepted) << what;
    }
}

TEST(Selectors, cells) {
    // Still empty when the WOLF_PATH selectors are built. The case with another wolf's prey fills
    // it later and expects a refusal, so the selector has to look at this very set and not at a
    // copy.
    std::unordered_set<const GameStone*> claimed;
    ColumnData gone;
    // A cell whose column carries this flag is open to the wolf.
    gone.desroyed = true;
    // Ink passes at level 1 and fails at level 2, so the limit lies between them. A teleport cell
    // needs no entrance: an exit is enough.
    const struct {
        const char* what;
        CellSelector selector;
        std::function<void(GameCell* cell, GameStone* stone)> make;
        bool accepted;
    } cases[] = {
        {"thicker ice", DOUBLE_ICE_CELLS, [](auto* cell, auto*) { cell->iceLevel = 3; }, false},
        {"ice under a barrier", DOUBLE_ICE_CELLS,
         [](auto* cell, auto* stone) {
             // The case before fails because its ice has level 3; this one has level 2 and fails
             // because of the plate.
             cell->iceLevel = 2;
             become(stone, StoneType::PLATE);
         },
         false},
        {"only an exit", TELEPORT_CELLS, [](auto* cell, auto*) { cell->setTeleportOut(1); }, true},
        {"ink that still grows", INK_FOR_CONTROLLER, [](auto*, auto* stone) { stone->inkElementLevel = 1; }, true},
        {"ink that has grown", INK_FOR_CONTROLLER, [](auto*, auto* stone) { stone->inkElementLevel = 2; }, false},
        {"a fallen column", WOLF_PATH(claimed), [&](auto* cell, auto*) { cell->columnData = &gone; }, true},
        {"another wolf's prey", WOLF_PATH(claimed), [&](auto*, auto* stone) { claimed.insert(stone); }, false},
        {"a net on the way", WOLF_PATH(claimed), [](auto*, auto* stone) { stone->netLevel = 1; }, false},
    };
    for (const auto& [what, selector, make, accepted] : cases) {
        TestBoard board({"R"});
        // The last board is gone, and a new stone may get the address of an old one. Without
        // clearing, it could pass for prey. This must come before make, which may claim the new
        // stone.
        claimed.clear();
        make(board.cell(0, 0), board.stone(0, 0));
        // Only the cell is passed, so changes to the stone have to be seen through it.
        EXPECT_EQ(selector.check(board.cell(0, 0)), accepted) << what;
    }
}

}  // namespace game::match3
