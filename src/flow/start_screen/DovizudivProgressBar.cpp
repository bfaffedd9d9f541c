/*
 * Shows the loading progress as a bar that grows and a percent label. setProgress() only stores a
 * target; advanceTime(), called by the juggler, moves the shown value towards it, and
 * updateProgress() carries that value over to the picture and the text. construct() must have run
 * before either value is drawn, because it makes the bar and the label.
 */
#include "flow/start_screen/DovizudivProgressBar.h"

#include <fmt/format.h>

#include "assets/EmbedManager.h"
#include "display/tree/Scenery.h"
#include "flow/start_screen/DovizudivPreloaderEmbedManagerCS.h"
#include "services/scenery/TextStyleHelper.h"

namespace game::flow {

using display::Scale9Image;
using display::TextField;
using Pictures = DovizudivPreloaderEmbedManagerCS;

namespace {

constexpr std::string_view FONT = "PreloaderFont";
// In shares of the whole bar: a frame of 1/60 s adds up to 25 / 60 = 0.42, so the way from 0 to 1
// takes three frames.
constexpr double WIDTHS_PER_SECOND = 25;
// The back is 329 wide and the bar starts at 7, so a full bar ends at 322 and leaves 7 on the
// right too.
constexpr float FULL_WIDTH = 315;

void registerFont() {
    // The font is registered under one name for all bars, so a second bar finds it and skips this.
    if (!TextField::getBitmapFont(FONT)) {
        TextField::registerBitmapFont(assets::EmbedManager::getFont(Pictures::PROGRESS_BAR_FONT), FONT);
    }
}

/// The picture, stretched to the place. Its left and right ends, which are this wide, keep their shape.
Ref<Scale9Image> stretched(const char* path, float ends, const Rectangle& place) {
    const Ref<display::SceneryTexture> texture = Pictures::texture(path);
    // With ends of 24, a texture 100 wide would keep a middle of 52 to stretch.
    const Rectangle middle{ends, 0, texture->width() - 2 * ends, texture->height()};
    const auto image =
        make<Scale9Image>(make<display::Scale9Textures>(texture, middle), DovizudivPreloaderEmbedManagerCS::DETAIL);
    image->setX(place.x);
    image->setY(place.y);
    image->setWidth(place.width);
    image->setHeight(place.height);
    return image;
}

}  // namespace

void DovizudivProgressBar::construct() {
    setName("ProgressBar");
    registerFont();

    addChild(stretched(Pictures::PROGRESS_BAR_BACK, 24, {0, -4, 329, 30}));
    // The width of 0 is only a start; updateProgress() sets the real one.
    _bar = stretched(Pictures::PROGRESS_BAR_BAR, 18, {7, 3, 0, 16});
    addChild(_bar);

    _label = make<TextField>(160, 40, "0", FONT, 32, 0xFFFFFF);
    _label->setX(319);
    _label->setY(-24);
    _label->alignPivot("right", "center");
    _label->setHAlign("right");
    _label->setStyle(services::TextStyleHelper::createGlow(3, 0x5C3718));
    addChild(_label);

    updateProgress();
    display::Scenery::current->juggler.add(this);
}

void DovizudivProgressBar::dispose() {
    DisplayObjectContainer::dispose();
    leaveJuggler();
}

void DovizudivProgressBar::setProgress(double value) {
    value = std::clamp(value, 0.0, 1.0);
    // The comparison is with the value shown, not with the target, so a target that has not been
    // reached yet can still be lowered.
    if (value == 0 || value >= _progress) {
        _newProgress = value;
    }
}

void DovizudivProgressBar::advanceTime(float time) {
    if (_progress != _newProgress) {
        // The target is the upper limit of the step, so a long frame can't overshoot. A target of
        // 0 is below any value shown, and min() then drops the bar to 0 in a single step.
        _progress = std::min(_progress + WIDTHS_PER_SECOND * time, _newProgress);
        updateProgress();
    }
}

/// At 0% nothing is to be seen, because a story may be told before the loading begins.
void DovizudivProgressBar::updateProgress() {
    setAlpha(_progress < 0.01 ? 0 : 1);
    _bar->setWidth(static_cast<float>(_progress) * FULL_WIDTH);
    // The cast cuts off the fraction: 0.999 shows as 99%, so 100% isn't announced early.
    _label->setText(fmt::format("{}%", static_cast<int>(_progress * 100)));
}

}  // namespace game::flow
