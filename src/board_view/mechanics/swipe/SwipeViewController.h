#pragma once

#include <span>
#include <vector>

#include "display/tree/Sprite.h"
#include "match3/mechanics/swipe/SwipeViewActions.h"
#include "platform/base/ClassInfo.h"
#include "platform/tween/Tween.h"

namespace game::match3 {
class BoardViews;
class FieldTable;
}  // namespace game::match3

namespace game::board_view {

class AlphaWrapperAnimator;
class CursorManager;
class EffectKit;
class StoneLayer;
class StoneWrapper;

/// Draws the path of a swipe: a rope from stone to stone, the path's stones enlarged, and all stones faded that can't
/// join it.
class SwipeViewController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using Stones = std::span<match3::GameStone* const>;

    /// Redraws it all. Without a swipe stone and a list, and with all stones allowed, the board looks as usual. A
    /// `tutorial` path, which nobody's finger draws, changes without pulses and selection effects.
    void updateShowed(const match3::GameStone* swipeStone, Stones list, Stones allowed, bool tutorial = false);

    /// The pieces of rope.
    const display::Sprite& lines() const { return *_lineContainer; }

private:
    void initialise();
    void update(const match3::SwipeUpdateViewAction& action);
    void updateSelect(const match3::GameStone* swipeStone, bool tutorial);
    void drawLine(const match3::GameStone* stone1, const match3::GameStone* stone2);
    void updateScale(StoneWrapper& wrapper, bool isInPath, bool tutorial);

    match3::BoardViews* _views = nullptr;
    match3::FieldTable* _table = nullptr;
    StoneLayer* _stoneLayer = nullptr;
    EffectKit* _kit = nullptr;
    CursorManager* _cursorManager = nullptr;

    const Ref<display::Sprite> _lineContainer = make<display::Sprite>();
    /// The swipe stone that is shown as held.
    const match3::GameStone* _selected = nullptr;
    std::vector<tween::Tween> _pulses;
    /// The animator of the running fade, which ends with it.
    Ref<AlphaWrapperAnimator> _animator;
};

}  // namespace game::board_view
