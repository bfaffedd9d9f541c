#pragma once

#include "animation/armature/BaseArmature.h"
#include "display/tree/Sprite.h"

namespace game::animation {
class FastSlot;
}

namespace game::board_view {

/// A pooled armature, with everything that its user may change and that is undone when it returns. It is in the juggler
/// only while it plays.
class PooledArmature : public Object, public tween::IAnimatable {
public:
    explicit PooledArmature(Ref<animation::BaseArmature> armature) : _armature(std::move(armature)) {}

    animation::BaseArmature& armature() const { return *_armature; }

    /// Call after starting an animation: it then advances by itself until it ends or is stopped.
    void run();
    void advanceTime(float time) override;
    void setOnComplete(Delegate<void()> callback) { _onComplete = std::move(callback); }

    /// Null where there is no such slot.
    display::Sprite* slot(std::string_view name);

    /// Stops the armature, removes its listener, and restores its own pictures in all slots.
    void clean();

private:
    struct LentSlot {
        animation::FastSlot* slot;
        Ref<display::DisplayObject> own;
        Ref<display::Sprite> holder;
    };

    Ref<animation::BaseArmature> _armature;
    Delegate<void()> _onComplete;
    std::vector<LentSlot> _lentSlots;
};

}  // namespace game::board_view
