/*
 * Shows one running armature at many places by copying its mesh. The armature's own sprite is
 * hidden but keeps playing; construct puts the clip on the juggler, and each advanceTime copies
 * the current frame into the render points. When the animation completes, the clip removes and
 * disposes itself with its points.
 */
#include "board_view/effects/EffectMultipointAnimation.h"

#include <stdexcept>

#include "display/drawing/BaseMeshSprite.h"
#include "display/tree/Scenery.h"

namespace game::board_view {

// One visible copy of the source sprite. It shares the source's material but has a mesh of its
// own, so it can be placed and rotated independently.
class EffectMultipointAnimation::RenderPoint : public display::BaseMeshSprite {
public:
    explicit RenderPoint(BaseMeshSprite& source) : _source(refTo(&source)) {}
    void construct() override {
        updateDrawMode();
        // Copies the current frame at once, so a point added halfway through the clip is in step
        // with the others.
        update();
    }

    Ref<engine::Material> getMaterial() const override { return _source->getMaterial(); }

    void update() {
        const engine::Mesh& frame = _source->getMesh();
        engine::Mesh& mesh = getMesh();
        mesh.resize(frame.positions().size());
        mesh.setPositions(frame.positions());
        mesh.setUVs(frame.uvs());
        mesh.setColors(frame.colors());
        mesh.setIndices(frame.indices());
    }

private:
    Ref<BaseMeshSprite> _source;
};

void EffectMultipointAnimation::construct() {
    touchable = false;
    _poolObject = ArmaturePoolObject(_id, *this);
    _meshSprite = dynamic_cast<display::BaseMeshSprite*>(&_poolObject.display());
    if (!_meshSprite) {
        throw std::invalid_argument("Multipoint animation suppors only mesh armatures");
    }
    _meshSprite->setVisible(false);
    _poolObject.play();
    _poolObject.onComplete({this, &EffectMultipointAnimation::onComplete});
    display::Scenery::current->juggler.add(this);
}

void EffectMultipointAnimation::dispose() {
    // Leaves the juggler first, so that advanceTime can't run on points whose source has gone back
    // to the pool.
    leaveJuggler();
    _points.clear();
    _meshSprite = nullptr;
    _poolObject.returnToPool();
    Sprite::dispose();
}

void EffectMultipointAnimation::onComplete() {
    removeFromParent(true);
}

void EffectMultipointAnimation::addRenderPoint(Point position, float rotation) {
    // The sprite is null once the clip is disposed; late calls then add nothing.
    if (!_meshSprite) {
        return;
    }
    const auto point = make<RenderPoint>(*_meshSprite);
    point->setName("effectPoint");
    point->setX(position.x);
    point->setY(position.y);
    point->setRotation(rotation);
    addChild(point);
    // A plain pointer: the child list owns the point, so it must stay a child for as long as it is
    // listed here.
    _points.push_back(point.get());
}

const display::DisplayObject& EffectMultipointAnimation::getRenderPoint(int index) const {
    // at() throws std::out_of_range for a bad index. A negative one becomes a huge size_t and
    // throws as well.
    return *_points.at(static_cast<size_t>(index));
}

/// Only moves the points: the armature advances by itself.
void EffectMultipointAnimation::advanceTime(float /*time*/) {
    for (RenderPoint* point : _points) {
        point->update();
    }
}

}  // namespace game::board_view
