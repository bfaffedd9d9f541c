#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class GameCell;

/// Uncovers posters.
class PosterController : public Object {
public:
    virtual void setupSource() {}
    /// The cell lost its last ice.
    virtual void hitPostersAtCell(GameCell*) {}
};

}  // namespace game::match3
