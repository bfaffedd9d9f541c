#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// Cancels the booster that the player has picked.
class CancelBoostersAction : public BaseAction {
public:
    void execute() override;
};

}  // namespace game::match3
