#pragma once

#include "board_view/cells/CellBoundLayer.h"
#include "match3/mechanics/motion/MotionViewActions.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {
class BoardViews;
}
namespace game::services {
class SoundManager;
}

namespace game::board_view {

class MotionView;
class StoneLayer;

/// Holds a MotionView for each finish and portal, and shows the steps of motion stones.
class MotionLayer : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The views are in the top layer, over the stones; while the camera pans they are in the bottom one, under the
    /// mask.
    const Ref<CellBoundLayer> bottom = make<CellBoundLayer>("layer_field_motion_bottom");
    const Ref<CellBoundLayer> top = make<CellBoundLayer>("layer_field_motion_top");

    /// Null for a cell that has none.
    MotionView* getView(const match3::GameCell& cell) const;
    /// Whether hits on the cell can be shown; false for a finish.
    static bool availableExplode(const match3::GameCell& cell);
    /// Shows that a key has hit the cell.
    void explode(const match3::GameCell& cell) const;

private:
    void draw();
    void preDestroy();
    void onCameraMoveStart(events::Event& /*event*/) { moveViews(*top, *bottom); }
    void onCameraMoveEnd(events::Event& /*event*/) { moveViews(*bottom, *top); }
    void moveViews(CellBoundLayer& from, CellBoundLayer& to) const;

    void step(const match3::MotionMoveActionView& action);
    void portalIn(const match3::MotionPortalInAction& action);
    void portalOut(const match3::MotionPortalOutAction& action);
    void finish(const match3::MotionFinishViewAction& action);
    void swallow(const match3::MotionSwallowViewAction& action);
    void portalEffect(const match3::GameStone* stone, const match3::GameCell* portal) const;
    bool isFliped(const match3::GameStone* stone) const;

    match3::FieldTable* _table = nullptr;
    match3::BoardViews* _views = nullptr;
    events::EventDispatcher* _ed = nullptr;
    services::SoundManager* _sounds = nullptr;
    StoneLayer* _stoneLayer = nullptr;

    std::vector<match3::GameCell*> _cells;  // those with a view
};

}  // namespace game::board_view
