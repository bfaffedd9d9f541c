// Draws a mesh at a node, at its place in the draw order.
#pragma once

#include "platform/engine/Material.h"
#include "platform/engine/Mesh.h"
#include "platform/engine/Node.h"

namespace game::engine {

class DrawList;

/// Drawn in the order of (sorting layer, sorting order, tie). Neighbours of one material and equal properties go out in
/// one draw call; the tint is part of the vertices and never parts them.
class MeshRenderer {
public:
    /// What is drawn first among equal sorting orders: a filter's picture, then content, then a clipping stencil.
    enum class Tie : int8_t { First = -1, Normal = 0, Last = 1 };

    explicit MeshRenderer(Node& node, Tie tie = Tie::Normal);
    ~MeshRenderer();
    MeshRenderer(const MeshRenderer&) = delete;
    MeshRenderer& operator=(const MeshRenderer&) = delete;

    Node& node() const { return *_node; }
    Mesh& mesh() { return _mesh; }
    const Mesh& mesh() const { return _mesh; }

    bool isEnabled() const { return _enabled; }
    void setEnabled(bool enabled);

    int sortingLayer() const { return _sortingLayer; }
    void setSortingLayer(int layer);
    int sortingOrder() const { return _sortingOrder; }
    void setSortingOrder(int order);

    const Ref<Material>& material() const { return _material; }
    void setMaterial(Ref<Material> material);

    /// Multiplied into the vertex colours.
    const Vec4& tint() const { return _tint; }
    void setTint(const Vec4& tint);

    /// Shader properties of this renderer alone, over those of its material.
    const MaterialProperties& properties() const { return _properties; }
    void setProperties(MaterialProperties properties);

    /// The box around the mesh's box, as it stands in the world.
    Bounds worldBounds() const;

private:
    friend class DrawList;
    friend class Mesh;
    friend class Node;

    Node* _node;
    Mesh _mesh;
    Ref<Material> _material;
    MaterialProperties _properties;
    Vec4 _tint{1, 1, 1, 1};
    int _sortingLayer = 0;
    int _sortingOrder = 0;
    Tie _tie;
    bool _enabled = true;
};

}  // namespace game::engine
