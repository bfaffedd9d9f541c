#pragma once

#include "board_view/effects/EffectAnimation.h"
#include "display/tree/BaseLayer.h"
#include "display/tree/TouchEvent.h"
#include "match3/board/GameField.h"
#include "services/SoundManager.h"

namespace game::match3 {
class GameTimeline;
}

namespace game::board_view {

/// Turns touches into moves: a stone that is dragged, or touched and then its neighbour. Marks the stone that was
/// touched.
///
/// Hears touches only while the player may play, except that they end.
class InteractiveStoneLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// In pixels of the screen.
    static constexpr float SHORTEST_DRAG = 20;

    InteractiveStoneLayer() : BaseLayer("layer_field_selected") {}
    void dispose() override;

    void removeSelection();

private:
    void initialise();
    void onStageTouch(display::Event& event);
    match3::GameCell* cellAt(const display::Touch& touch) const;
    void onMouseDown(match3::GameCell* target, Point point);
    void onMouseMoved(Point point);
    void select(match3::GameCell* target);
    void dispatchMoveEvent(const match3::Direction* direction);
    const match3::Direction* getClickDirection(const match3::GameCell* target) const;

    match3::GameField* _field = nullptr;
    match3::GameTimeline* _timeline = nullptr;
    services::SoundManager* _sounds = nullptr;

    match3::GameCell* _selected = nullptr;
    std::optional<Point> _dragStart;
    Ref<EffectAnimation> _selecter;
};

}  // namespace game::board_view
