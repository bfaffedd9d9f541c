/*
 * Shows a booster's stock, lock and glow by switching child objects, which info() binds to fields
 * by their path in the layout. setText(), setLocked() and setSelected() each change their own part
 * of the tree and can come in any order, but only once the children are bound.
 */
#include "widgets/boosters/BoosterButton.h"

#include "board_view/heroes/CharacterAnimationView.h"

namespace game::widgets {

const ClassInfo& BoosterButton::info() {
    static const ClassInfo info = ClassInfo::of<BoosterButton, UIButton>("widgets.BoosterButton")
                                      .bind(&BoosterButton::_content, "BoosterContent")
                                      .bind(&BoosterButton::_boosterCount, "BoosterContent.BoosterCount")
                                      .bind(&BoosterButton::_tfCount, "BoosterContent.BoosterCount.tfCount")
                                      .bind(&BoosterButton::_addButton, "BoosterContent.BoosterBtnAdd")
                                      .bind(&BoosterButton::_tfLevel, "tfLevel")
                                      .bind(&BoosterButton::_animGlow, "ContainerAnimBoosterGlow");
    return info;
}

void BoosterButton::setText(int count) {
    _tfCount->setText(std::to_string(count));
    // The number and the plus exclude each other: 3 shows the number, 0 the plus.
    _boosterCount->setVisible(count > 0);
    _addButton->setVisible(count == 0);
}

void BoosterButton::setLocked(bool locked, const std::string& text) {
    setEnabled(!locked);
    _content->setVisible(!locked);
    setTfObjectText(_tfLevel, text, locked);
}

void BoosterButton::setSelected(bool selected) {
    constexpr const char* GLOW = "AnimBoosterGlow";
    // _animation is both the glow and the mark of selection, so repeating a call with the same
    // value changes nothing.
    if (!selected && _animation) {
        // The field is cleared before the removal, so selected() is already false while the glow
        // leaves the tree.
        std::exchange(_animation, nullptr)->removeFromParent(true);
    } else if (selected && !_animation) {
        // If no glow can be created, _animation stays null: selected() remains false, and the next
        // call tries again.
        if (const auto glow = board_view::CharacterAnimationView::create(GLOW)) {
            glow->gotoAndPlay(GLOW);
            _animation = _animGlow->addChild(glow);
        }
    }
}

display::DisplayObject* BoosterButton::getTargetIcon() const {
    DisplayObject* const icon = _content->getChildByName("BoosterIcon");
    return icon ? icon : _content;
}

}  // namespace game::widgets
