#pragma once

#include "display/drawing/Quad.h"
#include "display/tree/BaseLayer.h"

namespace game::sample {

/// Shows how a level ended, over a veil that blocks all touches.
class LevelEndCard : public display::BaseLayer {
public:
    LevelEndCard(bool isWon, int score, Delegate<void()> tapped)
        : BaseLayer("level_end"), _isWon(isWon), _score(score), _tapped(std::move(tapped)) {}
    void construct() override;

    void resize(Point stageSize, float scale);

private:
    Ref<Sprite> createCard() const;
    void onTouch(display::Event& event);

    bool _isWon;
    int _score;
    Delegate<void()> _tapped;
    const Ref<display::Quad> _veil = make<display::Quad>(1.0F, 1.0F, 0x1E1206);
    const Ref<Sprite> _middle = make<Sprite>();
};

}  // namespace game::sample
