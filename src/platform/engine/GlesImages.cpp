/*
 * Keeps a GL texture for each Texture, found by its handle, and for render textures also a
 * framebuffer with a stencil buffer. The constructor asks the driver for its formats and size
 * limit, so a GL context must be current from then until destruction. Both upload and addTarget go
 * through add, which leaves the texture bound for the calls after it; drop frees everything again.
 * Uncompressed colours reach the shader multiplied by alpha, while compressed textures are stored
 * as they come and flagged as straight.
 */
#include "platform/engine/GlesImages.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>
#include <GLES3/gl3.h>
#include <fmt/format.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <stdexcept>

namespace game::engine {

namespace {

struct Layout {
    TextureFormat format;
    GLenum stored;
    GLenum given;                         // 0 for compressed formats
    std::array<GLint, 4> channels;        // where red, green, blue and alpha come from
    std::string_view extensions[3] = {};  // any one of them is enough; without any, the format is always supported
};

constexpr std::array<GLint, 4> IN_ORDER{GL_RED, GL_GREEN, GL_BLUE, GL_ALPHA};

// Argb32 bytes come as alpha, red, green, blue but are uploaded as RGBA, which puts alpha into
// GL's red channel. The channel order undoes this for the shader: red is taken from green, green
// from blue, blue from alpha and alpha from red.
constexpr Layout LAYOUTS[] = {
    {TextureFormat::Rgba32, GL_RGBA8, GL_RGBA, IN_ORDER},
    {TextureFormat::Argb32, GL_RGBA8, GL_RGBA, {GL_GREEN, GL_BLUE, GL_ALPHA, GL_RED}},
    {TextureFormat::Rgb24, GL_RGB8, GL_RGB, IN_ORDER},
    {TextureFormat::Alpha8, GL_R8, GL_RED, {GL_RED, GL_RED, GL_RED, GL_RED}},  // premultiplied white
    {TextureFormat::Dxt1,
     GL_COMPRESSED_RGB_S3TC_DXT1_EXT,
     0,
     IN_ORDER,
     {"GL_EXT_texture_compression_s3tc", "GL_EXT_texture_compression_dxt1"}},
    {TextureFormat::Dxt5,
     GL_COMPRESSED_RGBA_S3TC_DXT5_EXT,
     0,
     IN_ORDER,
     {"GL_EXT_texture_compression_s3tc", "GL_ANGLE_texture_compression_dxt5"}},
    {TextureFormat::Pvrtc4Rgb, GL_COMPRESSED_RGB_PVRTC_4BPPV1_IMG, 0, IN_ORDER, {"GL_IMG_texture_compression_pvrtc"}},
    {TextureFormat::Pvrtc4Rgba, GL_COMPRESSED_RGBA_PVRTC_4BPPV1_IMG, 0, IN_ORDER, {"GL_IMG_texture_compression_pvrtc"}},
    {TextureFormat::Etc1Rgb4, GL_COMPRESSED_RGB8_ETC2, 0, IN_ORDER},  // which reads the older kind, too
    {TextureFormat::Etc2Rgb, GL_COMPRESSED_RGB8_ETC2, 0, IN_ORDER},
    {TextureFormat::Etc2Rgba8, GL_COMPRESSED_RGBA8_ETC2_EAC, 0, IN_ORDER},
};

// Needs a format that is in the table; there is no answer for any other.
const Layout& layoutOf(TextureFormat format) {
    return *std::ranges::find(LAYOUTS, format, &Layout::format);
}

std::set<TextureFormat> supportedFormats() {
    std::set<std::string, std::less<>> extensions;
    GLint count = 0;
    glGetIntegerv(GL_NUM_EXTENSIONS, &count);
    for (GLint i = 0; i < count; ++i) {
        extensions.emplace(reinterpret_cast<const char*>(glGetStringi(GL_EXTENSIONS, static_cast<GLuint>(i))));
    }
    std::set<TextureFormat> formats;
    for (const Layout& layout : LAYOUTS) {
        if (layout.extensions[0].empty() ||
            std::ranges::any_of(layout.extensions, [&](std::string_view name) { return extensions.contains(name); })) {
            formats.insert(layout.format);
        }
    }
    return formats;
}

/// Multiplies the three colours in the lower bytes by alpha / 255.
static_assert(std::endian::native == std::endian::little);
uint32_t faded(uint32_t colors, uint32_t alpha) {
    // Red and blue share one multiplication: they are 16 bits apart, and the largest sum, 255 *
    // 255 + 128 = 65153, doesn't carry into the neighbour. Adding 128 and then the sum's own upper
    // byte divides by 255 with rounding: 200 at alpha 128 gives 25728, then 25828, whose upper
    // byte is 100. The result's top byte is 0, free for the caller's alpha.
    const uint32_t outer = (colors & 0xFF00FF) * alpha + 0x800080;
    const uint32_t middle = (colors >> 8 & 0xFF) * alpha + 0x80;
    return ((outer + (outer >> 8 & 0xFF00FF)) >> 8 & 0xFF00FF) | ((middle + (middle >> 8)) & 0xFF00);
}

void multiplyByAlpha(std::span<uint32_t> pixels, TextureFormat format) {
    // Read as a little-endian number, Argb32 has alpha in the lowest byte, so the colours are
    // shifted down and back up: 0x0000C880, which is red 200 at alpha 128, becomes 0x00006480.
    if (format == TextureFormat::Argb32) {
        for (uint32_t& pixel : pixels) {
            pixel = faded(pixel >> 8, pixel & 0xFF) << 8 | (pixel & 0xFF);
        }
    } else {
        for (uint32_t& pixel : pixels) {
            pixel = faded(pixel, pixel >> 24) | (pixel & 0xFF000000);
        }
    }
}

/// Uploads the pixels with their colours multiplied by alpha: only those can be mixed by the texture filter without
/// dark or bright seams. They are converted a few rows at a time, which stay in the processor's cache.
void uploadMultiplied(const Texture& texture, std::span<const std::byte> pixels) {
    constexpr int ROWS = 32;
    const size_t rowBytes = static_cast<size_t>(texture.width()) * 4;
    std::vector<uint32_t> rows(static_cast<size_t>(texture.width()) * ROWS);
    for (int y = 0; y < texture.height(); y += ROWS) {
        // A height of 70 goes up in blocks of 32, 32 and 6 rows. The whole buffer is converted
        // each time, but only this many rows are uploaded, so what is left from the block before
        // doesn't matter.
        const int count = std::min(ROWS, texture.height() - y);
        std::memcpy(rows.data(), &pixels[static_cast<size_t>(y) * rowBytes], static_cast<size_t>(count) * rowBytes);
        multiplyByAlpha(rows, texture.format());
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, y, texture.width(), count, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    }
}

GLuint makeTexture() {
    GLuint texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    // GL's default filter needs mipmaps; without them, the texture would count as incomplete and
    // be sampled as black.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return texture;
}

GLuint makePixel(uint8_t brightness) {
    const GLuint texture = makeTexture();
    const std::array<uint8_t, 4> pixel{brightness, brightness, brightness, 255};
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixel.data());
    return texture;
}

}  // namespace

