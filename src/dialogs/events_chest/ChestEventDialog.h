#pragma once

#include <string>

#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"
#include "widgets/time/Countdown.h"

namespace game::dialogs {

/// The base of the chest event's three dialogs. Their texts, pictures and analytics keys depend on the event's type.
class ChestEventDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void close() override;

protected:
    /// The kind, such as "eventCall", begins the domain of the texts and, with a capital, the analytics key.
    void setUp(const char* templateName, std::string kind, std::string_view descriptionId, std::string_view buttonId);
    void loadImage(const std::string& file) const;
    /// Counts down to a server time in milliseconds, and then calls `onEnd`. With 0 or less the timer is hidden.
    void addTimer(double expires, Delegate<void()> onEnd);

    ui::UIButton* _buttonClose = nullptr;
    ui::UIButton* _buttonOk = nullptr;
    DisplayObject* _timerBlock = nullptr;
    display::TextField* _tfSaleDescr = nullptr;

private:
    Ref<widgets::Countdown> _countdown;
    display::TextField* _tfTimer = nullptr;
};

/// Announces the running chest event.
class EventCallDialog : public ChestEventDialog {
private:
    void initialize() override;
};

}  // namespace game::dialogs
