/*
 * Fits the loading screen's background and the animation over it to the screen. Both are centred
 * on this sprite's origin, so resize() needs only one scale and the middle of the screen, and then
 * tells the animation its layout and the hen's corner. construct() has to come first.
 */
#include "flow/start_screen/DovizudivPreloaderContainer.h"

#include "flow/start_screen/DovizudivPreloaderEmbedManagerCS.h"
#include "shell/config/ApplicationConfig.h"

namespace game::flow {

using Pictures = DovizudivPreloaderEmbedManagerCS;

namespace {

constexpr float BACK_WIDTH = 2048;  // pixels; all that moves is placed by them, also where the picture is missing

}  // namespace

void DovizudivPreloaderContainer::construct() {
    _back = make<display::Image>(Pictures::texture(Pictures::PRELOADER_BACK));
    _back->alignPivot();
    addChild(_back);
    _animation = make<DovizudivPreloaderAnimation>();
    _animation->setScale(getAnimationScale());
    addChild(_animation);
}

void DovizudivPreloaderContainer::dispose() {
    if (_back) {
        _back->texture()->dispose();
    }
    Sprite::dispose();
}

float DovizudivPreloaderContainer::getAnimationScale() const {
    return shell::ApplicationConfig::getInstance().isMobile() ? 2 : 1;
}

void DovizudivPreloaderContainer::resize(float width, float height) {
    const float scale = std::max(width, height) / BACK_WIDTH;
    setScale(scale);
    setX(width / 2);
    setY(height / 2);
    // A square screen counts as wide.
    _animation->play(width < height ? DovizudivPreloaderAnimation::VERTICAL : DovizudivPreloaderAnimation::HORIZONTAL);
    // Undoes both scales for the hen. At 1024 by 768 the scale is 0.5; with an animation scale of
    // 2 the corner is (512, 384), with 1 it is (1024, 768).
    const float units = scale * getAnimationScale();
    _animation->alignHen(width / 2 / units, height / 2 / units);
}

}  // namespace game::flow
