/*
 * Edits vertices and indices in small arrays inside the mesh, and moves them all to heap vectors
 * once four vertices or six indices are exceeded. Setters size the storage first, then write
 * through data(), which picks the current place. The renderer is told whether batches or just
 * vertices changed.
 */
#include "platform/engine/Mesh.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "platform/engine/MeshRenderer.h"

namespace game::engine {

namespace {

// Multiplying by 257 maps 0..255 exactly onto 0..65535: 255 becomes 0xFFFF and 0x80 becomes
// 0x8080.
uint16_t spread(uint8_t channel) {
    return static_cast<uint16_t>(channel * 0x101);
}

uint16_t fraction(float channel) {
    // The comparison also turns NaN into 0. Adding 0.5 rounds to the nearest step: 0.5 gives
    // 32768.
    return channel > 0 ? static_cast<uint16_t>(std::min(channel, 1.0f) * 0xFFFF + 0.5f) : 0;
}

}  // namespace

VertexColor VertexColor::fromBytes(uint8_t r, uint8_t g, uint8_t b, uint8_t a) {
    return {spread(r), spread(g), spread(b), spread(a)};
}

VertexColor VertexColor::fromFloats(const Vec4& channels) {
    return {fraction(channels.x), fraction(channels.y), fraction(channels.z), fraction(channels.w)};
}

void Mesh::resize(size_t vertexCount) {
    if (vertexCount == _vertexCount) {
        return;
    }
    // A 16-bit index reaches vertices 0 to 65535, hence 65536 at most.
    if (vertexCount > size_t{std::numeric_limits<Index>::max()} + 1) {
        throw std::length_error(fmt::format("{} vertices are too many for one mesh", vertexCount));
    }
    // Must precede the change of the count, because the move copies as many elements as the mesh
    // has now.
    if (vertexCount > _positions.size()) {
        becomeLarge();
    }
    if (_large) {
        _large->positions.resize(vertexCount);
        _large->uvs.resize(vertexCount);
        _large->colors.resize(vertexCount);
    }
    // The arrays keep old values after shrinking, so going from 4 to 2 and back to 4 must reset
    // the last two.
    for (size_t i = _vertexCount; i < vertexCount && !_large; ++i) {
        _positions[i] = _uvs[i] = {};
        _colors[i] = {};
    }
    _vertexCount = static_cast<uint32_t>(vertexCount);
    changed(MeshRenderer::BATCHES);
}

void Mesh::becomeLarge() {
    if (_large) {
        return;
    }
    // The spans are read while _large is still null, so they show the arrays. From then on the
    // mesh stays on the heap, even after clear().
    const auto copy = [](const auto& span) { return std::vector(span.begin(), span.end()); };
    _large.reset(new Large{copy(positions()), copy(uvs()), copy(colors()), copy(indices())});
}

void Mesh::setIndexCount(size_t count) {
    if (count > _indices.size()) {
        becomeLarge();
    }
    if (_large) {
        _large->indices.resize(count);
    }
    _indexCount = static_cast<uint32_t>(count);
    changed(MeshRenderer::BATCHES);
}

void Mesh::clear() {
    resize(0);
    setIndices({});
}

void Mesh::setPositions(std::span<const Vec2> positions) {
    // Resizing can move the data to the heap, so data() must be asked afterwards.
    resize(std::max<size_t>(_vertexCount, positions.size()));
    std::ranges::copy(positions, data(_positions, &Large::positions));
    changed(MeshRenderer::VERTICES);
}

void Mesh::setUVs(std::span<const Vec2> uvs) {
    resize(std::max<size_t>(_vertexCount, uvs.size()));
    std::ranges::copy(uvs, data(_uvs, &Large::uvs));
    changed(MeshRenderer::VERTICES);
}

void Mesh::setColors(std::span<const VertexColor> colors) {
    resize(std::max<size_t>(_vertexCount, colors.size()));
    std::ranges::copy(colors, data(_colors, &Large::colors));
    changed(MeshRenderer::VERTICES);
}

void Mesh::setColor(VertexColor color) {
    std::fill_n(data(_colors, &Large::colors), _vertexCount, color);
    changed(MeshRenderer::VERTICES);
}

void Mesh::setIndices(std::span<const Index> indices) {
    // Setting equal indices again sends no notice, which spares the renderer a change of batches.
    if (!std::ranges::equal(indices, this->indices())) {
        setIndexCount(indices.size());
        std::ranges::copy(indices, data(_indices, &Large::indices));
    }
}

void Mesh::append(std::span<const Vertex> vertices, std::span<const Index> indices) {
    size_t vertexAt = _vertexCount;
    size_t indexAt = _indexCount;
    const size_t firstVertex = vertexAt;
    resize(vertexAt + vertices.size());
    setIndexCount(indexAt + indices.size());
    for (const Vertex& vertex : vertices) {
        data(_positions, &Large::positions)[vertexAt] = vertex.position;
        data(_uvs, &Large::uvs)[vertexAt] = vertex.uv;
        data(_colors, &Large::colors)[vertexAt++] = vertex.color;
    }
    for (const Index index : indices) {
        // Rebases on the old vertex count: with 4 vertices present, index 2 is stored as 6.
        data(_indices, &Large::indices)[indexAt++] = static_cast<Index>(firstVertex + index);
    }
}

void Mesh::changed(uint8_t change) {
    if (_renderer) {
        _renderer->changed(change);
    }
}

}  // namespace game::engine
