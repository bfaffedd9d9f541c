// Draws a mesh at a node, at its place in the draw order.
#pragma once

#include "platform/engine/Material.h"
#include "platform/engine/Mesh.h"
#include "platform/engine/Node.h"

namespace game::engine {

class DrawList;

/// Drawn in the order of (sorting layer, sorting order, tie). Neighbours of one material and equal properties go out in
/// one draw call; the tint is part of the vertices and never splits a batch.
class alignas(64) MeshRenderer {
public:
    /// What is drawn first among equal sorting orders: a filter's picture, then content, then a clipping stencil.
    enum class Tie : int8_t { First = -1, Normal = 0, Last = 1 };

    explicit MeshRenderer(Node& node, Tie tie = Tie::Normal);
    ~MeshRenderer();
    MeshRenderer(const MeshRenderer&) = delete;
    MeshRenderer& operator=(const MeshRenderer&) = delete;

    Node& node() const { return *_node; }  ///< invalid after the node is destroyed
    Mesh& mesh() { return _mesh; }
    const Mesh& mesh() const { return _mesh; }

    bool isEnabled() const { return _enabled; }
    void setEnabled(bool enabled);

    int sortingLayer() const { return _sortingLayer; }
    void setSortingLayer(int layer);
    void setSortingOrder(int order);

    const Ref<Material>& material() const { return _material; }
    void setMaterial(Ref<Material> material);

    /// Multiplied into the vertex colours.
    const Vec4& tint() const { return _tint; }
    void setTint(const Vec4& tint);

    /// Shader properties of this renderer alone, overriding those of its material.
    const MaterialProperties& properties() const { return _properties; }
    void setProperties(MaterialProperties properties);

    /// The world-space box around the mesh's transformed bounds.
    Bounds worldBounds() const;

private:
    friend class DrawList;
    friend class Mesh;
    friend class Node;

    /// What changed since the draw list's last update.
    enum Change : uint8_t {
        VERTICES = 1,  ///< its vertex data
        SHOWN = 2,     ///< whether it is drawn at all
        BATCHES = 4,   ///< its batching state or its size
        PLACE = 8,     ///< its position in the draw order
    };
    void changed(uint8_t change);

    // The fields read on every move come first and fit one cache line.
    Node* _node;
    uint32_t _firstVertex = 0;  // in the draw list's vertices, while drawn
    uint8_t _changes = 0;
    bool _drawn = false;
    bool _tinted = false;
    bool _enabled = true;
    Mesh _mesh;

    Vec4 _tint{1, 1, 1, 1};
    Ref<Material> _material;
    MaterialProperties _properties;
    int _sortingLayer = 0;
    int _sortingOrder = 0;
    uint32_t _noted = 0;   // index in the draw list's changes, from 1
    uint32_t _listed = 0;  // index in the draw list
    Tie _tie;
};

}  // namespace game::engine
