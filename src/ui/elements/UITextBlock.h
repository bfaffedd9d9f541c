#pragma once

#include "ui/elements/UIElement.h"

namespace game::ui {

/// Holds the text field "tfCount" and tells where its letters end, so that something can stand right after a number.
class UITextBlock : public UIElement {
public:
    static const ClassInfo& info() {
        static const ClassInfo info =
            ClassInfo::of<UITextBlock, UIElement>("ui.UITextBlock").bind(&UITextBlock::_tfCount, "tfCount");
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    const std::string& text() const { return _tfCount->text(); }
    void setText(std::string_view text) { _tfCount->setText(text); }
    float realWidth() const { return _tfCount->x() + _tfCount->textBounds().width; }

private:
    display::TextField* _tfCount = nullptr;
};

}  // namespace game::ui
