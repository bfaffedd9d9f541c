#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class GameStone;

/// Follows the way that the player draws from a swipe stone.
class SwipeController : public Object {
public:
    virtual bool swipeStarted() const { return false; }
    virtual void startSwipe(GameStone*) {}
    /// Without a stone, to where the finger is.
    virtual void nextSwipe(GameStone*) {}
    virtual void endSwipe() {}
};

}  // namespace game::match3
