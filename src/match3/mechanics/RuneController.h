#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class GameStone;

/// Leads runes to their exits.
class RuneController : public Object {
public:
    virtual void setupSource() {}
    virtual void runeAdd(GameStone*) {}
    /// Of a goal for so many runes, with those still on their way; below 0 where that can't be told.
    virtual double getProgeress(int /*destroyed*/, int /*need*/) const { return -1; }
};

}  // namespace game::match3
