/*
 * Measures two basic costs of the board's table: selecting the movable stones and building a table
 * from nothing.
 */
#include <benchmark/benchmark.h>

#include "match3/board/DirectionRules.h"
#include "match3/board/FieldTable.h"

namespace game::match3 {

namespace {

/// Colours in an order without matches, and a few things that are not plain.
void deal(FieldTable& table) {
    for (GameCell* cell : table.selectCells(nullptr)) {
        GameStone* stone = cell->getStone();
        // Neighbours in a row differ by 1 and those in a column by 2, modulo 5, so equal stones
        // never touch. The stone at (3, 1) gets type (3 + 2) % 5 = 0.
        stone->setStoneType(StoneType::regularsTypes()[static_cast<size_t>(cell->posX() + 2 * cell->posY()) % 5]);
        stone->netLevel = cell->posX() == 3;
        cell->iceLevel = cell->posY() == 4;
    }
    table.getCell(1, 1)->getStone()->setEffect(StoneEffect::BOMB);
}

}  // namespace

static void selectMovableStones(benchmark::State& state) {
    FieldTable table;
    deal(table);
    std::vector<GameStone*> found;
    for (auto _ : state) {
        // Keeps the vector's memory, so that later iterations don't measure its growth.
        found.clear();
        table.selectStones(selectors::MOVABLE, SelectType::ACTIVE_FIELD, nullptr, found);
        benchmark::DoNotOptimize(found.data());
    }
}
BENCHMARK(selectMovableStones);

static void buildABoard(benchmark::State& state) {
    for (auto _ : state) {
        FieldTable table;
        benchmark::DoNotOptimize(&table);
    }
}
BENCHMARK(buildABoard);

}  // namespace game::match3
