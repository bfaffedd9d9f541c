#pragma once

#include "match3/board/Position.h"
#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// Puts a puddle on a cell as soon as it is queued; the cell is redrawn when the splash has played.
class CreatePuddleActionAction : public BaseAction {
public:
    explicit CreatePuddleActionAction(Position position) : _position(position) {}

    void added() override;
    float offset() const override;
    void execute() override;

private:
    Position _position;
};

}  // namespace game::match3
