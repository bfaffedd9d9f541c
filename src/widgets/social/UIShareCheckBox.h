#pragma once

#include "ui/elements/UICheckBox.h"

namespace game::widgets {

/// Offers to share a result. Where sharing is impossible it hides itself and its caption, the sibling "tfShare".
class UIShareCheckBox : public ui::UICheckBox {
public:
    bool checked() const override { return visible() && UICheckBox::checked(); }
    void updateVisibility();

protected:
    void onUIInitialized() override { updateVisibility(); }
};

}  // namespace game::widgets
