#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class GameStone;

/// Mirrors stones.
class MirrorController : public Object {
public:
    virtual void setupSource() {}
    virtual void updateStone(GameStone*, bool /*updateView*/) {}
};

}  // namespace game::match3
