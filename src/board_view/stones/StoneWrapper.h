#pragma once

#include <array>

#include "board_view/gfx/BaseStoneGfx.h"
#include "board_view/gfx/StoneBlockerGfx.h"
#include "board_view/stones/TweenAnimator.h"
#include "match3/timeline/PathItem.h"
#include "platform/geom/Point.h"

namespace game::board_view {

class StoneLayer;

/// One stone on the screen: its view, what covers it, and whatever moves it at the moment.
class StoneWrapper : public display::Sprite {
public:
    StoneWrapper(const match3::GameStone& stone, StoneLayer& layer) : _stone(stone), _layer(layer) {}
    void construct() override;
    void dispose() override;

    const match3::GameStone& stone() const { return _stone; }
    BaseStoneGfx* view() const { return _view.get(); }

    /// Shows what the stone is now.
    void update();
    /// The stone was hit. Returns the seconds that this takes to be seen; what is left of the stone then stands there.
    float explode();

    Point position() const { return {x(), y()}; }
    void setPosition(Point point);

    TweenAnimator* currentAnimator() const { return _currentAnimator.get(); }
    /// Finishes the one before.
    void setCurrentAnimator(Ref<TweenAnimator> animator);

    // Through a teleport: a copy goes in while the stone comes out at the place to which it was moved.

    void createFakeTeleportView(const match3::PathItem& target);
    /// How far it is through, from 0 to 1.
    void setTeleportEffect(float progress);
    void completeTeleportEffect();

private:
    void updateView();
    void updateBlockers();
    void onExplodeComplete();

    const match3::GameStone& _stone;
    StoneLayer& _layer;
    Ref<BaseStoneGfx> _view;
    std::array<Ref<StoneBlockerGfx>, 4> _blockers;  // null where there is none of the kind
    Ref<TweenAnimator> _currentAnimator;

    Ref<BaseStoneGfx> _fakeView;
    Point _inTeleportStart;
    const match3::Direction* _teleportInDirection = nullptr;
    const match3::Direction* _teleportOutDirection = nullptr;
};

}  // namespace game::board_view
