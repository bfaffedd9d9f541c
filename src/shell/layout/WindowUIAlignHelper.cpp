#include "shell/layout/WindowUIAlignHelper.h"

namespace game::shell {

namespace {

constexpr float SMALLEST_GAP = 5;

void moveTo(display::DisplayObject& item, Point place) {
    item.setX(place.x);
    item.setY(place.y);
}

/// Sets the gap between items, once, to the first distance that is large enough to count as one.
void learnGap(float& gap, float distance) {
    if (gap == 0 && distance >= SMALLEST_GAP) {
        gap = distance;
    }
}

}  // namespace

WindowUIAlignHelper::WindowUIAlignHelper(Items uiItems, std::vector<Places> manualConfig)
    : _uiItems(std::move(uiItems)), _manualConfig(std::move(manualConfig)) {
    for (const Ref<display::DisplayObject>& item : _uiItems) {
        _origCoords.push_back({item->x(), item->y()});
        _first = _origCoords.front();
        learnGap(_gap.x, item->x() - _first.x);
        learnGap(_gap.y, item->y() - _first.y);
    }
}

WindowUIAlignHelper::Items WindowUIAlignHelper::visibleItems() const {
    Items visible;
    std::ranges::copy_if(_uiItems, std::back_inserter(visible), &display::DisplayObject::visible);
    return visible;
}

void WindowUIAlignHelper::showFirstNItems(int visibleCount, bool alignAfterwards) {
    for (size_t i = 0; i < _uiItems.size(); ++i) {
        _uiItems[i]->setVisible(static_cast<int>(i) < visibleCount);
    }
    if (alignAfterwards) {
        align(visibleCount);
    }
}

void WindowUIAlignHelper::align(std::optional<int> visibleCount) {
    const Items visible = visibleItems();
    const size_t count = visibleCount ? static_cast<size_t>(std::max(*visibleCount, 0)) : visible.size();
    if (count == 0) {
        return;
    }
    if (count >= _uiItems.size()) {
        for (size_t i = 0; i < _uiItems.size(); ++i) {
            moveTo(*_uiItems[i], _origCoords[i]);
        }
        return;
    }
    const Places places = count < _manualConfig.size() ? _manualConfig[count] : Places();
    for (size_t i = 0; i < std::min(visible.size(), places.size()); ++i) {
        moveTo(*visible[i], {_first.x + places[i].x * _gap.x, _first.y + places[i].y * _gap.y});
    }
}

void WindowUIAlignHelper::alignLine(Point gap, float pivotFactor) const {
    const Items visible = visibleItems();
    const float skipped = pivotFactor * static_cast<float>(_uiItems.size() - visible.size());
    for (size_t i = 0; i < visible.size(); ++i) {
        const float place = static_cast<float>(i) + skipped;
        moveTo(*visible[i], {_first.x + place * gap.x, _first.y + place * gap.y});
    }
}

}  // namespace game::shell
