// The triangles a renderer draws, in its node's coordinates.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "platform/engine/Transform.h"

namespace game::engine {

class MeshRenderer;

/// Four channels from 0 to 1 in 16 bits each: exact for colours of 8 bits, and fine enough for places in a texture,
/// which some font shaders take this way.
struct VertexColor {
    uint16_t r = 0xFFFF;
    uint16_t g = 0xFFFF;
    uint16_t b = 0xFFFF;
    uint16_t a = 0xFFFF;

    static VertexColor fromBytes(uint8_t r, uint8_t g, uint8_t b, uint8_t a);
    static VertexColor fromFloats(const Vec4& channels);  ///< cut to 0..1
    friend bool operator==(const VertexColor&, const VertexColor&) = default;
};

/// Colours are not premultiplied; the shaders do that.
struct Vertex {
    Vec2 position;
    Vec2 uv;
    VertexColor color;
};

/// The box around them all.
Bounds boundsOf(std::span<const Vertex> vertices);

/// A mesh belongs to one renderer, which hears of every change. Quads, by far the most common, take no memory
/// besides the mesh itself.
class Mesh {
public:
    using Index = uint16_t;

    /// Sets how many vertices there are; new ones are white and at the origin.
    void resize(size_t vertexCount);
    void clear();

    /// Each replaces one kind of data of the first vertices, as many as are given, and resizes to fit when more are.
    void setPositions(std::span<const Vec2> positions);
    void setUVs(std::span<const Vec2> uvs);
    void setColors(std::span<const VertexColor> colors);
    void setColor(VertexColor color);  ///< the same for all
    void setIndices(std::span<const Index> indices);

    /// Adds to what is there. The indices count from the first of the new vertices.
    void append(std::span<const Vertex> vertices, std::span<const Index> indices);

    std::span<const Vertex> vertices() const { return {_large ? _large->vertices.data() : _quad.data(), _vertexCount}; }
    std::span<const Index> indices() const;

    Bounds bounds() const { return boundsOf(vertices()); }

private:
    friend class MeshRenderer;
    friend class DrawList;

    struct Large {
        std::vector<Vertex> vertices;
        std::vector<Index> indices;
    };

    Vertex* editVertices() { return _large ? _large->vertices.data() : _quad.data(); }
    void becomeLarge();
    void changed(uint8_t change);

    MeshRenderer* _renderer = nullptr;
    uint32_t _vertexCount = 0;
    uint32_t _indexCount = 0;
    std::unique_ptr<Large> _large;  // holds the data from when there first was more than a quad
    std::array<Vertex, 4> _quad;
    std::array<Index, 6> _quadIndices;
};

}  // namespace game::engine
