#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Opens chests.
class ChestController : public Object {
public:
    virtual void setLevel() {}
    virtual void updateChests() {}
};

}  // namespace game::match3
