#pragma once

#include <optional>
#include <span>
#include <vector>

#include "board_view/cells/StepPath.h"
#include "board_view/mechanics/conveyors/TeleportCellContainer.h"

namespace game::board_view {

class BaseCellLayer;
class StoneLayer;
class StoneWrapper;

/// Carries all that is seen of one cell of a belt along the belt's last move, through portals too, as its progress goes
/// from 0 to 1: the stone, the cell's items in some layers and the clips that play on it.
class ConveyorAnimator {
public:
    /// Carries the cell with this index in the belt, from which the move begins.
    ConveyorAnimator(const match3::Conveyor& conveyor, size_t index, StoneLayer& stoneLayer,
                     std::span<BaseCellLayer* const> layers);

    void updateProgress(float value);
    /// Ends the move: the stone stays, and the items of most layers go back to be redrawn.
    void onComplete();

private:
    struct Carried {
        Ref<display::DisplayObject> view;
        Point start;
        bool revert = false;
        /// The layer that can copy it for a portal; null for stones and clips.
        const BaseCellLayer* layer = nullptr;
    };

    void carryItems(const BaseCellLayer& layer, const match3::GameCell& cell);
    void moveViews(Point offset);
    void startTeleporting(const match3::Conveyor::Step& step);
    void removeTeleporting();

    match3::Position _start;
    std::vector<match3::Conveyor::Step> _steps;
    StepPath _path;
    std::vector<Carried> _views;
    Ref<StoneWrapper> _wrapper;

    /// The step through a portal that is being shown.
    std::optional<size_t> _teleporting;
    std::vector<Ref<TeleportCellContainer>> _containers;
};

}  // namespace game::board_view
