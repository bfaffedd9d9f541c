/*
 * Ties one renderer to one node and to the current draw list, and tells that list what must be
 * redone. The setters store a value only if it differs and pass the kind of change to changed(),
 * which marks the node's content and notes the renderer with the list. Node and renderer point at
 * each other, so whichever is destroyed first clears the other's pointer.
 */
#include "platform/engine/MeshRenderer.h"

#include <fmt/format.h>

#include <stdexcept>

#include "platform/engine/DrawList.h"

namespace game::engine {

MeshRenderer::MeshRenderer(Node& node, Tie tie) : _node(&node), _tie(tie) {
    // Checked before anything is linked: a throwing constructor runs no destructor, so the node
    // must still belong to its earlier renderer.
    if (node._renderer) {
        throw std::logic_error(fmt::format("the node \"{}\" has a renderer already", node.name()));
    }
    node._renderer = this;
    _mesh._renderer = this;
    DrawList::current().add(*this);
}

MeshRenderer::~MeshRenderer() {
    DrawList::current().remove(*this);
    if (_node) {
        _node->_renderer = nullptr;
        // Otherwise a later renderer of the same node would inherit the request to report a move.
        _node->_reportsMove = false;
    }
}

void MeshRenderer::changed(uint8_t change) {
    if (Node::_isWatched && _node) {
        _node->contentChanged();
    }
    // A change of place is always noted: another camera may have had the list sorted since the last one.
    const bool isKnown = (_changes & change) == change && change != PLACE;
    // The node is marked above even when this returns, since its revision may have been asked for
    // while the same change was still pending here.
    if (isKnown || (change == VERTICES && !_drawn)) {
        return;
    }
    DrawList::current().note(*this, change);
}

void MeshRenderer::setEnabled(bool enabled) {
    if (enabled != _enabled) {
        _enabled = enabled;
        changed(SHOWN);
    }
}

void MeshRenderer::setSortingLayer(int layer) {
    if (layer != _sortingLayer) {
        _sortingLayer = layer;
        changed(PLACE);
    }
}

void MeshRenderer::setSortingOrder(int order) {
    if (order != _sortingOrder) {
        _sortingOrder = order;
        changed(PLACE);
    }
}

void MeshRenderer::setMaterial(Ref<Material> material) {
    if (material != _material) {
        _material = std::move(material);
        changed(BATCHES);
    }
}

void MeshRenderer::setTint(const Vec4& tint) {
    if (tint == _tint) {
        return;
    }
    _tint = tint;
    _tinted = tint != Vec4{1, 1, 1, 1};
    changed(_material && !_material->tintsVertices() ? BATCHES : VERTICES);
}

void MeshRenderer::setProperties(MaterialProperties properties) {
    if (properties != _properties) {
        _properties = std::move(properties);
        changed(BATCHES);
    }
}

Bounds MeshRenderer::worldBounds() const {
    if (!_node) {
        return {};
    }
    const Bounds box = _mesh.bounds();
    const Affine& world = _node->worldTransform();
    // All four corners count once the node is rotated. A box from (-1, -1) to (1, 1) turned by 45
    // degrees has its min and max near (0, -1.41) and (0, 1.41), a box without width; the other
    // two corners, near (1.41, 0) and (-1.41, 0), widen it.
    Bounds around{world.apply(box.min), world.apply(box.min)};
    for (const Vec2 corner : {Vec2{box.max.x, box.min.y}, Vec2{box.min.x, box.max.y}, box.max}) {
        around.growTo(world.apply(corner));
    }
    return around;
}

}  // namespace game::engine
