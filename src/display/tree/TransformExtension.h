#pragma once

#include "platform/engine/Node.h"

namespace game::display {

/// Operations on nodes of the scene that Node itself does not have.
struct TransformExtension {
    TransformExtension() = delete;

    /// Where the node puts the point in the world, added to where the node's parent, if it has one, puts the same
    /// point.
    static engine::Vec2 LocalTransformPoint(const engine::Node& node, engine::Vec2 point) {
        const engine::Node* const parent = node.parent();
        return node.toWorld(point) + (parent ? parent->toWorld(point) : engine::Vec2{});
    }
};

}  // namespace game::display
