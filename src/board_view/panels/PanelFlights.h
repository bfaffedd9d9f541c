#pragma once

#include <map>

#include "board_view/panels/BezierAnimator.h"
#include "display/tree/Sprite.h"
#include "match3/explosions/FlyToPanelData.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"
#include "platform/tween/Tween.h"

namespace game::match3 {
class BoardViews;
class BossAIController;
class BossFightController;
class GameField;
class GameTimeline;
class LevelCompleteController;
struct FieldBuilderDO;
}  // namespace game::match3
namespace game::services {
class SoundManager;
}

namespace game::board_view {

class FieldWrapper;
class IGameFieldUI;

/// The parameters of PanelFlights::createStarTween().
struct StarFlight {
    /// The object that flies; a star if null.
    Ref<display::DisplayObject> effect = nullptr;
    float speed = 1;
    /// The flight's seconds. If 0, they follow from the distance and the speed.
    float duration = 0;
    /// The scale at the end of the flight.
    float scale = 1;
    float alpha = 1;
    bool autoRotate = false;
    /// Whether it flies in the wide arc of a boss's throw.
    bool bossAngle = false;
    tween::Callback landed = {};
};

/// All that flies between the board and the panels. Points are those of the stage.
///
/// A goal's counter goes down as its pieces arrive. When the board is at rest and the last of them is there, it is set
/// to what the rules have counted, because not all that counts flies.
class PanelFlights : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Flies along an arc, accelerating. Returns the seconds that the flight takes.
    float createStarTween(Point startPoint, Point targetPoint, StarFlight flight);
    /// Flies a star from the moves panel to the stone.
    void showStarFromPanel(const match3::GameStone& stone, float seconds);
    void showEffectToPanel(const match3::FlyToPanelData& data);
    /// Flies the effect straight from its current position, in half a second, and then returns it to the pool.
    void createEffectTweenToPanel(const Ref<display::DisplayObject>& effect, Point targetPoint,
                                  tween::Callback onComplete);
    void playBlinkEffect(Point point);
    /// Shows a hit on the boss at this point.
    void showDamageEffect(Point point);

    /// Cancels all flights; none of them arrives.
    void killAllEffects();

    /// Seconds that a flight takes along a curve of this length.
    static float getDuration(float distance, float speed);
    /// The scale at which an object in flight is as large as on the board.
    float boardScale() const;
    /// Claps, unless a praise or another clap is being heard.
    void playBossClapSound();

private:
    void initialise();
    void preDestroy();

    void showFlyToPanel(const match3::ShowFlyToPanelAction& action);
    void delayFlying(const match3::FlyToPanelData& data);
    void showEffectToBossPanel(const match3::FlyToPanelData& data);
    void showEffectToBossAIPanel(const match3::FlyToPanelData& data);
    void flyFromStone(const match3::FlyToPanelData& data, Point targetPoint, StarFlight flight);
    void showPosterFly(const match3::PosterFlyAction& action);
    void posterToPanelCompleteAndBlink(Point targetPoint, bool isPlayers);
    void playHero(const Ref<Object>& state);
    void decreaseCounter(const match3::LevelRequirement& goal);
    void onCascadeComplete(events::Event& event);
    void updateIfSettled(const match3::LevelRequirement& goal);

    Ref<BezierAnimator> launch(const Ref<display::DisplayObject>& effect, Point start, Point middle, Point target);
    void completeStarTween(const BezierAnimator& animator);

    match3::BoardViews* _views = nullptr;
    match3::GameField* _field = nullptr;
    match3::GameTimeline* _timeline = nullptr;
    match3::FieldBuilderDO* _builderDO = nullptr;
    events::EventDispatcher* _ed = nullptr;
    services::SoundManager* _sounds = nullptr;
    FieldWrapper* _wrapper = nullptr;
    IGameFieldUI* _ui = nullptr;
    match3::BossFightController* _bossFightController = nullptr;
    match3::BossAIController* _bossAIController = nullptr;
    match3::LevelCompleteController* _lCController = nullptr;

    const Ref<display::Sprite> _targetLayer = make<display::Sprite>();
    std::vector<Ref<BezierAnimator>> _currentAnimations;
    /// Pieces that fly to each goal, or are about to.
    std::map<const match3::LevelRequirement*, int> _underWay;
};

}  // namespace game::board_view
