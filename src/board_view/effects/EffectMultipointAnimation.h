#pragma once

#include <string>
#include <vector>

#include "board_view/graphics/ArmaturePoolObject.h"
#include "display/tree/Sprite.h"
#include "platform/tween/IAnimatable.h"

namespace game::display {
class BaseMeshSprite;
}

namespace game::board_view {

/// A clip that is played once and seen at many places, for the price of one armature. It removes itself when it has
/// ended.
class EffectMultipointAnimation : public display::Sprite, public tween::IAnimatable {
public:
    explicit EffectMultipointAnimation(std::string_view id) : _id(id) {}
    /// Starts playing at once. Throws std::invalid_argument for an unknown id, and for an armature that isn't drawn as
    /// one mesh.
    void construct() override;
    void dispose() override;

    void addRenderPoint(Point position, float rotation);
    int numRenderPoints() const { return static_cast<int>(_points.size()); }
    const DisplayObject& getRenderPoint(int index) const;

    void advanceTime(float time) override;

private:
    class RenderPoint;

    void onComplete();

    std::string _id;
    ArmaturePoolObject _poolObject;
    display::BaseMeshSprite* _meshSprite = nullptr;  // the armature's own sprite, hidden
    std::vector<RenderPoint*> _points;
};

}  // namespace game::board_view
