#pragma once

#include "dialogs/farm/main/BaseMetagemeMainTab.h"
#include "dialogs/farm/main/tasks/taskTiles.h"

namespace game::dialogs {

/// A row of the tasks tab.
class MetagameTaskScrolIableItem : public TileRow {
public:
    MetagameTaskScrolIableItem(Ref<player::UserTask> task, DovizudivMetagameMainDialog& dialog);
    /// The row that offers coins for a video.
    explicit MetagameTaskScrolIableItem(DovizudivMetagameMainDialog& dialog);
    void dispose() override;

    /// Leaves room for the chapter line.
    Point getGridPadding() const override { return {0, userTask && !userTask->config->descr.empty() ? 24.0F : 0.0F}; }
    /// The dialog takes no touches meanwhile.
    void fadeIn();

    /// Null for the video's row.
    const Ref<player::UserTask> userTask;

private:
    void onVideoSuccess();

    DovizudivMetagameMainDialog& _dialog;
    Hold _screenLock;
};

/// The list of the active tasks. New ones fade in, and those that are done hand out their reward and leave. Once in a
/// run, an arrow shows an idle player a task that stars can buy.
class MetagameTasksTab : public BaseMetagemeMainTab {
public:
    explicit MetagameTasksTab(DovizudivMetagameMainDialog& dialog) : BaseMetagemeMainTab(dialog) {}
    void dispose() override;

    void initialize(const farm::MetagameMainTabParams& params) override;

    // Each gives null, or does nothing, for a task that has no row.
    MetagameTaskScrolIableItem* getTaskTile(std::string_view taskName) const;
    MetagameTaskBaseTile* getUserTaskTile(const player::UserTask& task) const;
    void refreshTask(player::UserTask& task) const;

private:
    using Row = MetagameTaskScrolIableItem;

    void update() override;
    void addRow(const Ref<Row>& row);
    /// Null while no video is offered.
    Ref<Row> addVideoRow();
    void taskCreateHandler(events::Event& event);
    void taskUpdateHandler(events::Event& event);
    void onTaskCompleteAnimationsComplete(Row& row);
    void onTaskCompleteHideComplete(const Ref<Row>& row);
    void onRowsRest() { _scrollController->touchable = true; }

    void trackActivity() const;
    void onScroll(display::Event& /*event*/) { trackActivity(); }
    void inactiveCallback();
    void activeCallback();
    void stopWatchingIdleness();
    DisplayObject* getArrowTarget() const;

    Ref<DisplayObject> _inactiveArrow;
};

}  // namespace game::dialogs
