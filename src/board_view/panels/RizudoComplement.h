#pragma once

#include "board_view/graphics/ArmaturePoolObject.h"
#include "display/tree/Sprite.h"

namespace game::board_view {

/// A word of praise that springs up, shines and disappears.
class RizudoComplement : public display::Sprite {
public:
    /// The text, which may be null, moves with the animation.
    explicit RizudoComplement(Ref<DisplayObject> text) : _text(std::move(text)) {}
    void construct() override;
    void dispose() override;

    /// Plays from the beginning. At the end it leaves its parent, and can be played again.
    void play();

private:
    void onComplete() { removeFromParent(); }

    Ref<DisplayObject> _text;
    ArmaturePoolObject _clip;
};

}  // namespace game::board_view