void divideByAlpha(std::span<std::byte> pixels) {
    for (size_t i = 0; i < pixels.size(); i += 4) {
        const uint32_t alpha = std::to_integer<uint32_t>(pixels[i + 3]);
        // Alpha 0 can't be divided by, and 255 changes nothing.
        if (alpha == 0 || alpha == 255) {
            continue;
        }
        for (size_t channel = 0; channel < 3; ++channel) {
            // Rounds to the nearest: 50 at alpha 100 gives (12750 + 50) / 100 = 128. A colour
            // greater than its alpha, which blending can produce, would pass 255 and is cut there:
            // 120 at alpha 100 gives 306.
            const uint32_t value = (std::to_integer<uint32_t>(pixels[i + channel]) * 255 + alpha / 2) / alpha;
            pixels[i + channel] = static_cast<std::byte>(std::min(value, 255u));
        }
    }
}

// The white and the black image own only a texture. Their framebuffer stays 0, by which
// GlesGraphics recognizes a disposed target.
GlesImages::GlesImages() : _formats(supportedFormats()), _white{makePixel(255)}, _black{makePixel(0)} {
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &_longestSide);
}

GlesImages::~GlesImages() {
    for (const auto& [handle, image] : _images) {
        free(image);
    }
    free(_white);
    free(_black);
}

