#pragma once

#include <vector>

#include "platform/tween/IAnimatable.h"
#include "ui/scroll/ScrollableItem.h"

namespace game::ui {

/// A row of slides with one in the middle, at the origin of "ScrollContainer.Content". A drag past half a slide, or a
/// tap on a slide, brings another to the middle. With exactly as many slides as are shown it clones them, so that the
/// row has no end. After adding slides and calling gridSize() the owner calls updateTiles().
class UICarousel : public UIElement, public tween::IAnimatable {
public:
    using Tile = Ref<IScrollableItem>;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void dispose() override;

    /// Slots wrap after `columns`; with `rows` of 1 or more the row can also be dragged up and down. The slide in the
    /// middle is larger by centerScaleAdd.
    void gridSize(int columns, int rows, int slidesToShow, float centerScaleAdd = 0);
    void addItem(const Tile& tile, bool toStart = false);
    void removeItem(const Tile& tile, bool dispose);
    void updateTiles();
    const std::vector<Tile>& tiles() const { return _tiles; }

    /// Makes a slide the middle one; the row then glides there.
    void scrollTo(const Tile& tile);

    void activate();
    void deactivate() { leaveJuggler(); }
    /// The glide is the same in each frame, however long that took.
    void advanceTime(float time) override;

protected:
    void onUIInitialized() override;

private:
    int viewCount() const { return static_cast<int>(_tilesView.size()); }
    Point alongTheGrid(Point offset) const { return {offset.x, _rows >= 1 ? offset.y : 0}; }

    void updateTilesView();
    void assignSlots();
    void updateCenter(int index);
    void applyPositionView() const;
    void stageTouchHandler(display::TouchEvent& event);
    Tile getTargetTile() const;

    DisplayObjectContainer* _content = nullptr;
    Hold _hearingTheStage;

    std::vector<Tile> _tiles;
    std::vector<Tile> _tilesView;  // the slides, then their clones
    std::vector<Tile> _clonesView;
    int _columns = 999;
    int _rows = 1;
    int _slidesToShow = 0;
    int _currentCenter = 0;
    float _centerScaleAdd = 0;
    float _centerPadding = 0;  // the width of a slot

    // In the content's coordinates. The row is off its place by _movePoint - _checkPoint.
    Point _startPoint;
    Point _movePoint;
    Point _checkPoint;
    Point _diffPoint;
    bool _dragg = false;
};

}  // namespace game::ui
