#pragma once

namespace game::board_view {

/// An animator that moves a stone. A wrapper holds one at a time, and finishes it when it gets another one or none.
class IWrapperAnimator {
public:
    virtual ~IWrapperAnimator() = default;

    /// Ends at once; whoever holds it must drop it. A fall puts the stone at its end, the others leave it where it is.
    virtual void finish() = 0;
    /// An explosion's push only interrupts animators with a priority above 0.
    virtual int getPriority() const = 0;
};

}  // namespace game::board_view
