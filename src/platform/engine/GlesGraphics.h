// Drawing with OpenGL ES 3.
#pragma once

#include <filesystem>

#include "platform/engine/GlesImages.h"
#include "platform/engine/Graphics.h"
#include "platform/engine/ShaderStore.h"

namespace game::engine {

class Screen;

class GlesGraphics : public Graphics {
public:
    /// Uses the current GL context, which must outlive this object. The folder holds the shaders.
    GlesGraphics(const Screen& screen, std::filesystem::path shaderFolder);
    ~GlesGraphics() override;

    GraphicsDevice device() const override;
    bool isSupported(TextureFormat format) const override { return _images.isSupported(format); }
    void upload(const Texture& texture, std::span<const std::byte> pixels) override { _images.upload(texture, pixels); }
    void addTarget(const RenderTexture& texture) override { _images.addTarget(texture); }
    void drop(const Texture& texture) override { _images.drop(texture); }
    bool has(const Texture& texture) const override { return _images.has(texture); }

    void draw(const Geometry& geometry, const Camera& camera, const RenderTexture* target) override;
    void blit(const Texture& source, const RenderTexture& target, const Material& material) override;
    Picture read(const RenderTexture* target) override;

private:
    /// GPU buffers with what was last uploaded, so that unchanged data isn't uploaded again.
    struct Buffers {
        Buffers();
        ~Buffers();
        Buffers(const Buffers&) = delete;
        Buffers& operator=(const Buffers&) = delete;
        void take(const Geometry& geometry);

        uint32_t vertices = 0;
        uint32_t indices = 0;
        uint64_t vertexRevision = 0;
        uint64_t indexRevision = 0;
    };

    bool aimAt(const RenderTexture* target);
    void use(const DrawCall& call, const Texture* mainTexture, const Vec4& view);

    const Screen& _screen;
    GlesImages _images;
    ShaderStore _shaders;
    uint32_t _array = 0;
    Buffers _screenBuffers;
    Buffers _sideBuffers;
    Buffers _wholeBuffers;
    Geometry _whole;  // a quad that covers a target
    int _width = 0;   // size of the current render target
    int _height = 0;
    MaterialProperties _given;  // uniforms available to shaders besides a material's properties
};

}  // namespace game::engine
