/*
 * Arranges reward widgets in a centred grid, and describes flights that start at them. The row
 * keeps references to its widgets, so it can remove them from their container before it shows
 * others.
 */
#include "widgets/rewards/RewardRow.h"

#include <algorithm>
#include <cmath>

namespace game::widgets {

std::vector<RewardAnimationData> RewardRow::flights() const {
    std::vector<RewardAnimationData> flights;
    for (const Ref<ItemCount>& item : _items) {
        flights.push_back({item->iconName(), item->count(), item});
    }
    return flights;
}

void RewardRow::clear() {
    for (const Ref<ItemCount>& item : std::exchange(_items, {})) {
        item->removeFromParent(true);
    }
}

void RewardRow::layOut(display::DisplayObjectContainer& container, RewardRowLayout layout) const {
    constexpr float GAP = 10;
    if (_items.empty()) {
        return;
    }
    const size_t columns = layout.columns > 0 ? std::min(layout.columns, _items.size()) : _items.size();
    // Rounds up: five widgets in three columns need (5 + 2) / 3 = 2 lines.
    const size_t lines = (_items.size() + columns - 1) / columns;
    const float step = layout.step > 0 ? layout.step : std::trunc(_items.front()->width()) + GAP;
    const float lineStep = layout.lineStep > 0 ? layout.lineStep : step;
    // The tightest limit wins. Three columns with a step of 60 in a maxWidth of 90 give 90 / 180 =
    // 0.5.
    const float scale = std::min({layout.maxScale, layout.maxWidth / (step * static_cast<float>(columns)),
                                  layout.maxHeight / (lineStep * static_cast<float>(lines))});
    // Offsets around zero, in steps: -1, 0, 1 for three and -0.5, 0.5 for two. An unfilled last
    // line starts at the left column.
    const auto place = [](size_t index, size_t count) {
        return static_cast<float>(index) - static_cast<float>(count - 1) / 2;
    };
    for (size_t i = 0; i < _items.size(); ++i) {
        _items[i]->setScale(scale);
        _items[i]->setX(place(i % columns, columns) * step * scale);
        _items[i]->setY(place(i / columns, lines) * lineStep * scale);
        container.addChild(_items[i]);
    }
}

}  // namespace game::widgets
