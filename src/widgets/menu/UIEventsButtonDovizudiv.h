#pragma once

#include "platform/base/Hold.h"
#include "ui/elements/UIButton.h"

namespace game::widgets {

/// Opens the list of live events. It has a mark while there is an event that the player hasn't seen.
class UIEventsButtonDovizudiv : public ui::UIButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Opens the list in place of raising Event::TRIGGERED.
    void triggered() override;

protected:
    void onUIInitialized() override;
    void onDesrtoying() override { _ticking.release(); }

private:
    void onTick(float milliseconds);

    DisplayObject* _exclamationPoint = nullptr;
    Hold _ticking;
};

}  // namespace game::widgets
