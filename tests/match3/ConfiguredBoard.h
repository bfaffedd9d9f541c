#pragma once

#include "match3/explosions/Explosion.h"
#include "match3/levels/FieldCellDataSource.h"
#include "match3/timeline/ExplodeAction.h"
#include "platform/base/Json.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

/// A RunningBoard whose cells can be set up with the keys of a level file.
class ConfiguredBoard : public RunningBoard {
public:
    using RunningBoard::RunningBoard;

    /// Applies a cell's "cfg" object, given as JSON, and returns the cell's stone.
    GameStone* configure(int x, int y, std::string_view cfg) {
        table().setLevel(std::vector{FieldCellDataSource{x, y, readJson(cfg).value()}}, &get<GeneratorContainer>(),
                         true);
        return stone(x, y);
    }

    /// Plays a whole cycle in which the player has matched nothing, so that only the mechanics change the board.
    void passMove(CycleMode mode = CycleMode::USER_MOVE) {
        timeline().startCycle(mode);
        settle();
    }

    /// Plays a move in which a bonus, or a booster, hits only this stone.
    void hit(int x, int y, bool fromBooster = false) {
        timeline().startCycle(fromBooster ? CycleMode::BOOSTER : CycleMode::USER_MOVE);
        auto* explosion = field().arena().create<Explosion>(stone(x, y));
        explosion->fromBooster = fromBooster;
        timeline().addAction(make<ExplodeAction>(explosion), 0.01f);
        settle();
    }

    int count(const StoneSelector& selector) const { return static_cast<int>(table().selectStones(selector).size()); }
};

}  // namespace game::match3
