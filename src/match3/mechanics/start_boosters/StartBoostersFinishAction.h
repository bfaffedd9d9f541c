#pragma once

#include "match3/timeline/BaseActionView.h"

namespace game::match3 {

/// The boosters that a level begins with are in their places: the player may move, and stones fall again. Told as
/// "startBoosterFinished".
class StartBoostersFinishAction : public BaseActionView {
public:
    void execute() override;
};

}  // namespace game::match3
