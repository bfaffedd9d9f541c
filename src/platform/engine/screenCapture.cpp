/*
 * Draws off screen into temporary render textures and reads the pixels back. A capture renders the
 * camera once. Drawing a texture into itself alternates between two temporaries, so that no pass
 * reads the one it writes to, and only the last result is copied back to the caller's texture.
 */
#include "platform/engine/screenCapture.h"

#include <stdexcept>

#include "platform/engine/Graphics.h"

namespace game::engine {

namespace {

/// A temporary render texture, released at the end of the scope.
struct Temporary {
    Temporary(int width, int height) : texture(RenderTexture::getTemporary(width, height)) {}
    ~Temporary() { RenderTexture::releaseTemporary(texture); }
    Temporary(const Temporary&) = delete;
    Temporary& operator=(const Temporary&) = delete;

    Ref<RenderTexture> texture;
};

}  // namespace

Picture capture(const Camera& camera, int width, int height) {
    const Temporary target(width, height);
    camera.renderInto(target.texture);
    return Graphics::current().read(target.texture.get());
}

void blitInPlace(const Ref<Texture>& texture, const Ref<Material>& material, int times) {
    if (texture->format() != TextureFormat::Rgba32) {
        throw std::invalid_argument("only a texture of four bytes a pixel can be drawn into itself");
    }
    const Temporary first(texture->width(), texture->height());
    const Temporary second(texture->width(), texture->height());
    const Ref<RenderTexture> targets[] = {first.texture, second.texture};
    Ref<Texture> source = texture;
    for (int i = 0; i < times; ++i) {
        // Three passes draw into targets 0, 1 and 0, so the result is read from (3 - 1) % 2 = 0.
        // Without passes the texture stays as it is.
        blit(source, targets[i % 2], material);
        source = targets[i % 2];
    }
    if (times > 0) {
        texture->setPixels(Graphics::current().read(targets[(times - 1) % 2].get()).pixels);
    }
}

}  // namespace game::engine
