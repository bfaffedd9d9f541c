#pragma once

#include "player/events/UserGameEvent.h"
#include "ui/scroll/ScrollableItem.h"
#include "widgets/events/EventProgress.h"
#include "widgets/events/EventTimer.h"
#include "widgets/events/UIEventIconConinater.h"

namespace game::dialogs {

/// A row of the list of live events, for one that runs or one that is to come. It is named after its event, and loads
/// its painting when it first comes into view.
class EventDialogItem : public ui::UIScrollableItem {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit EventDialogItem(Ref<player::UserGameEvent> running);
    explicit EventDialogItem(Ref<const player::GameEventData> comingSoon) : _taskData(std::move(comingSoon)) {}
    void construct() override;
    void show() override;

    /// Updates the timer.
    void tick();

private:
    void showRunningEvent();
    void initProgress(player::UserTaskCounter& counter);
    double getProgressTimeRation() const;

    Ref<player::UserGameEvent> _userEvent;  // null for an event that is to come
    Ref<const player::GameEventData> _taskData;
    bool _isPaintingPending = true;

    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfDescr = nullptr;
    widgets::EventTimer* _eventTimer = nullptr;
    widgets::UIEventIconConinater* _containerImage = nullptr;
    // Only the row of a running event has these.
    widgets::EventProgress* _progressBar = nullptr;
    DisplayObject* _newEventBadgeBg = nullptr;
    widgets::UIEventIconConinater* _containerImageLeague = nullptr;
    widgets::UIEventIconConinater* _containerImageItem = nullptr;
};

/// The row that says that no event is running.
class EventDialogItemEmpty : public ui::UIScrollableItem {
public:
    void construct() override;
};

}  // namespace game::dialogs