void GlesImages::free(const Image& image) {
    // GL ignores the name 0, so images without a framebuffer and stencil buffer need no case of
    // their own.
    glDeleteFramebuffers(1, &image.framebuffer);
    glDeleteRenderbuffers(1, &image.stencil);
    glDeleteTextures(1, &image.texture);
}

GlesImages::Image& GlesImages::add(const Texture& texture) {
    // Checked before the entry is made, so a refused texture leaves nothing behind.
    if (texture.width() > _longestSide || texture.height() > _longestSide) {
        throw std::invalid_argument(fmt::format("this machine draws no texture of {} by {} pixels, only up to {}",
                                                texture.width(), texture.height(), _longestSide));
    }
    Image& image = _images[texture.handle()];
    if (!image.texture) {
        image.texture = makeTexture();
    }
    glBindTexture(GL_TEXTURE_2D, image.texture);
    return image;
}

void GlesImages::upload(const Texture& texture, std::span<const std::byte> pixels) {
    Image& image = add(texture);
    const Layout& layout = layoutOf(texture.format());
    const GLsizei width = texture.width();
    const GLsizei height = texture.height();
    // No pixels means a cleared texture. The zeros must live until the end of the method, since
    // the span then points to them.
    const std::vector<std::byte> clear(pixels.empty() ? texture.byteCount() : 0);
    if (pixels.empty()) {
        pixels = clear;
    }
    if (!layout.given) {
        image.isStraight = true;
        glCompressedTexImage2D(GL_TEXTURE_2D, 0, layout.stored, width, height, 0, static_cast<GLsizei>(pixels.size()),
                               pixels.data());
        return;
    }
    const bool hasAlpha = layout.given == GL_RGBA;
    // By default, GL expects rows to start at multiples of 4 bytes: an Rgb24 row of 3 pixels has 9
    // bytes, but would be read as 12.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    // With alpha, this only reserves the storage, which uploadMultiplied then fills.
    glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(layout.stored), width, height, 0, layout.given, GL_UNSIGNED_BYTE,
                 hasAlpha ? nullptr : pixels.data());
    if (hasAlpha) {
        uploadMultiplied(texture, pixels);
    }
    for (size_t i = 0; i < layout.channels.size(); ++i) {
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R + static_cast<GLenum>(i), layout.channels[i]);
    }
}

void GlesImages::addTarget(const RenderTexture& texture) {
    Image& image = add(texture);
    const GLsizei width = texture.width();
    const GLsizei height = texture.height();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    glGenRenderbuffers(1, &image.stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, image.stencil);
    // The stencil part lets materials mask each other in this texture as they do on the screen.
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
    glGenFramebuffers(1, &image.framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, image.framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, image.texture, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, image.stencil);
}

void GlesImages::drop(const Texture& texture) {
    if (const auto image = _images.find(texture.handle()); image != _images.end()) {
        free(image->second);
        _images.erase(image);
    }
}

// The reference holds until the texture is dropped. One that was never uploaded counts as
// disposed, too.
const GlesImages::Image& GlesImages::find(const Texture* texture) const {
    if (!texture) {
        return _white;
    }
    const auto image = _images.find(texture->handle());
    return image == _images.end() ? _black : image->second;
}

}  // namespace game::engine
