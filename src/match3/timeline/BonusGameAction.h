#pragma once

#include "match3/timeline/BaseActionView.h"

namespace game::match3 {

/// The end-of-level bonus begins.
class BonusGameAction : public BaseActionView {
public:
    void execute() override;
};

}  // namespace game::match3
