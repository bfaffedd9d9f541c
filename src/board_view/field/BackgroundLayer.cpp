/*
 * Draws the board's background picture and hands out pieces of it to cover other layers. Both
 * resizeBack() and copyTo() work from the same stored place, so pieces line up with the picture
 * behind them once resizeBack() has run.
 */
#include "board_view/field/BackgroundLayer.h"

#include "board_view/createGraphics.h"
#include "board_view/field/stamps.h"

namespace game::board_view {

const ClassInfo& BackgroundLayer::info() {
    static const ClassInfo info = ClassInfo::of<BackgroundLayer, BaseLayer>("board_view.field.BackgroundLayer")
                                      .inject(&BackgroundLayer::_look)
                                      .postConstruct(&BackgroundLayer::initBackground);
    return info;
}

void BackgroundLayer::initBackground() {
    _image = make<display::Image>(_look->background);
    addChild(_back);
}

void BackgroundLayer::resizeBack(const Rectangle& stage) {
    const Point native{_image->nativeWidth(), _image->nativeHeight()};
    // The larger ratio lets both sides reach: an 800 x 600 picture on a 1000 x 500 stage grows by
    // 1.25 to 1000 x 750.
    const Point size = native * std::max(stage.width / native.x, stage.height / native.y);
    _place = {stage.right() - size.x, stage.bottom() - size.y, size.x, size.y};
    _back->reset();
    copyTo(*_back, _place);
}

void BackgroundLayer::copyTo(display::QuadBatch& batch, const Rectangle& place) const {
    stamp(batch, *_image, _place, place);
}

}  // namespace game::board_view
