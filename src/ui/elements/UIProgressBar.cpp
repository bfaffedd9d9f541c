/*
 * Turns a fraction into a length and a position for one layer, and tweens the layer there or puts
 * it there at once. setBarName() measures the full length and the start, and later changes are
 * computed from these figures, not from the layer's present size. The multi-colour bar first
 * chooses by value which layer is the bar, then lets the base class resize it.
 */
#include "ui/elements/UIProgressBar.h"

#include <algorithm>
#include <ranges>

#include "display/drawing/Scale9Image.h"
#include "display/tree/tweenProperties.h"

namespace game::ui {

void UIProgressBar::dispose() {
    if (_bar) {
        tween::Tweens::killTweensOf(_bar.get());
    }
    UIElement::dispose();
}

void UIProgressBar::setBarName(std::string_view barName) {
    DisplayObject* const bar = getElement(barName);
    if (!bar) {
        return;
    }
    _bar = refTo(bar);
    _barName = barName;
    _maxSize = isVertical() ? bar->height() : bar->width();
    _startPos = isVertical() ? bar->y() : bar->x();
    if (!_autoMinSize) {
        _minSize = 0;
    } else if (const auto* sliced = dynamic_cast<display::Scale9Image*>(bar)) {
        const Rectangle& grid = sliced->textures()->scale9Grid();
        // Counts the grid's offset once for each end, so an offset of 12 gives a least length of
        // 24.
        _minSize = 2 * (isVertical() ? grid.y : grid.x);
    } else {
        _minSize = 0.05 * _maxSize;
    }
    // Has to follow the measuring, since it resizes the very layer that was measured.
    setProgressInternal(_curProgress, false);
}

void UIProgressBar::onTemplateChanged() {
    // The first build may have measured the bar already, and made it shorter.
    if (std::exchange(_isBuilt, true) && _bar) {
        // Passes a copy, because setBarName() assigns to _barName while it still reads its
        // argument.
        setBarName(std::string(_barName));
    }
}

void UIProgressBar::setProgress(double progress, bool animate) {
    progress = std::min(progress, 1.0);
    // _curProgress is the value aimed at, not the one on show. An animated call with the same
    // value therefore leaves a running tween alone, while one without animation still goes through
    // and ends it.
    if (progress != _curProgress || !animate) {
        setProgressInternal(progress, animate);
        _curProgress = progress;
    }
}

void UIProgressBar::setProgressInternal(double progress, bool animate) {
    using namespace display;
    if (!_bar) {
        return;
    }
    tween::Tweens::killTweensOf(_bar.get());
    // With a least length of 20, a full one of 200 and progress 0.5, the size is 110. A bar that
    // starts at 10 and grows backwards is then placed at 100, so its far edge stays at 210.
    const double size = _minSize + (_maxSize - _minSize) * progress;
    const bool growsBackwards = _mode == Mode::RightToLeft || _mode == Mode::BottomToTop;
    const double position = growsBackwards ? _startPos + _maxSize - size : _startPos;
    tween::Tween change = isVertical() ? tween::to(_bar, _seconds, {{Y, position}, {HEIGHT, size}})
                                       : tween::to(_bar, _seconds, {{X, position}, {WIDTH, size}});
    if (!animate) {
        change.finish();
    }
}

void UIProgressBarMultiColor::addColorBar(std::string barName, float valueFrom) {
    _colors.push_back({std::move(barName), valueFrom});
    toggleBarColorByValue(_curProgress);
}

void UIProgressBarMultiColor::setProgress(double progress, bool animate) {
    // The layer is chosen first, so that the base class resizes the new one and not the one just
    // hidden.
    toggleBarColorByValue(std::min(progress, 1.0));
    UIProgressBar::setProgress(progress, animate);
}

void UIProgressBarMultiColor::onTemplateChanged() {
    UIProgressBar::onTemplateChanged();
    toggleBarColorByValue(_curProgress);
}

void UIProgressBarMultiColor::toggleBarColorByValue(double value) {
    const ColorBar* selected = nullptr;
    // Goes from the highest start down, shows the first colour reached and hides the others. With
    // starts 0, 0.3 and 0.7, the value 0.5 shows only the second. The value is compared as a float
    // because 0.3F is slightly above the double 0.3, which would otherwise miss its own colour.
    for (const ColorBar& color : _colors | std::views::reverse) {
        if (DisplayObject* const layer = getElement(color.path)) {
            const bool isReached = !selected && color.valueFrom <= static_cast<float>(value);
            layer->setVisible(isReached);
            selected = isReached ? &color : selected;
        }
    }
    if (!selected) {
        return;
    }
    if (!_bar) {
        setBarName(selected->path);
        return;
    }
    // The new layer takes over the present box of the former one, so the bar doesn't jump when its
    // colour changes. The full length is not measured again, which relies on the layers being of
    // equal size.
    const Ref<DisplayObject> former = std::exchange(_bar, refTo(getElement(selected->path)));
    _barName = selected->path;
    _bar->setY(former->y());
    _bar->setX(former->x());
    _bar->setHeight(former->height());
    _bar->setWidth(former->width());
}

}  // namespace game::ui
