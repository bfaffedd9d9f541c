// For those who test levels: they change a stone step by step.
#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class GameStone;

/// The next bonus.
class ControlCheatAction : public BaseAction {
public:
    explicit ControlCheatAction(GameStone* stone) : _stone(stone) {}

    void execute() override;

private:
    GameStone* _stone;
};

/// The next colour.
class ShiftCheatAction : public BaseAction {
public:
    explicit ShiftCheatAction(GameStone* stone) : _stone(stone) {}

    void execute() override;

private:
    GameStone* _stone;
};

}  // namespace game::match3
