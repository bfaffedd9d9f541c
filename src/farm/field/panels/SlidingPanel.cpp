/*
 * Moves a panel's content between its resting place and a point off to the side, where _isShown
 * records the goal and not the current position.
 */
#include "farm/field/panels/SlidingPanel.h"

#include "display/tree/tweenProperties.h"

namespace game::farm {

void SlidingPanel::onTemplateChanged() {
    if (_slide.isActive()) {
        _slide.finish();
    }
}

void SlidingPanel::slideIn() {
    if (!std::exchange(_isShown, true)) {
        _moved->setVisible(true);
        animate(outside(), {});
    }
}

void SlidingPanel::slideOut() {
    if (std::exchange(_isShown, false)) {
        animate({}, outside());
    }
}

Point SlidingPanel::outside() const {
    constexpr float DISTANCE = 300;
    // Content pinned to the top centre starts at (0, -300), and content pinned to the right at
    // (300, 0).
    if (templateLayer->hAlign == ui::Anchor::Center) {
        return {0, templateLayer->vAlign == ui::Anchor::End ? DISTANCE : -DISTANCE};
    }
    return {templateLayer->hAlign == ui::Anchor::Start ? -DISTANCE : DISTANCE, 0};
}

void SlidingPanel::animate(Point from, Point to) {
    constexpr double SECONDS = 0.5;
    _slide.kill();
    _moved->setX(from.x);
    _moved->setY(from.y);
    _slide = tween::to(_moved, SECONDS, {{display::X, to.x}, {display::Y, to.y}})
                 .onComplete(this, &SlidingPanel::onCompleteAnimation);
}

void SlidingPanel::onCompleteAnimation() {
    // The goal decides what the end of a slide means: content that went out is hidden, and only
    // content that came in is reported through onSlidIn.
    _moved->setVisible(_isShown);
    if (_isShown && !disposed()) {
        onSlidIn();
    }
}

}  // namespace game::farm
