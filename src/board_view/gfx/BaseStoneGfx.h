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

/// The base of all stone views. Each subclass overrides the calls that concern it.
///
///     view = StoneViewFactory::getView(type);
///     view->init(sounds);
///     StoneViewFactory::update(*view, stone);  // these two again whenever the stone has changed
///     view->beginCreate();
class BaseStoneGfx : public display::Sprite {
public:
    BaseStoneGfx() { setName("StoneGfx"); }
    /// Without this call the view is silent, as copies are.
    void init(services::SoundManager& sounds) { _sounds = &sounds; }
    void dispose() override;

    // Setters. They have no visible effect before beginCreate().

    /// Reads from the stone whatever this kind of view shows.
    virtual void setStone(const match3::GameStone& /*stone*/) {}
    int level() const { return _level; }
    void setLevel(int level) { _level = level; }
    /// Kinds with a layer of their own ignore it.
    void setDefaulLayer(StoneSubLayer layer) { _defaultLayer = layer; }

    virtual void beginCreate() {}
    /// Returns all armatures to the pool; the view shows nothing until it is built again. A second call does nothing.
    virtual void destroy() {}
    /// Another view that shows the same, at the same moment of its animation.
    virtual Ref<BaseStoneGfx> clone() const = 0;

    // Changes that are visible at once

    /// Shows or hides the goal mark, on views that can carry one.
    virtual void updateMark(bool /*value*/) {}
    /// Shows or hides the small twin of a mirrored stone. An existing twin is rebuilt only with `immediately`.
    virtual void updateMirrored(bool /*value*/, bool /*immediately*/) {}
    virtual bool mirrored() const { return false; }
    /// Used to hide the stone under opaque covers.
    virtual void setGfxVisible(bool /*visible*/) {}
    /// Called when the player selects or deselects the stone.
    virtual void setCapture(bool /*captured*/) {}

    // Animations. They return their duration in seconds, or 0 if there is nothing to wait for.

    /// Played when the stone is put on the board in the middle of a move.
    virtual void playCreateAnimation() {}
    virtual void playOnceAnimation() {}
    /// `animId` is a whole name ("superActive") or a suffix ("_active"), depending on the view.
    virtual float playAnimation(std::string_view /*animId*/) { return 0; }
    /// Plays an idle animation, shown now and then while the player doesn't move.
    virtual float playEffect(std::string_view /*nameEffect*/) { return 0; }
    /// Called when a hint points at the stone.
    virtual void onPlayHint() {}
    /// Called when the stone's last cover is gone.
    virtual void blockersRemoved() {}

    // A hit calls, in this order: explodeUpdate(), setFlyEffects(), explode(), setLevel() for one step down,
    // stoneLevel(), explodeDuration().

    /// Takes from the stone what only its hit shows: the colours that a flower has lost, the direction in which a rune
    /// escapes.
    virtual void explodeUpdate(const match3::GameStone& /*stone*/) {}
    virtual void setFlyEffects(std::span<const match3::FlyToPanelData> /*flyEffects*/) {}
    virtual void explode() {}
    /// Sets the stone's remaining level, for views that don't go down step by step.
    virtual void stoneLevel(int /*level*/) {}
    /// Seconds until the hit's animation is over and the view is at rest or gone.
    virtual float explodeDuration() const { return 0; }
    /// Seconds that the view stays after explodeDuration().
    virtual float destroyPause() const { return 0; }
    /// Whether the view's level goes down with the stone's after a hit.
    virtual bool needSetCurrentLevel() const { return true; }
    /// Whether the view moves above all others before it explodes.
    virtual bool explodeOnTopLayer() const { return false; }

    // Queries for StoneWrapper

    virtual StoneSubLayer defaultLayer() const { return StoneSubLayer::Middle; }
    /// Whether the view stays in its first layer, whatever defaultLayer() says later.
    virtual bool isConstantLayer() const { return true; }
    /// Whether the view has to be updated when the level of the stone or of its covers changes.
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
