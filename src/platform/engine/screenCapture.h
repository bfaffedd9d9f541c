// Screenshots of the running game, and blurring them.
#pragma once

#include "platform/engine/Camera.h"
#include "platform/engine/Picture.h"

namespace game::engine {

/// Renders the camera's view into a picture. The screen isn't touched.
Picture capture(const Camera& camera, int width, int height);

/// Draws a texture through the material `times` times, each pass from the previous result, and stores the last result
/// in the texture. The texture must be an Rgba32 one, as those of pictures are.
void blitInPlace(const Ref<Texture>& texture, const Ref<Material>& material, int times);

}  // namespace game::engine
