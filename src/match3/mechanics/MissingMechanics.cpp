/*
 * Goes through the stones and cells of a level's field and then its balance data, and calls
 * notBuiltYet for what belongs to one of the listed mechanics. Stones on the board, balance
 * entries and drop lists all end in noteKind, so a kind is tested in one place; the ground has a
 * check of its own.
 */
#include "match3/mechanics/MissingMechanics.h"

#include "match3/board/FieldTable.h"
#include "match3/levels/FieldBuilderDO.h"
#include "platform/base/Log.h"

namespace game::match3 {

namespace {

// Gives at most one note per stone, as the first match ends the chain: water with the CLIMB effect
// is noted as water only.
void noteKind(const StoneType* kind, const StoneEffect* effect) {
    using T = StoneType;
    if (kind == T::CHEST) {
        notBuiltYet("chests that open");
    } else if (kind == T::WATER) {
        notBuiltYet("water that spreads");
    } else if (kind == T::WOLF) {
        notBuiltYet("wolves that hunt");
    } else if (kind == T::FLOWER || StoneEffect::isFlowers(effect)) {
        notBuiltYet("flowers that ask for colours");
    } else if (kind == T::SWIPE || effect == StoneEffect::SWIPE) {
        notBuiltYet("swipes");
    } else if (effect == StoneEffect::CLIMB) {
        notBuiltYet("stones that climb");
    }
}

void noteKinds(const BalanceStonesDataSource& stones) {
    for (const ParsedStoneDataSource& entry : stones.children) {
        noteKind(entry.type, entry.effect ? entry.effect : StoneEffect::NONE);
    }
}

void noteBalance(const BalanceDataSource& balance) {
    noteKinds(balance.stones);
    for (const BalanceStonesOnCameraDataSource& onCamera : balance.stonesOnCameras) {
        noteKinds(onCamera.stones);
    }
    // Each special arrow carries a whole balance of its own, hence the recursion.
    for (const auto& [arrow, ofArrow] : balance.specialArrows) {
        noteBalance(ofArrow);
    }
    for (const DropStonesDataSource& ofCell : balance.dropStones) {
        for (const DropStoneItem& item : ofCell.list) {
            noteKind(StoneType::getStoneType(item.type), StoneEffect::getEffect(item.effect));
        }
    }
}

void noteStone(const GameStone& stone) {
    noteKind(stone.ownKind(), stone.effect());
}

void noteGround(const GameCell& cell) {
    if (cell.isClimb()) {
        notBuiltYet("stones that climb");
    }
}

}  // namespace

void noteMissingMechanics(const FieldBuilderDO& level, const FieldTable& table) {
    table.walk(SelectType::ALL_FIELD, nullptr, [](const GameCell* cell) {
        if (const GameStone* stone = cell->getStone()) {
            noteStone(*stone);
        }
        // Stands outside the test for a stone, because a cell without one can have climbing ground
        // too.
        noteGround(*cell);
        return true;
    });
    noteBalance(level.balanceData);
}

}  // namespace game::match3
