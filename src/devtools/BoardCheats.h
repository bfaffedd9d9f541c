#pragma once

#include "dialogs/settings/ICheatKeys.h"
#include "display/tree/Event.h"
#include "platform/base/Hold.h"
#include "platform/base/Object.h"
#include "platform/events/Event.h"

namespace game::match3 {
class InteractiveStoneMouseEvent;
}

namespace game::devtools {

/// While Ctrl is held, a tap gives a stone its next effect; while Shift is held, its next colour.
class BoardCheats : public Object, public dialogs::ICheatKeys {
public:
    void construct() override;

    Keys keys() const override { return _keys; }
    /// Outside a level both keys count as released.
    void setKeys(Keys keys) override;

private:
    void onKey(display::KeyboardEvent& event);
    void onStoneClick(match3::InteractiveStoneMouseEvent& event);

    Keys _keys;
    Hold _hearingClicks;
};

}  // namespace game::devtools
