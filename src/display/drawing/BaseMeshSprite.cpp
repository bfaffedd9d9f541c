#include "display/drawing/BaseMeshSprite.h"

namespace game::display {

void BaseMeshSprite::setTexture(const Ref<SceneryTexture>& texture) {
    if (texture != _texture) {
        _texture = texture;
        updateDrawMode();
    }
}

Ref<engine::Material> BaseMeshSprite::getMaterial() const {
    return _texture ? _texture->getSharedMaterial(blendMode(), maskId(), shaderFilter()) : nullptr;
}

void BaseMeshSprite::UpdateColor() {
    if (!hideWhenClear()) {
        renderer().setTint({1, 1, 1, realAlpha()});
    }
}

Rectangle BaseMeshSprite::getBounds(const DisplayObject* targetSpace) {
    return DrawnObject::getBounds(targetSpace ? targetSpace : this);
}

}  // namespace game::display
