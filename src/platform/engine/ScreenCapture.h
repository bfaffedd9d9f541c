// Pictures of the game while it runs, and the same out of focus.
#pragma once

#include "platform/engine/Camera.h"
#include "platform/engine/Picture.h"

namespace game::engine {

/// What the camera sees now. The screen isn't touched.
Picture capture(const Camera& camera, int width, int height);

/// Draws a texture through the material that often, each time from the last result, and keeps the last one in it. The
/// texture must be an Rgba32 one, as those of pictures are.
void blitInPlace(const Ref<Texture>& texture, const Ref<Material>& material, int times);

}  // namespace game::engine
