/*
 * Creates textures in the graphics back end, replaces their pixels and frees them, and keeps a
 * small pool of render textures. create() and setPixels() both lead to resize(), which checks size
 * and bytes before it changes any member, so a refused call leaves the texture as it was. A handle
 * other than 0 stands for a texture that hasn't been released; release() sets it to 0, and later
 * uploads are skipped.
 */
#include "platform/engine/Texture.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "platform/engine/Graphics.h"

namespace game::engine {

namespace {

// Counts blocks of 4 by 4 pixels, with partial ones rounded up and each side taken as at least
// `smallest`. A Dxt1 texture of 10 by 5 has 3 * 2 = 6 blocks, so 48 bytes; a Pvrtc4Rgb one of 4 by
// 4 counts as 8 by 8, so 4 blocks and 32 bytes.
size_t blocks(int width, int height, int smallest) {
    const auto across = [smallest](int side) { return static_cast<size_t>((std::max(side, smallest) + 3) / 4); };
    return across(width) * across(height);
}

size_t byteCountOf(int width, int height, TextureFormat format) {
    // The sides must not be negative, or the casts would make them huge; resize() runs checkSize()
    // first.
    const size_t pixels = static_cast<size_t>(width) * static_cast<size_t>(height);
    switch (format) {
        case TextureFormat::Rgba32:
        case TextureFormat::Argb32:
            return pixels * 4;
        case TextureFormat::Rgb24:
            return pixels * 3;
        case TextureFormat::Alpha8:
            return pixels;
        case TextureFormat::Dxt1:
        case TextureFormat::Etc1Rgb4:
        case TextureFormat::Etc2Rgb:
            return blocks(width, height, 4) * 8;
        case TextureFormat::Dxt5:
        case TextureFormat::Etc2Rgba8:
            return blocks(width, height, 4) * 16;
        case TextureFormat::Pvrtc4Rgb:
        case TextureFormat::Pvrtc4Rgba:
            return blocks(width, height, 8) * 8;
    }
    throw std::invalid_argument("no such texture format");
}

void checkSize(int width, int height) {
    if (width < 1 || height < 1 || width > Texture::MAX_SIDE || height > Texture::MAX_SIDE) {
        throw std::invalid_argument(fmt::format("a texture can't be {} by {} pixels", width, height));
    }
}

std::span<const std::byte> checkedBytes(int width, int height, TextureFormat format,
                                        std::span<const std::byte> pixels) {
    const size_t needed = byteCountOf(width, height, format);
    if (pixels.size() < needed) {
        throw std::invalid_argument(
            fmt::format("a texture of {} by {} pixels takes {} bytes, not {}", width, height, needed, pixels.size()));
    }
    // Surplus bytes are cut off, so the upload gets exactly what the format needs: of 60 bytes for
    // a 4 by 4 Rgb24 texture, the first 48.
    return pixels.first(needed);
}

uint32_t nextHandle() {
    static uint32_t last = 0;
    // Counts from 1, because 0 marks a disposed texture.
    return ++last;
}

}  // namespace

Texture::Texture(int width, int height, TextureFormat format)
    : _width(width), _height(height), _format(format), _handle(nextHandle()) {}

Texture::~Texture() {
    release();
}

Ref<Texture> Texture::create(int width, int height, TextureFormat format, std::span<const std::byte> pixels) {
    if (!isSupported(format)) {
        throw std::invalid_argument("the graphics can't draw this texture format");
    }
    // The constructor only stores the size; resize() is what validates it and uploads the pixels.
    Ref<Texture> texture = make<Texture>(width, height, format);
    texture->resize(width, height, pixels);
    return texture;
}

bool Texture::isSupported(TextureFormat format) {
    return Graphics::current().isSupported(format);
}

Ref<Texture> Texture::black() {
    static Ref<Texture> black;
    // Made again when the current graphics no longer has it, so callers shouldn't keep the result
    // across a change of graphics.
    if (!black || !Graphics::current().has(*black)) {
        constexpr int SIDE = 4;
        std::array<std::byte, size_t{3} * SIDE * SIDE> pixels{};
        black = create(SIDE, SIDE, TextureFormat::Rgb24, pixels);
    }
    return black;
}

size_t Texture::byteCount() const {
    return byteCountOf(_width, _height, _format);
}

void Texture::resize(int width, int height, std::span<const std::byte> pixels) {
    checkSize(width, height);
    // No bytes at all is allowed here and skips the length check.
    if (!pixels.empty()) {
        pixels = checkedBytes(width, height, _format, pixels);
    }
    _width = width;
    _height = height;
    ++_changes;
    // A disposed texture takes on the new size but isn't uploaded again.
    if (_handle) {
        Graphics::current().upload(*this, pixels);
    }
}

void Texture::setPixels(std::span<const std::byte> pixels) {
    // Checked here as well, because resize() would accept an empty span as a texture without
    // pixels, whereas setPixels() must throw.
    resize(_width, _height, checkedBytes(_width, _height, _format, pixels));
}

void Texture::dispose() {
    ++_changes;
    release();
}

void Texture::release() {
    // The static textures in black() and spare() are destroyed at program exit, when there may be
    // no graphics left to tell.
    if (Graphics* graphics = Graphics::inUse(); graphics && _handle) {
        graphics->drop(*this);
    }
    _handle = 0;
}

Ref<RenderTexture> RenderTexture::getTemporary(int width, int height) {
    checkSize(width, height);
    // Pooled textures that the current graphics doesn't have can't be drawn into, so they go
    // before the search.
    std::erase_if(spare(), [](const Ref<RenderTexture>& texture) { return !Graphics::current().has(*texture); });
    const auto fits = [&](const Ref<RenderTexture>& texture) {
        return texture->width() == width && texture->height() == height;
    };
    if (const auto found = std::ranges::find_if(spare(), fits); found != spare().end()) {
        // Leaves the pool while it is in use, so that no second caller gets the same one.
        Ref<RenderTexture> texture = std::move(*found);
        spare().erase(found);
        return texture;
    }
    Ref<RenderTexture> texture = make<RenderTexture>(width, height);
    Graphics::current().addTarget(*texture);
    return texture;
}

void RenderTexture::releaseTemporary(Ref<RenderTexture> texture) {
    constexpr size_t MOST_KEPT = 8;
    // A texture released twice would be in the pool twice, and two callers could then draw into it
    // at once.
    if (!texture || std::ranges::find(spare(), texture) != spare().end()) {
        return;
    }
    spare().push_back(std::move(texture));
    if (spare().size() > MOST_KEPT) {
        // The oldest is in front, so a ninth spare texture pushes out the one that has waited
        // longest.
        spare().erase(spare().begin());
    }
}

std::vector<Ref<RenderTexture>>& RenderTexture::spare() {
    static std::vector<Ref<RenderTexture>> textures;
    return textures;
}

}  // namespace game::engine
