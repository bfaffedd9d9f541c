// A board with everything that belongs to it, for tests and measures.
#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/ai/HintsManager.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounterController.h"
#include "match3/board/PerkUseHelper.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/StoneCounter.h"
#include "match3/explosions/BarrierExploder.h"
#include "match3/explosions/BonusPairs.h"
#include "match3/explosions/BonusProcessor.h"
#include "match3/explosions/BonusTargets.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/explosions/Exploder.h"
#include "match3/explosions/ScoreController.h"
#include "match3/explosions/SuccessfulActionController.h"
#include "match3/generation/BonusGenerator.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/generation/StoneGenerator.h"
#include "match3/generation/StoneListGenerator.h"
#include "match3/goals/RequirementCheckers.h"
#include "match3/levels/DovizudivConfiguration.h"
#include "match3/levels/FieldBuilder.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/matching/BonusCollector.h"
#include "match3/matching/CombinationFinder.h"
#include "match3/matching/CombinationHintFinder.h"
#include "match3/mechanics/CraftController.h"
#include "match3/mechanics/HornController.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/RuneController.h"
#include "match3/mechanics/SandController.h"
#include "match3/mechanics/WaterController.h"
#include "match3/mechanics/camera/CameraController.h"
#include "match3/mechanics/cell_color/CellColorController.h"
#include "match3/mechanics/chest/ChestController.h"
#include "match3/mechanics/column/ColumnController.h"
#include "match3/mechanics/flower/FlowerController.h"
#include "match3/mechanics/ink/InkController.h"
#include "match3/mechanics/ink/InkwellController.h"
#include "match3/mechanics/mirror/MirrorController.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/context/Context.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

using Rows = std::vector<std::string>;

inline Rows rowsOf(const FieldTable& table);

/// Each row has one letter for each cell: R red, G green, B blue, Y yellow, O orange, P purple, K pink, ? random, - an
/// empty stone, _ no stone, # a hole. All of it is active, and both random streams start from 1.
///
///     TestBoard board({"RGR",
///                      "GRB"});
///     board.field().swap(board.stone(0, 0), board.stone(0, 1));
///     EXPECT_EQ(board.rows(), Rows({"GGR", "RRB"}));
class TestBoard {
public:
    /// Before the board is built, other classes can be put in the place of its own:
    ///
    ///     [](context::Injector& injector) { injector.map<RuneController>().toSingleton<MyRuneController>(); }
    using Mappings = std::function<void(context::Injector&)>;

    explicit TestBoard(const std::vector<std::string_view>& rows, const Mappings& mappings = {});

    GameField& field() const { return *_field; }
    FieldTable& table() const { return *_field->fieldTable(); }
    GameCell* cell(int x, int y) const { return table().getCell(x, y); }
    GameStone* stone(int x, int y) const { return cell(x, y)->getStone(); }

    /// Whatever belongs to the board, or to its injector.
    template <class T>
    T& get() {
        return *_injector.get<T>();
    }

    /// The board as it is now, in the same letters; * for all other kinds.
    Rows rows() const { return rowsOf(table()); }

private:
    context::Context _context;
    context::Injector& _injector = _context.injector();
    GameField* _field;
};

/// For boards on which this game's own classes count, not the engine's.
inline void mapGameRules(context::Injector& injector) {
    make<DovizudivConfiguration>()->configureMatch3LogicClasses(injector);
}

namespace test_board {

/// Analyses only when a test tells it to, so that its steps don't show among the actions that tests look at.
class NoHints : public HintsManager {
public:
    bool doExecuteGameStart() override { return false; }
    bool doExecuteCycleStart(CycleMode, LevelStatus) override { return false; }
};

inline constexpr char HOLE = '#';
inline constexpr char NO_STONE = '_';

struct Letter {
    char letter;
    const StoneType* kind;
};

inline const std::vector<Letter>& letters() {
    static const std::vector<Letter> list = {
        {'R', StoneType::RED},    {'G', StoneType::GREEN},  {'B', StoneType::BLUE},
        {'Y', StoneType::YELLOW}, {'O', StoneType::ORANGE}, {'P', StoneType::PURPLE},
        {'K', StoneType::PINK},   {'?', StoneType::RANDOM}, {'-', StoneType::EMPTY},
    };
    return list;
}

inline void fill(FieldTable& table, int x, int y, char letter) {
    GameCell* cell = table.getCell(x, y);
    cell->isNull = letter == HOLE;
    if (letter == NO_STONE) {
        cell->putStone(nullptr);
        return;
    }
    const auto known = std::ranges::find(letters(), letter, &Letter::letter);
    cell->getStone()->setStoneType(known != letters().end() ? known->kind : StoneType::EMPTY);
}

inline char letterOf(const GameCell* cell) {
    if (cell->isNull) {
        return HOLE;
    }
    if (!cell->getStone()) {
        return NO_STONE;
    }
    const auto known = std::ranges::find(letters(), cell->getStone()->countsAs(), &Letter::kind);
    return known != letters().end() ? known->letter : '*';
}

}  // namespace test_board

/// Five colours, each as likely as the others.
inline BalanceDataSource fiveColors() {
    ValueList stones;
    for (const StoneType* color : StoneType::regularsTypes().first(5)) {
        stones.push_back(Value::map({{"type", color->name}, {"percent", 1}, {"onStart", true}, {"level", 1}}));
    }
    return BalanceDataSource(Value::map({{"stones", Value::list(stones)}}));
}

inline Rows rowsOf(const FieldTable& table) {
    Rows result;
    for (int y = 0; y < table.height(); ++y) {
        std::string& row = result.emplace_back();
        for (int x = 0; x < table.width(); ++x) {
            row += test_board::letterOf(table.getCell(x, y));
        }
    }
    return result;
}

inline TestBoard::TestBoard(const std::vector<std::string_view>& rows, const Mappings& mappings) {
    const auto builderDO = std::make_shared<FieldBuilderDO>();
    builderDO->balanceData = fiveColors();
    _injector.map<FieldBuilderDO>().toValue(builderDO);
    make<M3GameConfigurationBase>()->configureMatch3LogicClasses(_injector);
    _injector.map<HintsManager>().toSingleton<test_board::NoHints>();
    if (mappings) {
        mappings(_injector);
    }
    _injector.injectInto(_injector.construct(logicComponents()));
    _field = &get<GameField>();

    get<RandomGenerator>().initSeed(1);
    const int width = static_cast<int>(rows.front().size());
    const int height = static_cast<int>(rows.size());
    field().setLevelSize(width, height);
    field().setActiveSize(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            test_board::fill(table(), x, y, rows[static_cast<size_t>(y)][static_cast<size_t>(x)]);
        }
    }
    get<StoneCounter>().update();
    get<StoneGenerator>().initialize(1);
    get<StoneListGenerator>().initialize();
    get<AbstractStonePathfinder>().setField(&field());
    get<AbstractStonePathfinder>().findSpawnPoint();
    get<CombinationFinder>().setField(&field());
}

}  // namespace game::match3
