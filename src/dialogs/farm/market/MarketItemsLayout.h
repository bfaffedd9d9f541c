#pragma once

#include <array>

#include "shell/layout/WindowUIAlignHelper.h"
#include "ui/templates/UIOrientation.h"

namespace game::dialogs {

/// Centres the visible ones of a market block's four items: in a grid of two by two, or in a tall window in one line.
class MarketItemsLayout {
public:
    MarketItemsLayout() = default;
    /// The items must stand where their template has put them.
    explicit MarketItemsLayout(const std::array<display::DisplayObject*, 4>& items)
        : _helper({refTo(items[0]), refTo(items[1]), refTo(items[2]), refTo(items[3])},
                  {{}, {{0.5F, 0.5F}}, {{0, 0.5F}, {1, 0.5F}}, {{0, 0}, {1, 0}, {0.5F, 1}}}) {}

    void align() { ui::UIOrientation::isPortrait() ? _helper.alignHorizontalLine() : _helper.align(); }

private:
    shell::WindowUIAlignHelper _helper;
};

}  // namespace game::dialogs
