#pragma once

#include <map>

#include "board_view/effects/ParticleSystems.h"
#include "display/tree/BaseLayer.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {
class BoardViews;
class ConveyorController;
class GameField;
class PlatformController;
class PlatformTrigerStonesController;
struct Carrier;
}  // namespace game::match3

namespace game::board_view {

/// Draws sparkling outlines around platforms and conveyors, in the colour of the stones that set them off. Those whose
/// settings say "glowed" shine once, for a few seconds, when the player hesitates.
class PlatformGlowLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    PlatformGlowLayer() : BaseLayer("layer_platform_glow") { touchable = false; }

    /// Shows the outline until stop(); white for RANDOM.
    void showGlow(const match3::Carrier& carrier, const match3::StoneType* color);
    void stop();
    /// Replaces an earlier order to stop.
    void stopAfter(float seconds);
    /// Whether sparks of that colour are seen; RANDOM stands for white.
    bool isGlowing(const match3::StoneType* color) const;

    const match3::PlatformController& platformController() const { return *_platformController; }

private:
    void populate();
    void preDestroy();
    void onHelpTimers(const match3::HelpTimersAction& action) { runTimer(action.run); }
    void onToggleHints(const match3::ToggleHintsLayerAction& action) { runTimer(action.show); }
    void runTimer(bool run);
    void show();
    /// Whether all buttons and levers that set it off are gone.
    bool isUsedUp(const match3::Carrier& carrier) const;
    const match3::StoneType* colorOf(const match3::Carrier& carrier) const;
    bool inActiveField(match3::Position position) const;

    match3::BoardViews* _views = nullptr;
    match3::PlatformController* _platformController = nullptr;
    match3::ConveyorController* _conveyorController = nullptr;
    match3::PlatformTrigerStonesController* _trigerController = nullptr;
    match3::GameField* _field = nullptr;

    std::map<const match3::StoneType*, ParticleSystems> _systems;  // made on first use
    /// Whether the present glow is the hint, which ends when the board is locked. The glow of a trigger outlasts that.
    bool _isHinting = false;
};

}  // namespace game::board_view
