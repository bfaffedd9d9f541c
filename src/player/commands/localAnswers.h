#pragma once

#include "platform/base/Value.h"

namespace game::player {

/// {"completed", "currency", "boosters", "lives"} of the offline player: how the local answer of a command that grants
/// something begins.
Value makeGrantAnswer(bool completed);

}  // namespace game::player
