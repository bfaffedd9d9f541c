#pragma once

#include "ui/elements/UIButton.h"

namespace game::screens {

/// The menu's button of a location's bonus location. It counts the stars that open that location and, once it is open,
/// the levels won there.
class BonusLocButton : public ui::UIButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Where flying stars land, on the stage.
    Point getStarPoint() const;
    /// Shows the count for this regular location, without the stars that are still flying.
    void setNewStars(int newStars, int locationId);

private:
    DisplayObject* _starBg = nullptr;
    DisplayObject* _chestBg = nullptr;
    DisplayObject* _buttonBg = nullptr;
    display::TextField* _tfCount = nullptr;
};

}  // namespace game::screens
