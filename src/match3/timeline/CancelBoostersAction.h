#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// The player no longer uses the booster that he has picked.
class CancelBoostersAction : public BaseAction {
public:
    void execute() override;
};

}  // namespace game::match3
