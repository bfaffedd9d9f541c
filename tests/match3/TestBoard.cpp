#include "tests/match3/TestBoard.h"

#include <algorithm>

#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/board/LevelCounterController.h"
#include "match3/board/PerkUseHelper.h"
#include "match3/board/StoneCounter.h"
#include "match3/explosions/BarrierExploder.h"
#include "match3/explosions/BonusProcessor.h"
#include "match3/explosions/ScoreController.h"
#include "match3/explosions/SuccessfulActionController.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/matching/BonusCollector.h"
#include "match3/matching/CombinationFinder.h"
#include "match3/matching/CombinationHintFinder.h"
#include "match3/mechanics/CellColorController.h"
#include "match3/mechanics/ChestController.h"
#include "match3/mechanics/ColumnController.h"
#include "match3/mechanics/FlowerController.h"
#include "match3/mechanics/HornController.h"
#include "match3/mechanics/InkController.h"
#include "match3/mechanics/InkwellController.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/MirrorController.h"
#include "match3/mechanics/RuneController.h"
#include "match3/mechanics/SandController.h"
#include "match3/mechanics/WaterController.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

namespace {

constexpr char HOLE = '#';
constexpr char NO_STONE = '_';

struct Letter {
    char letter;
    const StoneType* kind;
};

const std::vector<Letter>& letters() {
    static const std::vector<Letter> list = {
        {'R', StoneType::RED},    {'G', StoneType::GREEN},  {'B', StoneType::BLUE},
        {'Y', StoneType::YELLOW}, {'O', StoneType::ORANGE}, {'P', StoneType::PURPLE},
        {'K', StoneType::PINK},   {'?', StoneType::RANDOM}, {'-', StoneType::EMPTY},
    };
    return list;
}

void fill(FieldTable& table, int x, int y, char letter) {
    GameCell* cell = table.getCell(x, y);
    cell->isNull = letter == HOLE;
    if (letter == NO_STONE) {
        cell->putStone(nullptr);
        return;
    }
    const auto known = std::ranges::find(letters(), letter, &Letter::letter);
    cell->getStone()->setStoneType(known != letters().end() ? known->kind : StoneType::EMPTY);
}

char letterOf(const GameCell* cell) {
    if (cell->isNull) {
        return HOLE;
    }
    if (!cell->getStone()) {
        return NO_STONE;
    }
    const auto known = std::ranges::find(letters(), cell->getStone()->countsAs(), &Letter::kind);
    return known != letters().end() ? known->letter : '*';
}

template <class... Members>
void build(context::Injector& injector) {
    injector.injectInto(injector.construct({context::Component::of<Members>()...}));
}

}  // namespace

TestBoard::TestBoard(const std::vector<std::string_view>& rows, const Mappings& mappings) {
    if (mappings) {
        mappings(_injector);
    }
    build<events::EventDispatcher, GameField, FieldTable, StoneCounter, LevelCounter, LevelCounterController,
          RandomGenerator, GeneratorContainer, PerkUseHelper, CombinationFinder, CombinationHintFinder, BonusCollector,
          BonusProcessor, BarrierExploder, ScoreController, SuccessfulActionController, AbstractStonePathfinder,
          RuneController, LevelCompleteController, ChestController, WaterController, CellColorController,
          SandController, InkController, FlowerController, ColumnController, HornController, InkwellController,
          MirrorController, BossFightController, BossAIController>(_injector);

    get<RandomGenerator>().initSeed(1);
    get<RandomGenerator>().initStonesSeed(1);
    const int width = static_cast<int>(rows.front().size());
    const int height = static_cast<int>(rows.size());
    field().setLevelSize(width, height);
    field().setActiveSize(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            fill(table(), x, y, rows[static_cast<size_t>(y)][static_cast<size_t>(x)]);
        }
    }
    get<StoneCounter>().update();
    get<CombinationFinder>().setField(&field());
}

std::vector<std::string> TestBoard::rows() {
    std::vector<std::string> result;
    for (int y = 0; y < table().height(); ++y) {
        std::string& row = result.emplace_back();
        for (int x = 0; x < table().width(); ++x) {
            row += letterOf(cell(x, y));
        }
    }
    return result;
}

}  // namespace game::match3
