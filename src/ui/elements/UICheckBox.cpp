/*
 * Keeps the icon in step with the flag, applying it on each change and after each state refresh,
 * including the one updateStates() makes.
 */
#include "ui/elements/UICheckBox.h"

namespace game::ui {

void UICheckBox::setChecked(bool checked) {
    _checked = checked;
    refreshCheckState();
}

void UICheckBox::triggered() {
    setChecked(!checked());
    UIButton::triggered();
}

void UICheckBox::refreshState() {
    UIButton::refreshState();
    refreshCheckState();
}

void UICheckBox::refreshCheckState() const {
    if (DisplayObject* const icon = getChildByName("CheckIcon")) {
        icon->setVisible(_checked);
    }
}

}  // namespace game::ui
