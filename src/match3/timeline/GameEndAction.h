#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// If the level has ended, dispatches the result: "levelFail" or "levelComplete" with the LevelStatus as its number. A
/// board that is won stands still from then on.
class GameEndAction : public BaseAction {
public:
    void execute() override;
};

}  // namespace game::match3
