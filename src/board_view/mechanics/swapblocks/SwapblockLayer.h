#pragma once

#include <map>
#include <span>
#include <vector>

#include "board_view/cells/BaseCellLayer.h"
#include "board_view/field/ClipLayers.h"
#include "display/tree/Sprite.h"
#include "match3/mechanics/swapblocks/SwapblockViewActions.h"

namespace game::match3 {
class BoardViews;
class SwapblockController;
}  // namespace game::match3

namespace game::board_view {

class FieldItemsVisibilityController;
class SwapblockAnimator;

/// Shows each swap block as a rail on the sides that it closes, and moves it. A post covers each corner of the grid at
/// which two or more rails end; posts shrink away while their rails move, and grow again afterwards.
class SwapblockLayer : public BaseCellLayer, public IAlphaClipLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    SwapblockLayer() : BaseCellLayer("layer_field_swapblock") {}

    /// Null for a block of another board.
    display::Sprite* getSwapblockView(const match3::Swapblock* swapblock) const;

    /// Call this before these cells, or the blocks on them, move.
    void hideMovedCorners(std::span<match3::GameCell* const> movedCells);
    /// Call this after the move.
    void updateCells();

    /// A cell may have several blocks, so they are given by getListView().
    display::DisplayObject* getView(int /*posX*/, int /*posY*/) const override { return nullptr; }
    std::vector<EffectData> getListView(const match3::GameCell& cell) const override;
    bool getRevert() const override { return false; }

    void updateAlphaClipping(int posX, int posY, bool visible, float alpha) override;
    bool hasAnyClipAlphaItem() const override { return !_swapViews.empty(); }

private:
    struct SwapblockView {
        const match3::Swapblock* swapblock;
        /// The cell where the block is seen. While a move is still being shown, that is the cell before it.
        match3::GameCell* cell;
        Ref<display::Sprite> view;
    };

    struct SwapblockCorner {
        /// One cell for each rail that ends at this corner.
        std::vector<match3::GameCell*> cells;
        bool movable = false;
        Ref<display::DisplayObject> view;
    };
    /// The corners by column and row of the cell whose top left corner they are.
    using Corners = std::map<std::pair<int, int>, SwapblockCorner>;

    void initialise();
    void preDestroy();
    void move(const match3::SwapblockMoveViewAction& action);
    void completeMove();
    Corners findCorners() const;
    void updateCorners(bool animate);
    Ref<display::DisplayObject> createCornerGraphic(std::pair<int, int> corner, bool movable, bool animate);

    match3::SwapblockController* _swapblockController = nullptr;
    match3::BoardViews* _views = nullptr;
    FieldItemsVisibilityController* _visibilityController = nullptr;

    std::vector<SwapblockView> _swapViews;
    Corners _corners;
    std::vector<Ref<SwapblockAnimator>> _animators;
};

}  // namespace game::board_view
