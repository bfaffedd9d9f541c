/*
 * Keeps a tree of transforms and the state that follows from it. A move only marks the node and
 * its descendants; world transforms are computed when asked for, ancestors first. Visibility is
 * pushed down the tree at once, while content revisions are pushed up towards the root. Both walks
 * stop early where nothing would change, which relies on the marks of parents and children
 * agreeing.
 */
#include "platform/engine/Node.h"

#include <fmt/format.h>

#include <cmath>
#include <numbers>
#include <stdexcept>

#include "platform/engine/DrawList.h"
#include "platform/engine/MeshRenderer.h"

namespace game::engine {

namespace {

// Increased whenever changes are looked for, so a node needs to be marked only once between two looks.
uint32_t revision = 0;

}  // namespace

Node::Node(std::string_view name) : _name(name) {}

Node::~Node() {
    destroy();
    // A renderer may outlive its node; it tests this pointer before using the node.
    if (_renderer) {
        _renderer->_node = nullptr;
    }
}

void Node::destroy() {
    if (_destroyed) {
        return;
    }
    // Set first, because updateShown() below reads it and setParent() refuses destroyed nodes.
    _destroyed = true;
    leaveParent();
    for (Node* child : _children) {
        child->_parent = nullptr;
        // Hides the child although it looks like a root now. It also lets setParent(nullptr)
        // through, which would otherwise count as no change.
        child->_leftBehind = true;
        child->updateShown();
        child->setPosition(child->_position);  // the local position is the same, but no longer relative to this node
    }
    _children.clear();
    _hasChildren = false;
    updateShown();
}

void Node::leaveParent() {
    if (!_parent) {
        return;
    }
    std::vector<Node*>& siblings = _parent->_children;
    // The last sibling fills the gap, so removal takes constant time but changes the order.
    // Removing A from [A, B, C] moves C to index 0 and leaves [C, B]. If the node is itself the
    // last one, it is written onto itself and then popped.
    siblings[_place] = siblings.back();
    siblings[_place]->_place = _place;
    siblings.pop_back();
    _parent->_hasChildren = !siblings.empty();
    _parent->contentChanged();
    _parent = nullptr;
}

void Node::setParent(Node* parent) {
    if (_destroyed || (parent && parent->_destroyed) || (parent == _parent && !_leftBehind)) {
        return;
    }
    // The walk starts at the new parent itself, so it also catches a node made its own parent. It
    // comes before any change, and a throw leaves the tree as it was.
    for (const Node* node = parent; node; node = node->_parent) {
        if (node == this) {
            throw std::invalid_argument(fmt::format("the node \"{}\" can't stand below itself", _name));
        }
    }
    leaveParent();
    _leftBehind = false;
    _parent = parent;
    if (parent) {
        _place = static_cast<uint32_t>(parent->_children.size());
        parent->_children.push_back(this);
        parent->_hasChildren = true;
        parent->contentChanged();
    }
    updateShown();
    // The same value is set again only for its side effect: the world transforms here and below
    // depend on the new parent.
    setPosition(_position);
}

void Node::contentChanged() {
    // A node with the current revision has ancestors that carry it too, so the walk can stop
    // there.
    for (Node* node = this; node && node->_contentRevision != revision; node = node->_parent) {
        node->_contentRevision = revision;
    }
}

uint32_t Node::contentRevision() const {
    _isWatched = true;
    // Raised after each look so that the next change gets a new number. With revision 0 and a node
    // at 0, a look returns 0 and raises it to 1; a change then stamps 1, further changes stop at
    // once, and the next look returns 1.
    ++revision;
    return _contentRevision;
}

void Node::setActive(bool active) {
    _active = active;
    updateShown();
}

void Node::updateShown() {
    const bool shown = _active && !_leftBehind && !_destroyed && (!_parent || _parent->_shown);
    // Descendants depend on this node only through _shown, so they need no visit when it stays the
    // same. Activating a child of a hidden parent ends here.
    if (shown == _shown) {
        return;
    }
    _shown = shown;
    if (_renderer) {
        _renderer->changed(MeshRenderer::SHOWN);
    }
    for (Node* child : _children) {
        child->updateShown();
    }
}

void Node::setLayer(int layer) {
    if (layer < 0 || layer > 31) {
        throw std::invalid_argument(fmt::format("there is no layer {}, only 0 to 31", layer));
    }
    if (layer == _layer) {
        return;
    }
    _layer = static_cast<int8_t>(layer);
    if (_renderer) {
        _renderer->changed(MeshRenderer::SHOWN);
    }
}

void Node::setLayerWithDescendants(int layer) {
    // An invalid layer throws here, before any descendant has been changed.
    setLayer(layer);
    for (Node* child : _children) {
        child->setLayerWithDescendants(layer);
    }
}

void Node::markMoved() {
    _moved = true;
    if (_isWatched && _renderer) {
        contentChanged();
    }
    if (_reportsMove && _renderer) {
        // One request yields one report; the flag must be set again before another move is
        // reported.
        _reportsMove = false;
        DrawList::current().noteMoved(*_renderer);
    }
    if (_hasChildren) {
        markChildrenMoved();
    }
}

void Node::markChildrenMoved() {
    for (Node* child : _children) {
        // A marked child has marked descendants already, so its whole branch can be skipped.
        if (!child->_moved) {
            child->markMoved();
        }
    }
}

void Node::computeWorld() const {
    // Asking the parent below clears its mark as well, so no node is left unmarked under a marked
    // ancestor. Otherwise the ancestor's next move would not be passed down.
    _moved = false;
    const float radians = _rotation * (std::numbers::pi_v<float> / 180);
    const float cosine = _rotation == 0 ? 1 : std::cos(radians);
    const float sine = _rotation == 0 ? 0 : std::sin(radians);
    // Scales first, then rotates, then translates. With scale (2, 3), rotation 90 and position (5,
    // 7), the local point (1, 0) becomes (2, 0), then (0, 2), then (5, 9).
    const Affine local{cosine * _scale.x, sine * _scale.x, -sine * _scale.y,
                       cosine * _scale.y, _position.x,     _position.y};
    _world = _parent ? _parent->worldTransform().after(local) : local;
}

Vec2 Node::worldScale() const {
    // The lengths taken from the matrix below have no sign, so it is gathered from the scales up
    // to the root: -2 under -3 gives 6, and -2 under 3 gives -6.
    Vec2 sign{1, 1};
    for (const Node* node = this; node; node = node->_parent) {
        sign.x *= std::copysign(1.0f, node->_scale.x);
        sign.y *= std::copysign(1.0f, node->_scale.y);
    }
    const Affine& world = worldTransform();
    return {std::copysign(std::hypot(world.a, world.b), sign.x), std::copysign(std::hypot(world.c, world.d), sign.y)};
}

Vec2 Node::toLocal(Vec2 world) const {
    const Affine& m = worldTransform();
    const float determinant = m.a * m.d - m.b * m.c;
    // A scale of zero on an axis flattens the node, and no inverse exists.
    if (determinant == 0) {
        return {};
    }
    const Vec2 p = world - m.translation();
    // Multiplies by the inverse of the 2 x 2 part. With scale (2, 4) and position (10, 0), the
    // world point (14, 8) gives p = (4, 8) and determinant 8, hence (16 / 8, 16 / 8) = (2, 2).
    return {(m.d * p.x - m.c * p.y) / determinant, (m.a * p.y - m.b * p.x) / determinant};
}

}  // namespace game::engine
