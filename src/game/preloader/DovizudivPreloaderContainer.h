#pragma once

#include "display/drawing/Image.h"
#include "display/tree/Sprite.h"
#include "game/preloader/DovizudivPreloaderAnimation.h"

namespace game::app {

/// The picture behind the progress bar, and what moves on it. The main menu goes on with it.
class DovizudivPreloaderContainer : public display::Sprite {
public:
    /// Throws std::runtime_error when its pictures are missing.
    void construct() override;
    void dispose() override;

    /// Covers a screen of this size, with the middle of the picture in that of the screen. The longer side decides.
    void resize(float width, float height);

    /// How much larger everything is that isn't the picture itself: phones are small.
    float getAnimationScale() const;

private:
    Ref<display::Image> _back;
    Ref<DovizudivPreloaderAnimation> _animation;
};

}  // namespace game::app
