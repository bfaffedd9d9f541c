/*
 * Stands in for a renderer by keeping books: a set of the texture handles in use, and a list of
 * passes made by draws and blits into textures. The list stays readable after endFrame() until the
 * next frame's first pass replaces it.
 */
#include "platform/engine/RecordingGraphics.h"

namespace game::engine {

void RecordingGraphics::upload(const Texture& texture, std::span<const std::byte>) {
    _textures.insert(texture.handle());
}

void RecordingGraphics::addTarget(const RenderTexture& texture) {
    _textures.insert(texture.handle());
}

void RecordingGraphics::drop(const Texture& texture) {
    _textures.erase(texture.handle());
}

bool RecordingGraphics::has(const Texture& texture) const {
    return _textures.contains(texture.handle());
}

RecordingGraphics::Pass& RecordingGraphics::addPass(const RenderTexture& target) {
    if (_frameEnded) {
        _frameEnded = false;
        _passes.clear();
    }
    _passes.emplace_back().target = target.handle();
    // The reference holds only until the next pass is added, which may move the vector's elements.
    return _passes.back();
}

void RecordingGraphics::endFrame() {
    // A flag that is already set means that no pass came since the last endFrame(), so the list is
    // an older frame's.
    if (std::exchange(_frameEnded, true)) {
        _passes.clear();  // this frame had none
    }
}

void RecordingGraphics::draw(const Geometry& geometry, const Camera&, const RenderTexture* target) {
    if (target) {
        addPass(*target).calls = drawnFrom(geometry);
    }
}

void RecordingGraphics::blit(const Texture& source, const RenderTexture& target, const Material& material) {
    Pass& pass = addPass(target);
    pass.source = source.handle();
    pass.material = refTo(&material);
    pass.properties = material.properties();
}

Picture RecordingGraphics::read(const RenderTexture* target) {
    const int width = target ? target->width() : screenWidth;
    const int height = target ? target->height() : screenHeight;
    // Starting with size_t keeps the product out of int; 950 by 640 gives 2,432,000 zero bytes.
    return {width, height, std::vector<std::byte>(size_t{4} * width * height)};
}

}  // namespace game::engine
