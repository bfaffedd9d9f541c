#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class GameStone;

/// Leads runes to their exits.
class RuneController : public Object {
public:
    virtual void setupSource() {}
    virtual void runeAdd(GameStone*) {}
};

}  // namespace game::match3
