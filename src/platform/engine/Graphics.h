// The interface of a graphics back end.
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

/// Triangles that are drawn in one call.
struct DrawCall {
    const Material* material;
    const MaterialProperties* properties;  ///< the renderer's own, overriding the material's
    Vec4 tint;                             ///< white if the tint is baked into the vertices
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

    /// Revision numbers, unique within a run, so that unchanged data isn't uploaded again.
    uint64_t vertexRevision = 0;
    uint64_t indexRevision = 0;
};

/// The graphics device, as its driver describes it.
struct GraphicsDevice {
    std::string name;
    std::string vendor;
    std::string version;
    int memoryMegabytes = 0;  ///< 0 when unknown
};

class Graphics {
public:
    /// The back end in use: the one created last. While there is none, a RecordingGraphics stands in.
    static Graphics& current();

    Graphics();
    virtual ~Graphics();
    Graphics(const Graphics&) = delete;
    Graphics& operator=(const Graphics&) = delete;

    /// Empty for a back end that draws nothing.
    virtual GraphicsDevice device() const { return {}; }
    virtual bool isSupported(TextureFormat format) const = 0;

    /// The caller has checked size, format and byte count. Empty bytes give a transparent texture.
    virtual void upload(const Texture& texture, std::span<const std::byte> pixels) = 0;
    virtual void addTarget(const RenderTexture& texture) = 0;
    virtual void drop(const Texture& texture) = 0;
    virtual bool has(const Texture& texture) const = 0;

    /// A null target is the screen.
    virtual void draw(const Geometry& geometry, const Camera& camera, const RenderTexture* target) = 0;
    virtual void blit(const Texture& source, const RenderTexture& target, const Material& material) = 0;
    /// Reads back the pixels of the target, or of the screen.
    virtual Picture read(const RenderTexture* target) = 0;

    /// Called when all of a frame is drawn.
    virtual void endFrame() {}

private:
    friend class Texture;

    static Graphics*& inUse();
};

}  // namespace game::engine
