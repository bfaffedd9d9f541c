#pragma once

#include "board_view/effects/EffectAnimation.h"
#include "display/tree/BaseLayer.h"
#include "match3/explosions/Explosion.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"
#include "services/SoundManager.h"

namespace game::match3 {
class BoardViews;
class EffectsConfiguration;
class ScoreController;
}  // namespace game::match3

namespace game::board_view {

/// Shows and sounds what explodes. When things explode is up to the rules (see match3::EffectsConfiguration): what is
/// shown here fits into their times.
class EffectsLayer : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    // Where the board's view puts them: over the ground, and over the stones.
    const Ref<display::BaseLayer> cellEffects = make<display::BaseLayer>("layer_field_effects_cells");
    const Ref<display::BaseLayer> stoneEffects = make<display::BaseLayer>("layer_field_effects_stones");

    /// Flies from what causes the explosion to where it happens.
    void showStoneStartEffect(const match3::ShowStoneStartEffectAction& action);
    /// Of the stone itself and the bonus that it carries.
    void showStoneEffect(const match3::Explosion& explosion);
    /// Of the layers that the explosion took off the stone, one after the other.
    void showPrepareEffects(const match3::Explosion& explosion);
    /// Of the cell.
    void showConcreteEffect(const match3::Explosion& explosion);

private:
    void initialise();

    struct StoneEffect;
    static const StoneEffect* find(const match3::ExplosionEffect* effect);

    Ref<EffectAnimation> show(display::BaseLayer& layer, std::string_view id, Point point, double rotation = 0);
    void showLines(const match3::Explosion& explosion, const StoneEffect& effect);
    void showFlash(const match3::Explosion& explosion);
    void soundStone(const match3::Explosion& explosion);

    match3::BoardViews* _views = nullptr;
    services::SoundManager* _sounds = nullptr;
    match3::EffectsConfiguration* _times = nullptr;
    match3::ScoreController* _scores = nullptr;
};

}  // namespace game::board_view
