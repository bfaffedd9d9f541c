// Textures as OpenGL ES 3 holds them.
#pragma once

#include <cstdint>
#include <set>
#include <span>
#include <unordered_map>

#include "platform/engine/Texture.h"

namespace game::engine {

/// Undoes the premultiplied alpha of pixels that were read back.
void divideByAlpha(std::span<std::byte> pixels);

class GlesImages {
public:
    struct Image {
        uint32_t texture = 0;
        uint32_t framebuffer = 0;  ///< only for render targets
        uint32_t stencil = 0;
        bool isStraight = false;  ///< alpha isn't premultiplied, which compressed textures don't allow
    };

    GlesImages();
    ~GlesImages();
    GlesImages(const GlesImages&) = delete;
    GlesImages& operator=(const GlesImages&) = delete;

    bool isSupported(TextureFormat format) const { return _formats.contains(format); }
    void upload(const Texture& texture, std::span<const std::byte> pixels);
    void addTarget(const RenderTexture& texture);
    void drop(const Texture& texture);
    bool has(const Texture& texture) const { return _images.contains(texture.handle()); }

    /// A white image for a null texture, a black one for a disposed texture.
    const Image& find(const Texture* texture) const;

private:
    Image& add(const Texture& texture);
    static void free(const Image& image);

    std::set<TextureFormat> _formats;
    int _longestSide = 0;
    std::unordered_map<uint32_t, Image> _images;
    Image _white;
    Image _black;
};

}  // namespace game::engine
