#include "board_view/effects/EffectMovedLayer.h"

#include <algorithm>

namespace game::board_view {

void EffectMovedLayer::addView(const match3::GameCell* cell, const Ref<display::DisplayObject>& view, int layer,
                               bool removeView) {
    std::erase_if(_effectsData, [&](const EffectData& data) { return !isHere(data); });
    _effectsData.push_back({cell, view, removeView});
    addChildAt(view, layer);
}

std::vector<EffectData> EffectMovedLayer::getListView(const match3::GameCell& cell) const {
    std::vector<EffectData> found;
    std::ranges::copy_if(_effectsData, std::back_inserter(found),
                         [&](const EffectData& data) { return data.cell == &cell && isHere(data); });
    return found;
}

/// Asks the view itself, because a child can leave a container without the container's class being told.
bool EffectMovedLayer::isHere(const EffectData& data) const {
    const Ref<display::DisplayObject> view = data.view.lock();
    return view && view->parent() == this;
}

}  // namespace game::board_view
