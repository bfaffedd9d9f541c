/*
 * Lays a dark, three-quarters opaque veil and a white text over the stage. construct() builds the
 * tree and fits it once, and a GAME_RESIZE from the resizer runs the same fitting again. Closing
 * by tap is optional: until closeOnTap() is called, this class adds no touch listener and the
 * layer stays.
 */
#include "game/start/NativeErrorLayer.h"

#include <algorithm>

#include "display/drawing/Color.h"
#include "display/tree/Stage.h"
#include "display/tree/TouchEvent.h"
#include "display/tree/TouchPhase.h"

namespace game::app {

NativeErrorLayer::NativeErrorLayer(std::string_view text, shell::GameResizer& resizer)
    : BaseLayer("NativeError"),
      _resizer(resizer),
      _veil(make<display::Quad>(1.0F, 1.0F, display::Color::BLACK)),
      _message(
          make<display::TextField>(1.0F, 1.0F, text, display::TextField::FALLBACK_FONT, 1.0F, display::Color::WHITE)) {}

void NativeErrorLayer::construct() {
    BaseLayer::construct();
    _veil->setAlpha(0.75F);
    addChild(_veil);
    addChild(_message);
    fitToStage();
    _resizer.addEventListener(shell::GameResizer::GAME_RESIZE, {this, &NativeErrorLayer::onResize});
}

void NativeErrorLayer::closeOnTap(Delegate<void()> onClosed) {
    _onClosed = std::move(onClosed);
    addEventListener(display::TouchEvent::TOUCH, {this, &NativeErrorLayer::onTouch});
}

void NativeErrorLayer::onTouch(display::TouchEvent& event) {
    if (event.getTouch(this, display::TouchPhase::ENDED)) {
        removeFromParent(true);
        _onClosed();
    }
}

void NativeErrorLayer::fitToStage() {
    constexpr float MARGIN = 0.1F;
    const auto width = static_cast<float>(display::Stage::globalStage->stageWidth);
    const auto height = static_cast<float>(display::Stage::globalStage->stageHeight);
    _veil->setWidth(width);
    _veil->setHeight(height);
    _message->setX(width * MARGIN);
    // The text leaves a tenth of the width free on both sides: at a width of 1000 it starts at 100
    // and is 800 wide.
    _message->setWidth(width * (1 - 2 * MARGIN));
    _message->setHeight(height);
    // Taken from the shorter side, so turning the screen keeps the size: 1920 by 1080 and 1080 by
    // 1920 both give 60.
    _message->setFontSize(std::min(width, height) / 18);
}

}  // namespace game::app
