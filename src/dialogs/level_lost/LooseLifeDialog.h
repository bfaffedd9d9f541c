#pragma once

#include "ui/dialogs/DialogWindowScenery.h"

namespace game::dialogs {

/// Tells that a life is gone. After 1.5 s or a tap it makes way for the retry dialog; when it is closed from outside,
/// because the level is being left, nothing follows.
class LooseLifeDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;

private:
    void initialize() override;
    void onCloseClick(display::Event& /*event*/) { goOn(); }
    void goOn();

    display::TextField* _tfLifeCount = nullptr;
    display::TextField* _tfDescription = nullptr;
};

}  // namespace game::dialogs
