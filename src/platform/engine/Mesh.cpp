#include "platform/engine/Mesh.h"

#include <limits>
#include <stdexcept>

#include "platform/engine/MeshRenderer.h"

namespace game::engine {

namespace {

uint16_t spread(uint8_t channel) {
    return static_cast<uint16_t>(channel * 0x101);
}

uint16_t fraction(float channel) {
    return channel > 0 ? static_cast<uint16_t>(std::min(channel, 1.0f) * 0xFFFF + 0.5f) : 0;
}

}  // namespace

VertexColor VertexColor::fromBytes(uint8_t r, uint8_t g, uint8_t b, uint8_t a) {
    return {spread(r), spread(g), spread(b), spread(a)};
}

VertexColor VertexColor::fromFloats(const Vec4& channels) {
    return {fraction(channels.x), fraction(channels.y), fraction(channels.z), fraction(channels.w)};
}

Bounds boundsOf(std::span<const Vertex> vertices) {
    if (vertices.empty()) {
        return {};
    }
    Bounds box{vertices[0].position, vertices[0].position};
    for (const Vertex& vertex : vertices) {
        box.growTo(vertex.position);
    }
    return box;
}

void Mesh::resize(size_t vertexCount) {
    if (vertexCount == _vertexCount) {
        return;
    }
    if (vertexCount > size_t{std::numeric_limits<Index>::max()} + 1) {
        throw std::length_error(fmt::format("{} vertices are too many for one mesh", vertexCount));
    }
    if (vertexCount > _quad.size()) {
        becomeLarge();
    }
    if (_large) {
        _large->vertices.resize(vertexCount);
    } else if (vertexCount > _vertexCount) {
        std::fill(_quad.begin() + _vertexCount, _quad.begin() + vertexCount, Vertex{});
    }
    _vertexCount = static_cast<uint32_t>(vertexCount);
    changed(MeshRenderer::BATCHES);
}

void Mesh::becomeLarge() {
    if (_large) {
        return;
    }
    _large = std::make_unique<Large>();
    _large->vertices.assign(_quad.begin(), _quad.begin() + _vertexCount);
    _large->indices.assign(_quadIndices.begin(), _quadIndices.begin() + _indexCount);
}

void Mesh::clear() {
    resize(0);
    setIndices({});
}

void Mesh::setPositions(std::span<const Vec2> positions) {
    resize(std::max<size_t>(_vertexCount, positions.size()));
    Vertex* vertex = editVertices();
    for (const Vec2 position : positions) {
        (vertex++)->position = position;
    }
    changed(MeshRenderer::VERTICES);
}

void Mesh::setUVs(std::span<const Vec2> uvs) {
    resize(std::max<size_t>(_vertexCount, uvs.size()));
    Vertex* vertex = editVertices();
    for (const Vec2 uv : uvs) {
        (vertex++)->uv = uv;
    }
    changed(MeshRenderer::VERTICES);
}

void Mesh::setColors(std::span<const VertexColor> colors) {
    resize(std::max<size_t>(_vertexCount, colors.size()));
    Vertex* vertex = editVertices();
    for (const VertexColor color : colors) {
        (vertex++)->color = color;
    }
    changed(MeshRenderer::VERTICES);
}

void Mesh::setColor(VertexColor color) {
    Vertex* vertex = editVertices();
    for (uint32_t i = 0; i < _vertexCount; ++i) {
        vertex[i].color = color;
    }
    changed(MeshRenderer::VERTICES);
}

void Mesh::setIndices(std::span<const Index> indices) {
    if (std::ranges::equal(indices, this->indices())) {
        return;
    }
    if (indices.size() > _quadIndices.size()) {
        becomeLarge();
    }
    if (_large) {
        _large->indices.assign(indices.begin(), indices.end());
    } else {
        std::ranges::copy(indices, _quadIndices.begin());
    }
    _indexCount = static_cast<uint32_t>(indices.size());
    changed(MeshRenderer::BATCHES);
}

void Mesh::append(std::span<const Vertex> vertices, std::span<const Index> indices) {
    const uint32_t firstVertex = _vertexCount;
    const uint32_t firstIndex = _indexCount;
    resize(firstVertex + vertices.size());
    std::ranges::copy(vertices, editVertices() + firstVertex);
    if (firstIndex + indices.size() > _quadIndices.size()) {
        becomeLarge();
    }
    if (_large) {
        _large->indices.resize(firstIndex + indices.size());
    }
    Index* index = (_large ? _large->indices.data() : _quadIndices.data()) + firstIndex;
    for (const Index added : indices) {
        *index++ = static_cast<Index>(firstVertex + added);
    }
    _indexCount += static_cast<uint32_t>(indices.size());
    changed(MeshRenderer::BATCHES);
}

void Mesh::changed(uint8_t change) {
    if (_renderer) {
        _renderer->changed(change);
    }
}

std::span<const Mesh::Index> Mesh::indices() const {
    return {_large ? _large->indices.data() : _quadIndices.data(), _indexCount};
}

}  // namespace game::engine
