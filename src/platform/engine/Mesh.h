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

/// Four channels from 0 to 1 in 16 bits each: exact for colours of 8 bits, and fine enough for texture coordinates,
/// which some font shaders take this way.
struct VertexColor {
    uint16_t r = 0xFFFF;
    uint16_t g = 0xFFFF;
    uint16_t b = 0xFFFF;
    uint16_t a = 0xFFFF;

    static VertexColor fromBytes(uint8_t r, uint8_t g, uint8_t b, uint8_t a);
    static VertexColor fromFloats(const Vec4& channels);  ///< clamped to 0..1
    friend bool operator==(const VertexColor&, const VertexColor&) = default;
};

/// Colours are not premultiplied; the shaders do that.
struct Vertex {
    Vec2 position;
    Vec2 uv;
    VertexColor color;
};

/// A mesh belongs to one renderer, which is notified of every change. Quads, by far the most common, take no memory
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
    void setColor(VertexColor color);  ///< one colour for all vertices
    void setIndices(std::span<const Index> indices);

    /// Appends vertices and indices. The indices count from the first of the new vertices.
    void append(std::span<const Vertex> vertices, std::span<const Index> indices);

    std::span<const Vec2> positions() const {
        return {_large ? _large->positions.data() : _positions.data(), _vertexCount};
    }
    std::span<const Vec2> uvs() const { return {_large ? _large->uvs.data() : _uvs.data(), _vertexCount}; }
    std::span<const VertexColor> colors() const {
        return {_large ? _large->colors.data() : _colors.data(), _vertexCount};
    }
    std::span<const Index> indices() const { return {_large ? _large->indices.data() : _indices.data(), _indexCount}; }

    Bounds bounds() const { return boundsOf(positions()); }

private:
    friend class MeshRenderer;
    friend class DrawList;

    struct Large {
        std::vector<Vec2> positions;
        std::vector<Vec2> uvs;
        std::vector<VertexColor> colors;
        std::vector<Index> indices;
    };

    template <class T, size_t Few>
    T* data(std::array<T, Few>& few, std::vector<T> Large::* many) {
        return _large ? (_large.get()->*many).data() : few.data();
    }
    void becomeLarge();
    void setIndexCount(size_t count);
    void changed(uint8_t change);

    std::unique_ptr<Large> _large;  // heap storage, used once the mesh has grown beyond a quad
    uint32_t _vertexCount = 0;
    uint32_t _indexCount = 0;
    std::array<Vec2, 4> _positions;
    std::array<Vec2, 4> _uvs;
    std::array<VertexColor, 4> _colors;
    std::array<Index, 6> _indices;
    MeshRenderer* _renderer = nullptr;
};

}  // namespace game::engine
