#pragma once

#include "platform/tween/Tween.h"
#include "ui/elements/UIElement.h"

namespace game::farm {

/// A panel whose content comes in from the side of the screen that the template pins the panel to. The content rests at
/// the panel's origin, and is hidden while it is out.
class SlidingPanel : public ui::UIElement {
public:
    /// Whether the content is in, or on its way in.
    bool isShown() const { return _isShown; }

protected:
    void onUIInitialized() override { _moved->setVisible(false); }
    /// The other template may pin the panel to another side.
    void onTemplateChanged() override;

    /// Each does nothing when the content is there already, or on its way.
    void slideIn();
    void slideOut();
    virtual void onSlidIn() {}

    DisplayObject* _moved = nullptr;

private:
    Point outside() const;
    void animate(Point from, Point to);
    void onCompleteAnimation();

    tween::Tween _slide;
    bool _isShown = false;
};

}  // namespace game::farm
