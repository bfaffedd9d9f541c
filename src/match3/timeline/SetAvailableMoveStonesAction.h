#pragma once

#include "match3/board/CommandData.h"
#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// Restricts, for a tutorial, which stones the player may move, or lifts the restriction.
class SetAvailableMoveStonesAction : public BaseAction {
public:
    explicit SetAvailableMoveStonesAction(AvailableMoveStonesCommandData data) : _data(std::move(data)) {}

    void execute() override;

private:
    void showMove() const;

    AvailableMoveStonesCommandData _data;
};

}  // namespace game::match3
