#pragma once

#include <vector>

#include "platform/base/Object.h"
#include "platform/engine/Mesh.h"

namespace game::display {

/// One frame of a recorded animation: its quads in the order of drawing, four corners each. Frames share the arrays
/// that are equal.
struct MeshSnapshot {
    template <class T>
    using Shared = Ref<const std::vector<T>>;

    Shared<engine::Vec2> vertices;
    Shared<engine::Vec2> uv;
    Shared<engine::VertexColor> colors32;
};

}  // namespace game::display
