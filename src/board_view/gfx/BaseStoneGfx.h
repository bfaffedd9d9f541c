#pragma once

#include <span>

#include "board_view/gfx/StoneSubLayer.h"
#include "display/tree/Sprite.h"

namespace game::match3 {
class GameStone;
struct FlyToPanelData;
}  // namespace game::match3

namespace game::services {
class SoundManager;
}

namespace game::board_view {

/// How a stone looks, and all that the board may ask of that. Each kind answers what concerns it.
///
///     view = StoneViewFactory::getView(type);
///     view->init(sounds);
///     StoneViewFactory::update(*view, stone);  // these two again whenever the stone has changed
///     view->beginCreate();
class BaseStoneGfx : public display::Sprite {
public:
    BaseStoneGfx() { setName("StoneGfx"); }
    /// Without it the view is silent, as copies are.
    void init(services::SoundManager& sounds) { _sounds = &sounds; }
    void dispose() override;

    // What it is told. Nothing of that is seen before beginCreate().

    /// Takes from the stone whatever its kind of view shows.
    virtual void setStone(const match3::GameStone& /*stone*/) {}
    int level() const { return _level; }
    void setLevel(int level) { _level = level; }
    /// Kinds with a layer of their own ignore it.
    void setDefaulLayer(StoneSubLayer layer) { _defaultLayer = layer; }

    virtual void beginCreate() {}
    /// Gives back all its figures, and shows nothing until it is built again. A second time does nothing.
    virtual void destroy() {}
    /// Another view that shows the same, at the same moment of its animation.
    virtual Ref<BaseStoneGfx> clone() const = 0;

    // What is seen at once

    /// The sign of a goal, on the kinds that can carry one.
    virtual void updateMark(bool /*value*/) {}
    /// The small twin of a mirrored stone. One that is there already is made anew only with `immediately`.
    virtual void updateMirrored(bool /*value*/, bool /*immediately*/) {}
    virtual bool mirrored() const { return false; }
    /// Covers that can't be seen through hide it.
    virtual void setGfxVisible(bool /*visible*/) {}
    /// The player has chosen it, or lets it go.
    virtual void setCapture(bool /*captured*/) {}

    // What it plays. The results are seconds, and 0 where there is nothing to wait for.

    /// It is put on the board in the middle of a move.
    virtual void playCreateAnimation() {}
    virtual void playOnceAnimation() {}
    /// A whole name ("superActive") or an ending ("_active"), as the kind understands it.
    virtual float playAnimation(std::string_view /*animId*/) { return 0; }
    /// What it does now and then while nobody moves.
    virtual float playEffect(std::string_view /*nameEffect*/) { return 0; }
    /// A hint points at it.
    virtual void onPlayHint() {}
    /// The last of what covered it is gone.
    virtual void blockersRemoved() {}

    // A hit, in this order: explodeUpdate(), setFlyEffects(), explode(), setLevel() for one step down, stoneLevel(),
    // explodeDuration().

    /// Takes from the stone what only its hit shows: the colours that a flower has lost, the way a rune escapes.
    virtual void explodeUpdate(const match3::GameStone& /*stone*/) {}
    virtual void setFlyEffects(std::span<const match3::FlyToPanelData> /*flyEffects*/) {}
    virtual void explode() {}
    /// What is left of the stone, for views that don't go down step by step.
    virtual void stoneLevel(int /*level*/) {}
    /// Seconds until it stands there again or is gone.
    virtual float explodeDuration() const { return 0; }
    /// Seconds that it stays beyond those.
    virtual float destroyPause() const { return 0; }
    /// Whether its level is to go down with the stone's after a hit.
    virtual bool needSetCurrentLevel() const { return true; }
    /// Goes over all others before it explodes.
    virtual bool explodeOnTopLayer() const { return false; }

    // What its wrapper has to know

    virtual StoneSubLayer defaultLayer() const { return StoneSubLayer::Middle; }
    /// Whether it stays in the layer in which it began, whatever defaultLayer() says later.
    virtual bool isConstantLayer() const { return true; }
    /// Whether it has to be updated when the stone's level changes, or that of its covers.
    virtual bool updateByLevel() const { return false; }
    virtual bool updateByBlockersLevel() const { return false; }

protected:
    void playSound(std::string_view id) const;
    /// Whether one of the flights goes to a goal of that type.
    static bool isFlyStone(std::span<const match3::FlyToPanelData> flyEffects, std::string_view requirementType);

    StoneSubLayer _defaultLayer = StoneSubLayer::Middle;

private:
    services::SoundManager* _sounds = nullptr;
    int _level = 0;
};

}  // namespace game::board_view
