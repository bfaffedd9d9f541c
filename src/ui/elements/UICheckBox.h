#pragma once

#include "ui/elements/UIButton.h"

namespace game::ui {

/// A button whose click flips a flag, shown by its child "CheckIcon". Listeners of the click read the new value.
class UICheckBox : public UIButton {
public:
    virtual bool checked() const { return _checked; }
    void setChecked(bool checked);

    void triggered() override;

protected:
    void refreshState() override;

private:
    void refreshCheckState() const;

    bool _checked = false;
};

}  // namespace game::ui
