#pragma once

#include <functional>
#include <string>

#include "ui/scroll/ScrollableItem.h"

namespace game::dialogs {

/// A tile of one of the farm's lists. It shows one state of its subject; another state gets a new tile.
class MetagameMainBaseTile : public ui::UIOrientation {
public:
    /// Asks the tile's row for a new tile.
    inline static const display::EventType UPDATE_TILE = "update_tile";

    void construct() override;
    /// Fills the tile. Its row calls this once.
    virtual void updateView() = 0;

protected:
    /// With `hasPortrait`, tall screens get the template of this name followed by "Port".
    explicit MetagameMainBaseTile(std::string templateName, bool hasPortrait = true)
        : _templateName(std::move(templateName)), _hasPortrait(hasPortrait) {}

private:
    std::string _templateName;
    bool _hasPortrait;
};

/// A cell of such a list, which makes its tile when it comes into view.
class TileRow : public ui::ScrollableItem {
public:
    using CreateTile = std::function<Ref<MetagameMainBaseTile>()>;
    enum class OutOfView { DropTile, KeepTile };

    explicit TileRow(CreateTile createTile, OutOfView outOfView = OutOfView::DropTile)
        : _createTile(std::move(createTile)), _outOfView(outOfView) {}

    void show() override;
    void hide() override;

    /// Null while it has none.
    MetagameMainBaseTile* tile() const { return _tile.get(); }
    MetagameMainBaseTile& getOrCreateTile();
    /// Replaces the tile, if there is one, by a new one.
    void reinitView();
    void setTile(const Ref<MetagameMainBaseTile>& tile);

private:
    void dropTile();
    void updateTileHandler(display::Event& /*event*/) { reinitView(); }

    CreateTile _createTile;
    OutOfView _outOfView;
    Ref<MetagameMainBaseTile> _tile;
};

}  // namespace game::dialogs
