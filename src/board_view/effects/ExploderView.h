#pragma once

#include "platform/base/ClassInfo.h"

namespace game::match3 {
class BoardViews;
class Explosion;
struct ExplodeStoneViewAction;
struct ShowStoneExploisionViewAction;
}  // namespace game::match3

namespace game::board_view {

class EffectKit;
class EffectsLayer;
class StoneLayer;

/// Shows an explosion, in this order: the layers that it peels off its stone, the stone, its effect, and what flies
/// from there to the goals.
class ExploderView : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Whether the explosion got through to the stone itself.
    static bool checkNoBlockers(const match3::Explosion& explosion);

private:
    void initialise();

    void explode(const match3::ShowStoneExploisionViewAction& action);
    void updateStoneView(const match3::Explosion& explosion);
    /// Returns the seconds after which the effect begins.
    float explodeStoneView(const match3::Explosion& explosion);
    void showStoneEffect(const match3::Explosion& explosion);

    void explodeAtOnce(const match3::ExplodeStoneViewAction& action);

    match3::BoardViews* _views = nullptr;
    StoneLayer* _stones = nullptr;
    EffectsLayer* _effects = nullptr;
    EffectKit* _kit = nullptr;
};

}  // namespace game::board_view
