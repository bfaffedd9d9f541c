#pragma once

#include <array>

#include "board_view/gfx/BaseStoneGfx.h"
#include "board_view/gfx/StoneBlockerGfx.h"
#include "board_view/stones/IWrapperAnimator.h"
#include "match3/timeline/PathItem.h"

namespace game::match3 {
class StoneEffect;
class StoneType;
}  // namespace game::match3

namespace game::board_view {

class StoneLayer;

/// One stone on the screen. It keeps the stone's view and those of its blockers in step with the stone, and holds
/// whatever moves it at the moment.
class StoneWrapper : public display::Sprite {
public:
    StoneWrapper(const match3::GameStone& stone, StoneLayer& layer, services::SoundManager& sounds)
        : _stone(stone), _layer(layer), _sounds(sounds) {}
    void construct() override;
    void dispose() override;

    const match3::GameStone& stone() const { return _stone; }
    /// The type and effect that are currently shown.
    const match3::StoneType* stoneType() const { return _shown.type; }
    const match3::StoneEffect* stoneEffect() const { return _shown.effect; }
    /// Null while the stone has no visible type.
    BaseStoneGfx* view() const { return _view.get(); }
    StoneSubLayer defaultLayer() const { return _view ? _view->defaultLayer() : StoneSubLayer::Middle; }

    /// Updates the view to the stone's current state, and moves its blockers' views one step towards theirs.
    void update();
    void updateMirrored();
    /// Hides the stone under opaque blockers.
    void updateGfxVisible();

    /// Shows a hit on the stone; byStep lets its view lose one level only, however many the stone has lost by now.
    /// Returns the duration in seconds. Then the wrapper of a stone that is destroyed leaves the board.
    float explode(bool byStep, std::span<const match3::FlyToPanelData> flyEffects);
    bool explodeOnTopLayer() const { return _view && _view->explodeOnTopLayer(); }

    // Forwarded to the view, if there is one

    void playCreateAnimation() { toView(&BaseStoneGfx::playCreateAnimation); }
    void playOnceAnimation() { toView(&BaseStoneGfx::playOnceAnimation); }
    void blockersRemoved() { toView(&BaseStoneGfx::blockersRemoved); }
    void setCapture(bool selected) { toView(&BaseStoneGfx::setCapture, selected); }
    void setGfxVisible(bool isShow) { toView(&BaseStoneGfx::setGfxVisible, isShow); }
    Ref<BaseStoneGfx> clone() const { return _view ? _view->clone() : nullptr; }

    // Blockers. Their views lie in layers of their own, on the stone's cell.

    /// Null if no blocker of this kind is shown.
    StoneBlockerGfx* getBlocker(Blocker kind) const { return _blockers[static_cast<size_t>(kind)].get(); }
    /// The level that is shown, which may lag behind the stone's.
    int getBlockerLevel(Blocker kind) const;
    int blockersLevel() const;
    /// Shows one hit.
    void blockerExplode(Blocker kind);
    void playBlockerCreateAnimation(Blocker kind);
    void playBlockersActiveAnimation(Blocker kind);
    void setBlockersVisible(bool isVisible);
    /// Shows or hides the stone together with its blockers.
    void setVisibleEx(bool isVisible);

    // Moving

    Point position() const { return {x(), y()}; }
    void setPosition(Point point);

    IWrapperAnimator* currentAnimator() const { return _currentAnimator.get(); }
    /// Finishes the previous animator.
    void setCurrentAnimator(Ref<IWrapperAnimator> animator);
    /// Finishes its animator and its tweens, so that no two of them move it at once.
    void stopMoving();

    // Through a teleport: a copy goes in where the stone was, while the stone comes out at the target.

    /// With `clipped`, the stone and its copy are each cut at the edge of their cell.
    void createFakeTeleportView(const match3::PathItem& target, bool clipped);
    /// The progress through the teleport, from 0 to 1.
    void setTeleportEffect(float progress);
    void completeTeleportEffect();
    BaseStoneGfx* fakeView() const { return _fakeView.get(); }

private:
    /// The stone's state when its view was last built.
    struct Shown {
        const match3::StoneType* type = nullptr;
        const match3::StoneEffect* effect = nullptr;
        int level = 0;
        int blockersLevel = 0;
        bool mirrored = false;
    };

    template <class... Arguments>
    void toView(void (BaseStoneGfx::*operation)(Arguments...), Arguments... arguments) {
        if (_view) {
            (*_view.*operation)(arguments...);
        }
    }

    bool isViewOutdated() const;
    void updateView();
    void updateComponents();
    void updateLayer();
    void updateBlocker(Blocker kind, int level);
    void removeBlocker(Blocker kind);
    void onExplodeComplete();
    void leaveStoneLayerIfDestroyed();

    const match3::GameStone& _stone;
    StoneLayer& _layer;
    services::SoundManager& _sounds;

    Ref<BaseStoneGfx> _view;
    std::array<Ref<StoneBlockerGfx>, BLOCKERS.size()> _blockers;
    Shown _shown;
    bool _mark = false;
    bool _updateMirror = false;  // the mirrored twin must be rebuilt
    Ref<IWrapperAnimator> _currentAnimator;

    Ref<BaseStoneGfx> _fakeView;
    bool _clipped = false;
    Point _inTeleportStart;
    const match3::Direction* _teleportInDirection = nullptr;
    const match3::Direction* _teleportOutDirection = nullptr;
};

}  // namespace game::board_view
