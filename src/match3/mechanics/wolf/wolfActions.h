// The two kinds of step that a wolf takes.
#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class GameStone;

/// Locks the wolf and the stone in its next cell from the moment the step is planned.
class WolfStepAction : public BaseAction {
public:
    WolfStepAction(GameStone* stone, GameStone* nextStone) : _stone(stone), _nextStone(nextStone) {}

    void added() override;
    /// Takes the step, unless a move made in the meantime has taken one of the two stones off the board.
    void execute() final;

protected:
    virtual void step() = 0;

    GameStone* _stone;
    GameStone* _nextStone;
};

/// The wolf changes places with the next stone.
class WolfMoveAction : public WolfStepAction {
public:
    using WolfStepAction::WolfStepAction;

protected:
    void step() override;
};

/// The wolf takes the cell of its prey, which explodes unseen and counts for no goal of its kind.
class WolfEatAction : public WolfStepAction {
public:
    using WolfStepAction::WolfStepAction;

protected:
    void step() override;
};

}  // namespace game::match3
