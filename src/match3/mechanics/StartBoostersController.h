#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

struct StartBoosterDataSource;

/// Puts the boosters on the board that the player took into the level.
class StartBoostersController : public Object {
public:
    virtual void setupSource(const StartBoosterDataSource&) {}
};

}  // namespace game::match3
