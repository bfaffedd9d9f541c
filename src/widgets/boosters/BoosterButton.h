#pragma once

#include "ui/elements/UIButton.h"
#include "widgets/panels/IRewardPanel.h"

namespace game::widgets {

/// The button of a booster beside the board: its icon with the stock, or with a plus where the player has none.
class BoosterButton : public ui::UIButton, public IRewardPanel {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void setText(int count);
    /// A locked button is disabled, and shows a padlock and the text in place of its content.
    void setLocked(bool locked, const std::string& text = {});
    /// A selected button glows.
    void setSelected(bool selected);
    bool selected() const { return _animation != nullptr; }

    DisplayObject* getTargetIcon() const override;

private:
    DisplayObject* _boosterCount = nullptr;
    display::TextField* _tfCount = nullptr;
    DisplayObjectContainer* _content = nullptr;
    DisplayObject* _addButton = nullptr;
    display::TextField* _tfLevel = nullptr;
    DisplayObjectContainer* _animGlow = nullptr;
    Ref<DisplayObject> _animation;
};

}  // namespace game::widgets
