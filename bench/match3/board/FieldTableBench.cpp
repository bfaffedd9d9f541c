#include <benchmark/benchmark.h>

#include "match3/board/DirectionRules.h"
#include "match3/board/FieldTable.h"

namespace game::match3 {

namespace {

/// Colours in an order without matches, and a few things that are not plain.
void deal(FieldTable& table) {
    for (GameCell* cell : table.selectCells(nullptr)) {
        GameStone* stone = cell->getStone();
        stone->setStoneType(StoneType::regularsTypes()[static_cast<size_t>(cell->posX() + 2 * cell->posY()) % 5]);
        stone->netLevel = cell->posX() == 3;
        cell->iceLevel = cell->posY() == 4;
    }
    table.getCell(1, 1)->getStone()->setEffect(StoneEffect::BOMB);
}

/// What a trial of a move begins with: the state of every live cell and stone on the board of the trial.
void copy(const FieldTable& live, FieldTable& clone) {
    for (int x = 0; x < live.width(); ++x) {
        for (int y = 0; y < live.height(); ++y) {
            const GameCell* from = live.getCell(x, y);
            GameCell* to = clone.getCell(x, y);
            to->isNull = from->isNull;
            to->iceLevel = from->iceLevel;
            to->inkLevel = from->inkLevel;
            to->puddleLevel = from->puddleLevel;
            const GameStone* source = from->getStone();
            GameStone* stone = to->getStone();
            stone->setEffect(source->effect());
            stone->setStoneType(source->countsAs());
            stone->setLevel(source->level());
            stone->mark = source->mark;
            stone->netLevel = source->netLevel;
            stone->amberLevel = source->amberLevel;
            stone->sandLevel = source->sandLevel;
            stone->inkElementLevel = source->inkElementLevel;
            stone->setPosition(x, y);
        }
    }
}

}  // namespace

static void selectMovableStones(benchmark::State& state) {
    FieldTable table;
    deal(table);
    std::vector<GameStone*> found;
    for (auto _ : state) {
        found.clear();
        table.selectStones(selectors::MOVABLE, SelectType::ACTIVE_FIELD, nullptr, found);
        benchmark::DoNotOptimize(found.data());
    }
}
BENCHMARK(selectMovableStones);

static void copyABoard(benchmark::State& state) {
    FieldTable live;
    FieldTable clone;
    deal(live);
    for (auto _ : state) {
        copy(live, clone);
    }
}
BENCHMARK(copyABoard);

static void buildABoard(benchmark::State& state) {
    for (auto _ : state) {
        FieldTable table;
        benchmark::DoNotOptimize(&table);
    }
}
BENCHMARK(buildABoard);

}  // namespace game::match3
