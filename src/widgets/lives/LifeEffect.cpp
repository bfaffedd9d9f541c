#include "widgets/lives/LifeEffect.h"

#include "platform/base/Log.h"

namespace game::widgets {

void LifeEffect::fly(display::DisplayObject& /*from*/, const Options& options) {
    notBuiltYet("the flying heart");
    options.onLanded();
}

void LifeEffect::dispose() {}

}  // namespace game::widgets
