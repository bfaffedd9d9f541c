#pragma once

#include "match3/timeline/BaseActionView.h"

namespace game::match3 {

/// Starts the end-of-level bonus.
class BonusGameAction : public BaseActionView {
public:
    void execute() override;
};

}  // namespace game::match3
