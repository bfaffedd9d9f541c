#pragma once

#include "board_view/effects/EffectsLayer.h"
#include "board_view/stones/StoneLayer.h"

namespace game::board_view {

class FieldWrapper;

/// What is seen of an explosion, in its order: the layers that it peels off its stone, the stone, its effect.
class ExploderView : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void explode(const match3::ShowStoneExploisionViewAction& action);
    /// The stones of a match slide into the bonus that they earned.
    void combine(const match3::CombineStoneAction& action);
    /// A bonus, or another stone that comes into being on the board.
    void createStone(const match3::CreateStoneWrapper& action);

private:
    void initialise();
    /// Returns after which time the effect begins.
    float explodeStoneView(const match3::Explosion& explosion);

    match3::BoardViews* _views = nullptr;
    match3::GameField* _field = nullptr;
    FieldWrapper* _wrapper = nullptr;
    StoneLayer* _stones = nullptr;
    EffectsLayer* _effects = nullptr;
};

}  // namespace game::board_view
