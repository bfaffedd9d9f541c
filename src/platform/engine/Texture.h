// Pictures that the graphics hold.
#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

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

/// Texture coordinates run from the bottom-left corner, and the first row of pixels is the bottom one. Linear filtering;
/// coordinates outside wrap around.
class Texture : public Object {
public:
    static constexpr int MAX_SIDE = 8192;

    /// Throws std::invalid_argument when the size or the format can't be or the bytes don't fit them. Without bytes the
    /// picture is clear.
    static Ref<Texture> create(int width, int height, TextureFormat format, std::span<const std::byte> pixels = {});

    /// Whether the graphics in use draw this format.
    static bool isSupported(TextureFormat format);

    /// A 4 by 4 picture that always exists.
    static Ref<Texture> black();

    /// Replaces all pixels.
    void setPixels(std::span<const std::byte> pixels);

    /// Gives the same texture another size, with the pixels that go with it. Throws like create().
    void resize(int width, int height, std::span<const std::byte> pixels = {});

    /// Gives the memory back. What still draws with it draws black.
    void dispose() override;

    int width() const { return _width; }
    int height() const { return _height; }
    TextureFormat format() const { return _format; }

    /// Textures of the packaged resources have the name they were loaded by; those made at run time have none.
    const std::string& name() const { return _name; }
    void setName(std::string_view name) { _name = name; }

    /// The graphics' own number for it; 0 once it is disposed.
    uint32_t handle() const { return _handle; }

    Texture(int width, int height, TextureFormat format) : _width(width), _height(height), _format(format) {}
    ~Texture() override;

private:
    friend class RenderTexture;

    int _width;
    int _height;
    TextureFormat _format;
    std::string _name;
    uint32_t _handle = 0;
};

/// A picture that cameras draw into. Has a stencil of 8 bits.
class RenderTexture : public Texture {
public:
    /// From a store of textures to be used again: get one, give it back with release().
    static Ref<RenderTexture> getTemporary(int width, int height);
    static void releaseTemporary(Ref<RenderTexture> texture);

    using Texture::Texture;
};

}  // namespace game::engine
