/*
 * Turns rows of letters into a playable board and a board back into letters. The constructor maps
 * the game's rules, lets the caller's mappings follow, has the injector build the components, and
 * only then sizes and fills the field and starts what works on it. One table of letters serves
 * both directions, so a board of the listed kinds reads back as it was written.
 */
#include "tests/match3/TestBoard.h"

namespace game::match3 {

// The list is built on the first call, so the StoneType pointers are read then and not while the
// program's static objects are still being set up.
const std::vector<test_board::Letter>& test_board::letters() {
    static const std::vector<Letter> list = {
        {'R', StoneType::RED},    {'G', StoneType::GREEN},  {'B', StoneType::BLUE},
        {'Y', StoneType::YELLOW}, {'O', StoneType::ORANGE}, {'P', StoneType::PURPLE},
        {'K', StoneType::PINK},   {'?', StoneType::RANDOM}, {'-', StoneType::EMPTY},
    };
    return list;
}

namespace {

using test_board::Letter;
using test_board::letters;

/// Analyses only when a test tells it to, so that its steps don't show among the actions that tests look at.
class NoHints : public HintsManager {
public:
    bool doExecuteGameStart() override { return false; }
    bool doExecuteCycleStart(CycleMode, LevelStatus) override { return false; }
};

constexpr char HOLE = '#';
constexpr char NO_STONE = '_';

// The letter of a hole isn't in the list, so a hole gets an EMPTY stone, as does a cell with an
// unknown letter. A cell without a stone returns early, because there is no stone left to set a
// kind on.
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
    // The kind is taken from countsAs(), so a stone shows as the kind it counts as. Holes and
    // missing stones have been handled before, which keeps this call from a null stone.
    const auto known = std::ranges::find(letters(), cell->getStone()->countsAs(), &Letter::kind);
    return known != letters().end() ? known->letter : '*';
}

}  // namespace

void mapEngineRules(context::Injector& injector) {
    make<M3GameConfigurationBase>()->configureMatch3LogicClasses(injector);
    injector.map<ScoreController>().toSingleton();
}

void mapGameRules(context::Injector& injector) {
    make<DovizudivConfiguration>()->configureMatch3LogicClasses(injector);
}

BalanceDataSource fiveColors() {
    ValueList stones;
    // Five entries of the same percent give each colour one chance in five.
    for (const StoneType* color : StoneType::regularsTypes().first(5)) {
        stones.push_back(Value::map({{"type", color->name}, {"percent", 1}, {"onStart", true}, {"level", 1}}));
    }
    return BalanceDataSource(Value::map({{"stones", Value::list(stones)}}));
}

Rows rowsOf(const FieldTable& table) {
    Rows result;
    for (int y = 0; y < table.height(); ++y) {
        std::string& row = result.emplace_back();
        for (int x = 0; x < table.width(); ++x) {
            row += letterOf(table.getCell(x, y));
        }
    }
    return result;
}

TestBoard::TestBoard(const std::vector<std::string_view>& rows, const Mappings& mappings) {
    const auto builderDO = std::make_shared<FieldBuilderDO>();
    builderDO->balanceData = fiveColors();
    _injector.map<FieldBuilderDO>().toValue(builderDO);
    mapGameRules(_injector);
    _injector.map<HintsManager>().toSingleton<NoHints>();
    // The caller's mappings come after the defaults, to replace them, and before construct(), so
    // that the components are built with them. The default argument is an empty function, which
    // would throw if called.
    if (mappings) {
        mappings(_injector);
    }
    _injector.injectInto(_injector.construct(logicComponents()));
    _field = &get<GameField>();

    get<RandomGenerator>().initSeed(1);
    // The first row sets the width, so there must be at least one row, and no later row may be
    // shorter. {"RGR", "GRB"} gives a width of 3 and a height of 2.
    const int width = static_cast<int>(rows.front().size());
    const int height = static_cast<int>(rows.size());
    field().setLevelSize(width, height);
    field().setActiveSize(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            fill(table(), x, y, rows[static_cast<size_t>(y)][static_cast<size_t>(x)]);
        }
    }
    // From here on the cells are filled, so whatever these steps read of the board is the finished
    // layout.
    get<StoneCounter>().update();
    get<StoneGenerator>().initialize(1);
    get<StoneListGenerator>().initialize();
    get<AbstractStonePathfinder>().setField(&field());
    get<AbstractStonePathfinder>().findSpawnPoint();
    get<CombinationFinder>().setField(&field());
}

}  // namespace game::match3
