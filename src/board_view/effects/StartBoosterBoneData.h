#pragma once

#include "platform/base/Object.h"
#include "platform/geom/Point.h"

namespace game::match3 {
class StoneType;
}

namespace game::board_view {

/// The data of a start booster's explosion: how the hero holds what is to fly onto the board.
struct StartBoosterBoneData : Object {
    /// On the stage.
    Point point;
    float scale = 1;
    /// The colour of the square that he shows; null for any.
    const match3::StoneType* assetType = nullptr;
};

}  // namespace game::board_view
