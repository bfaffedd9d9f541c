#pragma once

#include "ui/dialogs/DialogWindowScenery.h"
#include "widgets/events/EventTimer.h"
#include "widgets/events/UIEventIconConinater.h"

namespace game::dialogs {

/// Announces a live event, with a tip if its configuration has a "helpText".
class EventNotificationDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    void initialize() override;

    widgets::UIEventIconConinater* _containerImage = nullptr;
    widgets::EventTimer* _eventTimer = nullptr;
    widgets::UIEventIconConinater* _containerImageGoalHelp = nullptr;
};

}  // namespace game::dialogs
