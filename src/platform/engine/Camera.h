// Which part of the scene is drawn, and onto which target.
#pragma once

#include <cstdint>

#include "platform/engine/Material.h"
#include "platform/engine/Texture.h"
#include "platform/engine/Transform.h"

namespace game::engine {

/// An orthographic camera. The main camera (Engine::mainCamera) draws onto the screen in each frame; others draw when
/// asked.
struct Camera {
    Vec2 position;             ///< the centre of the view
    float halfHeight = 1;      ///< the width follows from the target's shape
    uint32_t cullingMask = 1;  ///< bit n: it sees nodes of layer n; nodes start in layer 0
    Vec4 clearColor{0, 0, 0, 1};
    int clearStencil = 0;  ///< the stencil's clear value; objects masked with this id are drawn unclipped

    /// Both overloads clear colour and stencil, then draw the camera's view. A frame ends with Graphics::endFrame().
    void render() const;
    void renderInto(const Ref<RenderTexture>& target) const;
};

/// Fills the target with the source drawn through a material.
void blit(const Ref<Texture>& source, const Ref<RenderTexture>& target, const Ref<Material>& material);

}  // namespace game::engine
