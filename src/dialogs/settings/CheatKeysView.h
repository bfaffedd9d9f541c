#pragma once

#include "dialogs/settings/ICheatKeys.h"
#include "ui/elements/UIElement.h"

namespace game::dialogs {

/// Ctrl and Shift for an administrator without a keyboard: while the settings are open, a tap in the bottom left or
/// right corner of the screen toggles one. An icon in the same corner of the dialog shows that it is on.
class CheatKeysView : public ui::UIElement {
public:
    /// `area` is the dialog's canvas, in the space of this view's parent.
    CheatKeysView(ICheatKeys& keys, const Rectangle& area) : _keys(keys), _area(area) {}
    void construct() override;
    void dispose() override;

private:
    DisplayObject* addKeyIcon(const std::string& name, float x);
    void onCheatTouch(display::TouchEvent& event);
    void showKeys();

    ICheatKeys& _keys;
    Rectangle _area;
    DisplayObject* _cntrlView = nullptr;
    DisplayObject* _shiftView = nullptr;
    Hold _hearingTouches;
};

}  // namespace game::dialogs
