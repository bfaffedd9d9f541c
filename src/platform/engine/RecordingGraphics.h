// A back end that draws nothing: for tests, and for play without a window.
#pragma once

#include <set>
#include <vector>

#include "platform/engine/Drawn.h"

namespace game::engine {

/// Records what is drawn into textures. For what is on the screen, use drawn().
class RecordingGraphics : public Graphics {
public:
    struct Pass {
        uint32_t target = 0;  ///< the target texture's handle
        uint32_t source = 0;  ///< not 0: this texture was copied through the material
        Ref<const Material> material;
        MaterialProperties properties;  ///< the material's, as they were then
        std::vector<Drawn> calls;       ///< the draw calls of a camera
    };

    /// The passes of the frame being drawn; between frames, those of the last frame.
    const std::vector<Pass>& passes() const { return _passes; }

    std::set<TextureFormat> unsupported;
    int screenWidth = 950;
    int screenHeight = 640;

    bool isSupported(TextureFormat format) const override { return !unsupported.contains(format); }
    void upload(const Texture& texture, std::span<const std::byte> pixels) override;
    void addTarget(const RenderTexture& texture) override;
    void drop(const Texture& texture) override;
    bool has(const Texture& texture) const override;
    void draw(const Geometry& geometry, const Camera& camera, const RenderTexture* target) override;
    void blit(const Texture& source, const RenderTexture& target, const Material& material) override;
    Picture read(const RenderTexture* target) override;
    void endFrame() override;

private:
    Pass& addPass(const RenderTexture& target);

    std::set<uint32_t> _textures;
    std::vector<Pass> _passes;
    bool _frameEnded = false;
};

}  // namespace game::engine
