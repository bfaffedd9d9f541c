#include "display/textures/NativeTextureWrapper.h"

#include <unordered_map>

namespace game::display {

namespace {

// The living wrappers by their main texture; a wrapper is removed when it is returned or destroyed. The map itself is
// never freed, because some wrappers live until the program exits.
auto& textureCache() {
    static auto& cache = *new std::unordered_map<const engine::Texture*, NativeTextureWrapper*>;
    return cache;
}

void giveBack(Ref<engine::Texture>& texture) {
    if (texture && texture != engine::Texture::black()) {
        texture->dispose();
    }
    texture = nullptr;
}

}  // namespace

Ref<NativeTextureWrapper> NativeTextureWrapper::getTextureWrapper(Ref<engine::Texture> mainTex,
                                                                  Ref<engine::Texture> alphaTex) {
    if (!mainTex) {
        mainTex = engine::Texture::black();
    }
    const auto known = textureCache().find(mainTex.get());
    const auto wrapper = known == textureCache().end() ? make<NativeTextureWrapper>() : refTo(known->second);
    if (known == textureCache().end()) {
        textureCache()[mainTex.get()] = wrapper.get();
        wrapper->_mainTex = std::move(mainTex);
        wrapper->_alphaTex = std::move(alphaTex);
    }
    ++wrapper->_useCount;
    return wrapper;
}

void NativeTextureWrapper::destroyAllTextures() {
    while (!textureCache().empty()) {
        const auto wrapper = refTo(textureCache().begin()->second);
        wrapper->_useCount = 1;
        wrapper->dispose();
    }
}

NativeTextureWrapper::~NativeTextureWrapper() {
    textureCache().erase(_mainTex.get());
}

void NativeTextureWrapper::dispose() {
    if (--_useCount == 0) {
        release();
    }
}

void NativeTextureWrapper::release() {
    textureCache().erase(_mainTex.get());
    giveBack(_mainTex);
    giveBack(_alphaTex);
}

}  // namespace game::display
