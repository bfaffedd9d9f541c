#pragma once

#include <optional>
#include <vector>

#include "display/tree/DisplayObject.h"

namespace game::shell {

/// Closes the gaps when only some of a dialog's items are shown. The full arrangement, as the dialog's template has it,
/// tells where the first item is and how far the others are apart.
class WindowUIAlignHelper {
public:
    using Items = std::vector<Ref<display::DisplayObject>>;

    /// One position for each visible item, as column and row, counted in gaps from the first item of the full
    /// arrangement.
    using Places = std::vector<Point>;

    WindowUIAlignHelper() = default;
    /// The arrangements are looked up by the number of visible items.
    explicit WindowUIAlignHelper(Items uiItems, std::vector<Places> manualConfig = {});

    void showFirstNItems(int visibleCount, bool alignAfterwards);

    /// Moves the visible items to the places for their number, and all of them back to where they were when none is
    /// hidden. Items without a place stay.
    void align(std::optional<int> visibleCount = {});

    /// Moves the visible items together. The factor says where they are in the full line: 0 at its beginning, 1 at its
    /// end.
    void alignHorizontalLine(float pivotXFactor = 0.5F) const { alignLine({_gap.x, 0}, pivotXFactor); }
    void alignVerticalLine(float pivotYFactor = 0.5F) const { alignLine({0, _gap.y}, pivotYFactor); }

private:
    Items visibleItems() const;
    void alignLine(Point gap, float pivotFactor) const;

    Items _uiItems;
    std::vector<Places> _manualConfig;
    std::vector<Point> _origCoords;
    Point _first;
    Point _gap;  // 0 where all items are in one line
};

}  // namespace game::shell
