#pragma once

#include "display/drawing/Image.h"
#include "display/tree/Sprite.h"
#include "flow/start_screen/DovizudivPreloaderAnimation.h"

namespace game::flow {

/// The picture behind the progress bar, and what moves on it. The main menu keeps showing it.
class DovizudivPreloaderContainer : public display::Sprite {
public:
    void construct() override;
    void dispose() override;

    /// Covers a screen of this size, with the picture centred. The longer side decides.
    void resize(float width, float height);

    /// The extra scale of everything but the picture itself, for small phone screens.
    float getAnimationScale() const;

private:
    Ref<display::Image> _back;
    Ref<DovizudivPreloaderAnimation> _animation;
};

}  // namespace game::flow
