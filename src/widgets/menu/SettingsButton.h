#pragma once

#include <functional>

#include "ui/elements/UIButton.h"

namespace game::widgets {

/// The element "Settings" of the main menu, the map and a level. It opens the settings dialog that fits the state.
class SettingsButton : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Does what a tap does: nothing during a lesson, or while isBlocked says so. Always returns true, as a handler of
    /// the Back key.
    bool click();

    /// A level answers true here while a move is played or its board is inactive.
    std::function<bool()> isBlocked;

protected:
    void onUIInitialized() override;

private:
    void onSettingButton(display::Event& /*event*/) { click(); }

    ui::UIButton* _settingsButton = nullptr;
};

}  // namespace game::widgets
