#pragma once

#include <span>

#include "board_view/cells/StepPath.h"
#include "board_view/cells/ViewPoint.h"
#include "display/tree/DisplayObject.h"

namespace game::match3 {
class GameCell;
}

namespace game::board_view {

class BaseCellLayer;
class FieldItemsVisibilityController;
class StoneLayer;

/// Carries all views of one cell along a platform's path, as its progress is tweened from 0 to 1: the cell's items in
/// some layers, the clips that play on it, its stone and the stone's blockers. Views that are disposed on the way are
/// dropped.
class CellAnimator : public Object {
public:
    /// The move starts from the items' current positions. Rotating items turn by inTheta in each step, each time from
    /// their initial rotation.
    CellAnimator(const match3::GameCell& cell, std::span<const match3::Position> move, float inTheta,
                 StoneLayer& stoneLayer, std::span<BaseCellLayer* const> layers,
                 const FieldItemsVisibilityController& visibilityController);

    /// The length of a move in pixels.
    static float getTempDistance(std::span<const match3::Position> move);
    float getDistance() const { return _path.getDistance(); }

    float progress() const { return _progress; }
    void setProgress(float value);
    /// Restores visibility; the stone stays, and the items of most layers return to their start to be redrawn.
    void onComplete();

private:
    struct Carried {
        Ref<display::DisplayObject> view;
        ViewPoint point;
    };

    ViewPoint& carry(display::DisplayObject& view);
    void carryItems(const BaseCellLayer& layer, const match3::GameCell& cell);
    void carryStone(StoneLayer& stoneLayer, const match3::GameCell& cell);

    Ref<const FieldItemsVisibilityController> _visibilityController;
    match3::Position _start;
    StepPath _path;
    float _inTheta;
    float _progress = 0;
    std::vector<Carried> _views;
};

}  // namespace game::board_view
