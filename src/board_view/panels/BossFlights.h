#pragma once

#include <span>

#include "match3/ai/BossViewActions.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"
#include "platform/geom/Point.h"
#include "platform/tween/Tween.h"

namespace game::match3 {
class BoardViews;
class BossFightSpawnBlockers;
class GameCell;
class GameField;
class GameStone;
class HeroEvent;
}  // namespace game::match3
namespace game::services {
class SoundManager;
}

namespace game::board_view {

class AccrualsEffect;
class FieldWrapper;
class IGameFieldUI;
class PanelFlights;

/// What is thrown on a boss's level: his blockers at the board, and the balls of a streak at the other side.
///
/// The boss takes a blocker in hand when he prepares to throw. He drops it when he is idle again, gives up the throw,
/// rockets start, or the level's dispatcher says "removeIdleForBonusSpawn".
class BossFlights : public Object {
public:
    /// The cell is null for a stone outside the board.
    using Landed = Delegate<void(match3::GameStone*, match3::GameCell*)>;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Throws the blocker in the boss's hand and more of its kind, one at each stone. With an empty hand nothing
    /// happens.
    void showEffectToStoneFromBoss(std::span<match3::GameStone* const> stones, const Landed& updateSpawned);
    /// Flies a combo point between two points of the stage.
    void createComboPointTween(Point startPoint, Point targetPoint, tween::Callback callback);
    /// Removes the blocker from the boss's hand.
    void dropBlocker();

private:
    void initialise();
    void preDestroy();

    void playHeroAnimation(const match3::PlayHeroAnimationAction& action);
    void onHeroAnimation(match3::HeroEvent& event);
    void removeIdleForBonusSpawnHandler(events::Event& event);
    Ref<AccrualsEffect> getFlyForBossSpawn() const;

    void throwBlockers(const match3::ShowEffectToStoneFromBossAction& action);
    void updateSpawn(match3::GameStone* stone, match3::GameCell* cell);
    void showBonusFly(const match3::BossAIBonusFlyToPanelAction& action);

    match3::BoardViews* _views = nullptr;
    match3::GameField* _field = nullptr;
    match3::BossFightSpawnBlockers* _spawner = nullptr;
    events::EventDispatcher* _ed = nullptr;
    services::SoundManager* _sounds = nullptr;
    FieldWrapper* _wrapper = nullptr;
    PanelFlights* _flights = nullptr;
    IGameFieldUI* _ui = nullptr;

    Ref<AccrualsEffect> _bossBlockerObject;
};

}  // namespace game::board_view
