// The pictures of the load views. Without them a switch still works: the loss is logged and nothing is shown.
#pragma once

#include "animation/SkeletalAnimationClip.h"
#include "display/drawing/Image.h"

namespace game::flow {

/// The clip "loaderAnim"; never null.
Ref<animation::SkeletalAnimationClip> createCurtainClip();
/// The picture between two locations; null without the library.
Ref<display::Image> createMapTransition();

}  // namespace game::flow
