#pragma once

#include "platform/base/Delegate.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Node.h"

namespace game::display {

/// Calls back in each frame in which a node's place, rotation or scale on the screen has changed. Add it to the engine;
/// the node must outlive it.
class SpriteHelper : public engine::Component {
public:
    explicit SpriteHelper(const engine::Node& node) : _node(node), _lastTransform(node.worldTransform()) {}

    Delegate<void()> onTransformChanged;

    void update() override {
        const engine::Affine& transform = _node.worldTransform();
        if (std::exchange(_lastTransform, transform) != transform) {
            onTransformChanged();
        }
    }

private:
    const engine::Node& _node;
    engine::Affine _lastTransform;
};

}  // namespace game::display
