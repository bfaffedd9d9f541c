#pragma once

#include <vector>

#include "dialogs/events/EventDialogItem.h"
#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"
#include "ui/scroll/UIGridScrollController.h"

namespace game::dialogs {

/// Lists the live events that run, and then those that start soon. A tap on a running one opens its own dialog.
class EventsMainDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    /// The events that were listed are no longer new.
    void close() override;

private:
    void initialize() override;
    void addRunningEvents();
    void addComingEvents();
    void addRow(const Ref<EventDialogItem>& row);
    void onTick(float milliseconds);

    std::vector<Ref<EventDialogItem>> _items;
    int _maxSeenEventId = 0;
    Hold _ticking;

    ui::UIButton* _buttonClose = nullptr;
    display::TextField* _tfTitle = nullptr;
    ui::UIGridScrollController* _container = nullptr;
};

}  // namespace game::dialogs
