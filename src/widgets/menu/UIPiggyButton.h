#pragma once

#include "platform/base/Hold.h"
#include "ui/elements/UIButton.h"

namespace game::widgets {

/// Shows the piggy bank while it can be opened: its coins and the time that is left. It is grey until it holds enough
/// coins to be bought.
class UIPiggyButton : public ui::UIButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Opens the bank's offer in place of raising Event::TRIGGERED.
    void triggered() override;

protected:
    void onUIInitialized() override;
    void onDesrtoying() override;
    void onLangChanged() override { update(); }

private:
    void onEventChange(events::Event& /*event*/) { update(); }
    void onTick(float milliseconds);
    void update();

    DisplayObject* _colorState = nullptr;
    DisplayObject* _grayState = nullptr;
    display::TextField* _tfTimer = nullptr;
    display::TextField* _tfCount = nullptr;
    Hold _listening;
    Hold _ticking;
};

}  // namespace game::widgets
