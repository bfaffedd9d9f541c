#pragma once

#include "board_view/effects/EffectAnimation.h"
#include "display/tree/BaseLayer.h"
#include "display/tree/TouchEvent.h"
#include "match3/board/GameField.h"
#include "services/SoundManager.h"

namespace game::board_view {

/// Turns touches into moves: a stone that is dragged, or touched and then its neighbour. Marks the stone that was
/// touched.
///
/// Hears touches only while the player may play, except that they end.
class InteractiveStoneLayer : public display::BaseLayer {
public:
    /// A stone is to be moved.
    Delegate<void(match3::GameStone*, const match3::Direction*)> onDrag;

    /// In pixels of the screen.
    static constexpr float SHORTEST_DRAG = 20;

    InteractiveStoneLayer(match3::GameField& field, services::SoundManager& sounds);
    void construct() override;
    void dispose() override;

    void removeSelection();

private:
    void onStageTouch(display::Event& event);
    match3::GameCell* cellAt(const display::Touch& touch) const;
    void onMouseDown(match3::GameCell* target, Point point);
    void onMouseMoved(Point point);
    void select(match3::GameCell* target);
    void dispatchMoveEvent(const match3::Direction* direction);
    const match3::Direction* getClickDirection(const match3::GameCell* target) const;

    match3::GameField& _field;
    services::SoundManager& _sounds;

    match3::GameCell* _selected = nullptr;
    std::optional<Point> _dragStart;
    Ref<EffectAnimation> _selecter;
};

}  // namespace game::board_view
