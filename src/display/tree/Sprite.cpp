#include "display/tree/Sprite.h"

#include "display/drawing/Color.h"
#include "display/drawing/Quad.h"

namespace game::display {

Sprite::Sprite() = default;
Sprite::~Sprite() = default;

void Sprite::dispose() {
    releaseMask();
    DisplayObjectContainer::dispose();
}

void Sprite::resetToOrigin() {
    setClipRect({});
    DisplayObjectContainer::resetToOrigin();
}

void Sprite::setClipRect(const std::optional<Rectangle>& rectangle) {
    _clipRect = rectangle;
    if (rectangle) {
        setClipping();
    } else {
        releaseMask();
        refreshClipping();
    }
}

void Sprite::setClipping() {
    if (!_clipMask) {
        _clipId = MaskId::take();
        if (!_clipId) {
            return;
        }
        _clipMask = make<Quad>(0, 0, Color::BLACK, engine::MeshRenderer::Tie::Last);
        _clipMask->setName("clipRect");
        _clipMask->maskMode(_clipId->value);
        _clipMask->sceneObject().setParent(&sceneObject());
        _clipMask->sceneObject().setActive(true);
        _clipMask->setTarnLayer(tarnLayer());
        _clipMask->setDrawIndex(drawIndex() - 1);
        refreshClipping();
    }
    _clipMask->setX(_clipRect->x);
    _clipMask->setY(_clipRect->y);
    _clipMask->setSizeQuad(_clipRect->width, _clipRect->height);
}

void Sprite::releaseMask() {
    _clipMask.reset();
    _clipId.reset();
}

uint8_t Sprite::ownClipping() const {
    return _clipId ? _clipId->value : DisplayObjectContainer::ownClipping();
}

void Sprite::setTarnLayer(int layer) {
    DisplayObjectContainer::setTarnLayer(layer);
    if (_clipMask) {
        _clipMask->setTarnLayer(layer);
    }
}

void Sprite::UpdateDrawIndex() {
    DisplayObjectContainer::UpdateDrawIndex();
    if (_clipMask) {
        _clipMask->setDrawIndex(drawIndex() - 1);
    }
}

DisplayObject* Sprite::hitTest(Point localPoint, bool forTouch) {
    return _clipRect && !_clipRect->contains(localPoint) ? nullptr
                                                         : DisplayObjectContainer::hitTest(localPoint, forTouch);
}

}  // namespace game::display
