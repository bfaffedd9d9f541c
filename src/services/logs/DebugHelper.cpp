#include "services/logs/DebugHelper.h"

#include "display/tree/DisplayObjectContainer.h"

namespace game::services {

using display::Quad;

Ref<Quad> DebugHelper::quad(display::DisplayObjectContainer& parent, const Rectangle& place, uint32_t color,
                            float alpha, const std::string& name) {
    auto* old = name.empty() ? nullptr : dynamic_cast<Quad*>(parent.getChildByName(name));
    if (old) {
        old->removeFromParent(true);
    }
    const Ref<Quad> quad = make<Quad>(place.width, place.height, color);
    quad->setX(place.x);
    quad->setY(place.y);
    quad->setAlpha(alpha);
    quad->setName(name);
    quad->touchable = false;
    parent.addChild(quad);
    return quad;
}

}  // namespace game::services
