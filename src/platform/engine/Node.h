// The scene graph: a tree of transforms that renderers are attached to.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/engine/Transform.h"

namespace game::engine {

class MeshRenderer;

/// A transform in the scene. Its coordinates have y upwards; one unit is one pixel of the screen.
///
/// Nodes don't own each other. A destroyed node detaches from its parent and its children; orphaned children stay at
/// the world's origin, inactive, until they get another parent.
class alignas(64) Node {
public:
    explicit Node(std::string_view name = {});
    ~Node();
    Node(const Node&) = delete;
    Node& operator=(const Node&) = delete;

    const std::string& name() const { return _name; }
    void setName(std::string_view name) { _name = name; }

    /// Removes the node from the scene ahead of its destructor. Later calls on it have no effect.
    void destroy();
    bool isDestroyed() const { return _destroyed; }

    /// Local position, rotation and scale stay as they are. Null makes it a root of the scene.
    /// Throws std::invalid_argument when the new parent is the node itself or one of its descendants.
    void setParent(Node* parent);
    Node* parent() const { return _parent; }
    const std::vector<Node*>& children() const { return _children; }  ///< in no order
    void reserveChildren(size_t count) { _children.reserve(count); }

    /// A node is drawn when it and all its ancestors are active.
    void setActive(bool active);
    bool isActive() const { return _active; }
    bool isActiveInHierarchy() const { return _shown; }

    /// Which cameras see it: one of 32 layers, tested against a camera's culling mask.
    int layer() const { return _layer; }
    void setLayer(int layer);
    void setLayerWithDescendants(int layer);

    /// Changes whenever something drawn at or below the node has changed. It doesn't cover new pixels in textures:
    /// Texture::changes() does.
    uint32_t contentRevision() const;

    Vec2 position() const { return _position; }
    void setPosition(Vec2 position) { change(_position, position); }
    float rotation() const { return _rotation; }  ///< degrees, counterclockwise
    void setRotation(float degrees) { change(_rotation, degrees); }
    Vec2 scale() const { return _scale; }
    void setScale(Vec2 scale) { change(_scale, scale); }

    /// From local to world coordinates. Computed when something moved since it was last asked for.
    const Affine& worldTransform() const {
        if (_moved) {
            computeWorld();
        }
        return _world;
    }
    Vec2 worldPosition() const { return worldTransform().translation(); }
    Vec2 worldScale() const;  ///< negative if the node and its ancestors have an odd number of mirrored scales
    Vec2 toWorld(Vec2 local) const { return worldTransform().apply(local); }
    Vec2 toLocal(Vec2 world) const;

private:
    friend class MeshRenderer;
    friend class DrawList;

    template <class T>
    void change(T& part, T value) {
        part = value;
        if (!_moved) {
            markMoved();
        }
    }

    void leaveParent();
    void contentChanged();
    void markMoved();
    [[gnu::noinline]] void markChildrenMoved();  // keeps the fast path short
    void updateShown();
    void computeWorld() const;

    std::vector<Node*> _children;
    std::string _name;
    uint32_t _place = 0;            // index among its parent's children
    uint32_t _contentRevision = 0;  // at least the revision of any changed child

    // What drawing reads is one cache line, next to the renderer that mostly follows the node in memory.
    Node* _parent = nullptr;
    MeshRenderer* _renderer = nullptr;
    Vec2 _position;
    Vec2 _scale{1, 1};
    float _rotation = 0;
    int8_t _layer = 0;
    mutable bool _moved = false;  // if set, all descendants are marked too
    bool _reportsMove = false;    // the next move must be reported to the draw list
    bool _shown : 1 = true;       // the node and all its ancestors are active
    bool _hasChildren : 1 = false;
    bool _active : 1 = true;
    bool _leftBehind : 1 = false;
    bool _destroyed : 1 = false;
    mutable Affine _world;

    inline static bool _isWatched = false;  // no revisions are kept until somebody asks for one
};

}  // namespace game::engine
