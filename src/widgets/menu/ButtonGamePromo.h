#pragma once

#include <string>
#include <vector>

#include "platform/base/Hold.h"
#include "ui/elements/UIButton.h"

namespace game::widgets {

/// Advertises the studio's other games, which the start parameters name. It shows one game's icon, and the next one's
/// each time the last open dialog closes. Without a game it hides itself.
class ButtonGamePromo : public ui::UIButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    ButtonGamePromo() { setScalePivot(1, 0); }

protected:
    void onUIInitialized() override;
    void onDesrtoying() override { _listening.release(); }

private:
    void onDialogEvent(events::Event& event);
    void onClick(display::Event& event);
    void nextGame();
    /// Icons of any size share their bottom left corner.
    void onImageLoad() { _icon->alignPivot("left", "bottom"); }

    DisplayObjectContainer* _icon = nullptr;
    std::vector<std::string> _games;
    size_t _currentIndex = 0;
    Hold _listening;
};

}  // namespace game::widgets
