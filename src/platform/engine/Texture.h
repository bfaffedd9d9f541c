// Textures held by the graphics back end.
#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Object.h"
#include "platform/engine/Transform.h"

namespace game::engine {

enum class TextureFormat {
    Rgba32,
    Argb32,
    Rgb24,
    Alpha8,
    Dxt1,
    Dxt5,
    Pvrtc4Rgb,
    Pvrtc4Rgba,
    Etc1Rgb4,
    Etc2Rgb,
    Etc2Rgba8
};

/// Texture coordinates run from the bottom-left corner, and the first row of pixels is the bottom one. Linear
/// filtering; coordinates outside show the edge. Colours come as picture files have them, not multiplied by their
/// alpha. The graphics multiply them on the way in, except those of compressed formats.
class Texture : public Object {
public:
    static constexpr int MAX_SIDE = 8192;

    /// Throws std::invalid_argument for an invalid size or format, or too few bytes. Without bytes the texture is
    /// transparent.
    static Ref<Texture> create(int width, int height, TextureFormat format, std::span<const std::byte> pixels = {});

    /// Whether the current back end supports this format.
    static bool isSupported(TextureFormat format);

    /// A global count of how often any texture got new pixels, or lost them while in use.
    static uint64_t changes() { return _changes; }

    /// A 4 by 4 picture that always exists.
    static Ref<Texture> black();

    /// Replaces all pixels. Throws like create().
    void setPixels(std::span<const std::byte> pixels);

    /// Gives the same texture another size, with the pixels that go with it. Throws like create().
    void resize(int width, int height, std::span<const std::byte> pixels = {});

    /// Frees the memory. Anything that still uses the texture draws black.
    void dispose() override;

    int width() const { return _width; }
    int height() const { return _height; }
    TextureFormat format() const { return _format; }
    size_t byteCount() const;  ///< the size of its pixel data

    /// Textures of the packaged resources have the name they were loaded by; those made at run time have none.
    const std::string& name() const { return _name; }
    void setName(std::string_view name) { _name = name; }

    /// The back end's id for the texture, unique within a run; 0 once it is disposed.
    uint32_t handle() const { return _handle; }

    /// Use create(), which validates the arguments.
    Texture(int width, int height, TextureFormat format);
    ~Texture() override;

private:
    void release();

    inline static uint64_t _changes = 0;

    int _width;
    int _height;
    TextureFormat _format;
    std::string _name;
    uint32_t _handle = 0;
};

/// A texture that cameras draw into. Has a stencil of 8 bits.
class RenderTexture : public Texture {
public:
    /// Takes a texture from a pool; it still holds its previous pixels.
    static Ref<RenderTexture> getTemporary(int width, int height);
    static void releaseTemporary(Ref<RenderTexture> texture);

    /// Use getTemporary().
    RenderTexture(int width, int height) : Texture(width, height, TextureFormat::Rgba32) {}

private:
    static std::vector<Ref<RenderTexture>>& spare();
};

}  // namespace game::engine
