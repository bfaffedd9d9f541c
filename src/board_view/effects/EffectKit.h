// What every effect works with. An effect is a function over this kit (see effectRegistry.h) and keeps nothing itself,
// so any number of them can run at once.
#pragma once

#include "board_view/effects/EffectAnimation.h"
#include "board_view/effects/EffectMovedLayer.h"
#include "match3/board/Position.h"
#include "platform/base/ClassInfo.h"
#include "platform/tween/Delayed.h"

namespace game::match3 {
class CharacterController;
class Direction;
class EffectsConfiguration;
class Explosion;
class GameField;
class GameStone;
class LevelCompleteController;
class ScoreController;
class StoneType;
}  // namespace game::match3
namespace game::services {
class SoundManager;
}

namespace game::board_view {

class BonusLollipopLayer;
class BossFlights;
class CellsLayer;
class ColumnLayer;
class EffectsLayer;
class FieldWrapper;
class IceLayer;
class IGameFieldUI;
class PanelFlights;
class StartBoostersView;
class PlatformGlowLayer;
class StoneLayer;
struct BoardLook;
struct ExplodeForces;

match3::Position cellOf(const match3::GameStone& stone);
/// The middle of the stone's cell.
Point pointOf(const match3::GameStone& stone);
/// The centre of the explosion's stone; two bonuses that merge explode between them.
Point getExplosionPoint(const match3::Explosion& explosion);

/// The kind if there are clips for it, else the other one. Most clips only exist for the colours.
const match3::StoneType* colorOr(const match3::StoneType* kind, const match3::StoneType* otherwise);
const match3::StoneType* anyColor();

/// A point of the stage, given in fractions of its width and height.
Point onStage(float x, float y);
/// The middle of the stage's left or right edge, chosen at random.
Point eitherSideOfStage();

/// Where an effect on a cell is shown, and how.
struct CellEffect {
    match3::Position cell;
    int level = 1;
    const match3::Direction* direction = nullptr;
};

class EffectKit : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using Clip = Ref<EffectAnimation>;
    static constexpr int ON_TOP = EffectMovedLayer::ON_TOP;
    static constexpr int BENEATH = EffectMovedLayer::BENEATH;

    void dispose() override;

    // Clips that play once and remove themselves. They lie among the stone effects unless a layer is named.

    /// Plays a clip in the middle of a cell, and ties it to that cell; the cell may lie beyond the board.
    Clip showExplosion(match3::Position cell, std::string_view assetId, int depth = ON_TOP);
    Clip showExplosion(EffectMovedLayer& layer, match3::Position cell, std::string_view assetId, int depth = ON_TOP,
                       bool removeView = false);
    /// Plays a clip at any point of the board.
    Clip showEffect(std::string_view assetId, Point point, int depth = ON_TOP);

    /// A clip that stays until it is cleaned: for one of effectTweens.h, which places it, moves it and cleans it.
    Clip showExplosionClip(std::string_view assetId, int depth = ON_TOP);
    Clip showExplosionClip(display::DisplayObjectContainer& layer, std::string_view assetId, int depth = ON_TOP);

    /// The container for clips that come from the panels. Its content is disposed with the level.
    display::DisplayObjectContainer& overPanels();
    /// Converts a board point to the coordinates of overPanels().
    Point toOverPanels(Point point);

    void playSound(std::string_view id) const;
    /// How far the cascade has come; 0 for the move's first match.
    int comboCount() const;
    const ExplodeForces& forces() const;

    /// Schedules a later step of an effect. It doesn't run once the level has ended, so it may refer to the kit, to
    /// explosions and to stones. Views of stones may be gone by then: ask for them again.
    template <std::invocable Step>
    void after(float seconds, Step step) {
        tween::Delayed::call(seconds, this, std::move(step));
    }

    EffectsLayer* layers = nullptr;
    BonusLollipopLayer* lollipopLayer = nullptr;
    StoneLayer* stones = nullptr;
    CellsLayer* grid = nullptr;
    IceLayer* ice = nullptr;
    ColumnLayer* columns = nullptr;
    FieldWrapper* fieldWrapper = nullptr;
    PanelFlights* flights = nullptr;
    BossFlights* bossFlights = nullptr;
    StartBoostersView* startBoosters = nullptr;
    PlatformGlowLayer* platformGlow = nullptr;
    /// Effects must not change these two.
    match3::GameField* field = nullptr;
    match3::LevelCompleteController* judge = nullptr;
    /// The durations for which the rules wait.
    match3::EffectsConfiguration* times = nullptr;
    match3::CharacterController* character = nullptr;

private:
    IGameFieldUI* _ui = nullptr;
    Ref<display::Sprite> _overPanels;
    services::SoundManager* _sounds = nullptr;
    match3::ScoreController* _scores = nullptr;
    BoardLook* _look = nullptr;
};

}  // namespace game::board_view
