#pragma once

#include <cstdint>

#include "platform/base/Object.h"

namespace game::display {

class Stage;

/// A number in the stencil, taken from the stage. It goes home when the last who draws with it lets go.
class MaskId {
public:
    /// Null when all are in use.
    static Ref<MaskId> take();

    MaskId(const Ref<Stage>& stage, uint8_t taken) : value(taken), _stage(stage) {}
    ~MaskId();
    MaskId(const MaskId&) = delete;
    MaskId& operator=(const MaskId&) = delete;

    const uint8_t value;

private:
    Weak<Stage> _stage;
};

}  // namespace game::display
