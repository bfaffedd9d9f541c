#pragma once

#include <cstdint>

#include "platform/base/Object.h"

namespace game::display {

class Stage;

/// A stencil id taken from the stage, and returned when its last user releases it.
class MaskId {
public:
    /// Null when all ids are in use.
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
