/*
 * Ties a picture to the materials that draw it. The constructor prepares the shared material for
 * split alpha and flipped rows, and later requests go to the material manager. One use of the
 * wrapper is held until dispose().
 */
#include "display/textures/ConcreteTexture.h"

#include "display/drawing/MaterialManager.h"
#include "display/textures/NativeTextureWrapper.h"
#include "display/tree/Scenery.h"

namespace game::display {

ConcreteTexture::ConcreteTexture(Ref<NativeTextureWrapper> texture)
    : _texture(std::move(texture)),
      _picture(_texture->mainTex()),
      _materialManager(make<MaterialManager>(Scenery::SHADER_NORMAL)) {
    // `flipY` and the alpha texture are read only here, so they must be set on the wrapper before
    // it is passed in.
    const Ref<engine::Material>& material = _materialManager->getSharedMaterial();
    material->setMainTexture(_picture);
    if (_texture->alphaTex()) {
        material->set("_AlphaTex", _texture->alphaTex());
        material->setKeyword("SPLIT_ALPHA", true);
    }
    if (_texture->flipY) {
        material->setMainTextureScale({1, -1});
    }
}

ConcreteTexture::~ConcreteTexture() {
    ConcreteTexture::dispose();
}

// The materials are kept, because display objects may still draw with them.
void ConcreteTexture::dispose() {
    // Clearing the reference makes a second call harmless; otherwise the destructor would give
    // back a use that belongs to someone else.
    if (_texture) {
        _texture->dispose();
        _texture = nullptr;
    }
}

void ConcreteTexture::uploadBitmapDataBytes(std::span<const std::byte> bytes) {
    // `_picture` stays set after dispose(), so `_texture` is what tells whether pixels may still
    // be written.
    if (_texture) {
        _picture->setPixels(bytes);
    }
}

void ConcreteTexture::backgroundMode() {
    _materialManager->setShader(Scenery::SHADER_BACKGROUND);
}

Ref<engine::Material> ConcreteTexture::getSharedMaterial(std::string_view blendMode, int maskId,
                                                         const Ref<ShaderFilter>& shaderFilter) {
    return _materialManager->getSharedMaterial(blendMode, maskId, shaderFilter);
}

}  // namespace game::display
