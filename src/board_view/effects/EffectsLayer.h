#pragma once

#include "board_view/effects/PeelEffects.h"
#include "match3/mechanics/ink/InkViewActions.h"

namespace game::events {
class EventDispatcher;
}  // namespace game::events
namespace game::match3 {
class BoardViews;
class ConcreteEffect;
struct CombineStoneAction;
struct PlayConcrateEffectAction;
struct ShowEffectAnimationAction;
struct ShowStoneStartEffectAction;
}  // namespace game::match3

namespace game::board_view {

class EffectEvent;

/// Owns the layers in which effects are drawn, and starts the effect that goes with an id (see effectRegistry.h). When
/// things explode is up to the rules: what is shown here fits into their times.
class EffectsLayer : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    // From bottom to top. FieldWrapper inserts them among its layers: the first under the stones, the second just over
    // them, the others over the board's border too.
    const Ref<EffectMovedLayer> cellEffects = make<EffectMovedLayer>("layer_field_effects_cells");
    const Ref<EffectMovedLayer> blockerEffects = make<EffectMovedLayer>("layer_field_effects_blocker");
    const Ref<EffectMovedLayer> stoneEffects = make<EffectMovedLayer>("layer_field_effects_stones");
    const Ref<display::BaseLayer> overStoneEffects = make<display::BaseLayer>("layer_field_effects_over_stones");
    const Ref<display::BaseLayer> posterEffects = make<display::BaseLayer>("layer_field_effects_posters");

    /// Shows the effects of the layers that the explosion took off its stone, one after the other.
    void showPrepareEffects(const match3::Explosion& explosion);
    /// Shows the effect of the stone itself, or of the bonus that it carries.
    void showStoneEffect(const match3::Explosion& explosion);
    /// Shows an effect on a cell.
    void showConcreteEffect(const match3::ConcreteEffect* effect, int posX, int posY, int level = 1,
                            const match3::Direction* direction = nullptr);

    /// A blot of ink marks the stone for a while.
    void highlightSpawnTargetCell(const match3::GameStone& stone);
    /// The glow that announces a bonus from the boss ends.
    void removeIdleForBonusSpawn();

private:
    void initialise();
    void preDestroy();
    void onShowEffectEvent(EffectEvent& event);
    void playPrepareEffect(const match3::Explosion& explosion, size_t index, float prepeareDelay);

    // Handlers of view actions; see match3::ViewActions
    void showStoneStartEffect(const match3::ShowStoneStartEffectAction& action);
    void playConcreteEffect(const match3::PlayConcrateEffectAction& action);
    void showEffectAnimation(const match3::ShowEffectAnimationAction& action);
    void combineTween(const match3::CombineStoneAction& action);
    void showInkEffectToCell(const match3::InkwellSpawnInkViewAction& action);

    match3::BoardViews* _views = nullptr;
    events::EventDispatcher* _ed = nullptr;
    EffectKit* _kit = nullptr;
    PeelEffects _peels;
};

}  // namespace game::board_view
