#pragma once

#include <functional>
#include <vector>

#include "ui/scroll/ScrollableItem.h"
#include "ui/scroll/UIScrollController.h"

namespace game::ui {

/// The list of the dialogs: tiles in rows from left to right, of which only those in the viewport are shown. After
/// adding, removing or sorting tiles the owner calls repositionItems().
class UIGridScrollController : public UIScrollController {
public:
    using Tile = Ref<IScrollableItem>;

    void dispose() override;

    /// A tile that is in the list already stays where it is.
    void addItem(const Tile& tile, bool toStart = false);
    void removeItem(const Tile& tile, bool dispose);
    /// The comparison is negative when the first tile goes first. The list returns to its top.
    void sortItems(const std::function<int(const Tile&, const Tile&)>& compare);
    /// Empties the list and returns to its top.
    void clearContent(bool dispose = true);
    /// The same, and deactivates it.
    void removeContent();
    const std::vector<Tile>& tiles() const { return _tiles; }

    /// Lays the tiles out and sets the size of the content. Animated, they take 0.2 s to their places.
    void repositionItems(bool animate = false);
    void setMaxPerRow(int count);
    /// The margins before the first column and row, and after the last ones.
    void setOffset(Point top, Point bottom);
    /// Gives all tiles this size.
    void resize(float width, float height);
    /// Whether later tiles lie under earlier ones.
    void setReverseChild(bool reverse, bool updateCurrent = false);

    /// Brings the tile's top left corner to the middle of the viewport.
    void scrollToTile(int index, bool animate = false);
    void updateTilesByVisible();

protected:
    void onResizeFinish(events::Event& event) override;
    void setPositionInternalComplete() override;

private:
    void stack(IScrollableItem& tile);

    std::vector<Tile> _tiles;
    int _maxPerRow = 1;
    Point _topOffset;
    Point _bottomOffset;
    bool _reverseChild = false;
};

}  // namespace game::ui
