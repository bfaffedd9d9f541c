// A board with everything that belongs to it, for tests and benchmarks.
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

/// The board as text, in the letters that TestBoard uses.
Rows rowsOf(const FieldTable& table);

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

    /// Any member of the board's context.
    template <class T>
    T& get() const {
        return *_injector.get<T>();
    }

    /// The board as it is now, in the same letters; * for all other kinds.
    Rows rows() const { return rowsOf(table()); }

private:
    context::Context _context;
    context::Injector& _injector = _context.injector();
    GameField* _field;
};

/// Maps the engine's own finder, collector, generator and scorer, which the game replaces with subclasses.
void mapEngineRules(context::Injector& injector);

/// Maps the rules of the game. Every test board has them unless it maps others.
void mapGameRules(context::Injector& injector);

namespace test_board {

struct Letter {
    char letter;
    const StoneType* kind;
};

/// The letters that stand for kinds of stones.
const std::vector<Letter>& letters();

}  // namespace test_board

/// A balance of five colours with equal chances.
BalanceDataSource fiveColors();

}  // namespace game::match3
