#pragma once

namespace game::board_view {

/// What moves a stone. A wrapper holds one at a time, and finishes it when it gets another one or none.
class IWrapperAnimator {
public:
    virtual ~IWrapperAnimator() = default;

    /// Ends at once; whoever holds it must drop it. A fall puts the stone at its end, the others leave it where it is.
    virtual void finish() = 0;
    /// The push of an explosion only interrupts those above 0.
    virtual int getPriority() const = 0;
};

}  // namespace game::board_view
