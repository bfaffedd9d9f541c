#pragma once

#include "board_view/hints/HelpersHand.h"
#include "display/tree/BaseLayer.h"
#include "match3/ai/BossViewActions.h"

namespace game::events {
class EventDispatcher;
}
namespace game::match3 {
class BoardViews;
}

namespace game::board_view {

class EffectsLayer;
class IGameFieldUI;
class ScoreLayer;
class SwipeAutoAnimation;

/// Shows the turns of a boss who plays: the banner, and his paw, which is drawn in this layer. For what bosses throw,
/// see BossFlights.
class BossViews : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    BossViews() : BaseLayer("layer_field_boss") { touchable = false; }

    const HelpersHand& helpersHand() const { return _helpersHand; }

private:
    void initialise();
    void preDestroy() { _helpersHand.stop(); }

    void highlightTargets(const match3::HighlightSpawnTargetCellAction& action);
    void changeHeroes(const match3::ChangeHeroesAction& action);
    void showMove(const match3::BossAIStartMoveStateViewAction& action);
    void hideHand(const match3::BossAIHideHandViewAction& action);
    void showSwipe(const match3::BossAISwipeActionView& action);

    match3::BoardViews* _views = nullptr;
    events::EventDispatcher* _ed = nullptr;
    EffectsLayer* _effects = nullptr;
    ScoreLayer* _scoreLayer = nullptr;
    SwipeAutoAnimation* _swipeAnimator = nullptr;
    IGameFieldUI* _ui = nullptr;

    HelpersHand _helpersHand{*this};
};

}  // namespace game::board_view
