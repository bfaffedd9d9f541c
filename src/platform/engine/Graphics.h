// The machine that draws, as the rest of the engine sees it.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "platform/engine/Camera.h"
#include "platform/engine/Material.h"
#include "platform/engine/Mesh.h"
#include "platform/engine/Picture.h"

namespace game::engine {

/// Triangles that go out together.
struct DrawCall {
    const Material* material;
    const MaterialProperties* properties;  ///< a renderer's own, over those of the material
    Vec4 tint;                             ///< white where it is part of the vertices
    uint32_t firstIndex;
    uint32_t indexCount;
    uint32_t firstVertex;
    uint32_t vertexCount;
};

/// All that a camera sees, in world coordinates and in the order of drawing.
struct Geometry {
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<DrawCall> calls;

    /// Numbers that no other content in this run has, so that what was uploaded once needn't be again.
    uint64_t vertexRevision = 0;
    uint64_t indexRevision = 0;
};

/// What draws, in its maker's words.
struct GraphicsDevice {
    std::string name;
    std::string vendor;
    std::string version;
};

class Graphics {
public:
    /// The one in use: the last one made. While there is none, a RecordingGraphics stands in.
    static Graphics& current();

    Graphics();
    virtual ~Graphics();
    Graphics(const Graphics&) = delete;
    Graphics& operator=(const Graphics&) = delete;

    /// Empty where nothing is drawn.
    virtual GraphicsDevice device() const { return {}; }
    virtual bool isSupported(TextureFormat format) const = 0;

    /// Size, format and number of bytes were checked. Empty bytes make a clear picture.
    virtual void upload(const Texture& texture, std::span<const std::byte> pixels) = 0;
    virtual void addTarget(const RenderTexture& texture) = 0;
    virtual void drop(const Texture& texture) = 0;
    virtual bool has(const Texture& texture) const = 0;

    /// Onto the screen where there is no target.
    virtual void draw(const Geometry& geometry, const Camera& camera, const RenderTexture* target) = 0;
    virtual void blit(const Texture& source, const RenderTexture& target, const Material& material) = 0;
    /// What is on the screen, or in the target.
    virtual Picture read(const RenderTexture* target) = 0;

    /// Called when all of a frame is drawn.
    virtual void endFrame() {}

private:
    friend class Texture;

    static Graphics*& inUse();
};

}  // namespace game::engine
