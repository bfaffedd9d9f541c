// Precompiled for the modules that draw: the kit and the display tree.
#pragma once

#include "display/drawing/Image.h"
#include "display/text/TextField.h"
#include "display/tree/Scenery.h"
#include "display/tree/Sprite.h"
#include "display/tree/tweenProperties.h"
#include "kit.h"
#include "platform/engine/Engine.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
