#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Uncovers posters.
class PosterController : public Object {
public:
    virtual void setupSource() {}
};

}  // namespace game::match3
