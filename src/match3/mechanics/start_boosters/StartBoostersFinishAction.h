#pragma once

#include "match3/timeline/BaseActionView.h"

namespace game::match3 {

/// Runs when the start boosters are in place: the player may move, and stones fall again. Dispatches
/// "startBoosterFinished".
class StartBoostersFinishAction : public BaseActionView {
public:
    void execute() override;
};

}  // namespace game::match3
