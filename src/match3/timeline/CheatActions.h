// Cheats for level testers, which cycle a stone through its variants.
#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class GameStone;

/// Switches a stone to the next bonus.
class ControlCheatAction : public BaseAction {
public:
    explicit ControlCheatAction(GameStone* stone) : _stone(stone) {}

    void execute() override;

private:
    GameStone* _stone;
};

/// Switches a stone to the next colour.
class ShiftCheatAction : public BaseAction {
public:
    explicit ShiftCheatAction(GameStone* stone) : _stone(stone) {}

    void execute() override;

private:
    GameStone* _stone;
};

}  // namespace game::match3
