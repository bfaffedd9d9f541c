/*
 * Lists the active tasks, with a row for a rewarded video at the end when one is on offer. A new
 * task rebuilds the list and fades its row in, while an updated or completed one just gets its
 * row's view renewed. When a tile reports that it has been ticked off, its row fades out, is
 * removed, and the rows below close the gap; a finished video row may be followed by another.
 * Apart from this, the tab waits for the player to be idle and then points an arrow at a usable
 * button, until activity removes it.
 */
#include "dialogs/farm/main/tasks/MetagameTasksTab.h"

#include <numbers>

#include "dialogs/farm/main/DovizudivMetagameMainDialog.h"
#include "dialogs/farm/main/tasks/videoTiles.h"
#include "display/tree/tweenProperties.h"
#include "farm/field/farmSorters.h"
#include "flow/ArrowController.h"
#include "flow/DowntimeController.h"
#include "platform/base/quickSort.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tween.h"
#include "player/GameEvent.h"
#include "player/tasks/TasksManager.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "shell/ITutorialGate.h"

namespace game::dialogs {

using player::UserTask;

// The factory reads userTask and _dialog through `this` when a tile is made. Both are initialized
// after the TileRow base, so it must not run during that base's constructor.
MetagameTaskScrolIableItem::MetagameTaskScrolIableItem(Ref<UserTask> task, DovizudivMetagameMainDialog& dialog)
    : TileRow([this] { return MetagameTaskBaseTile::create(userTask, _dialog); }, OutOfView::KeepTile),
      userTask(std::move(task)),
      _dialog(dialog) {}

// The row of the video. Its userTask stays null, which is how the tab tells it from the row of a
// task.
MetagameTaskScrolIableItem::MetagameTaskScrolIableItem(DovizudivMetagameMainDialog& dialog)
    : TileRow([this] {
          return make<MetagameVideoFakeTaskTile>(Delegate<void()>(this, &MetagameTaskScrolIableItem::onVideoSuccess));
      }),
      _dialog(dialog) {}

void MetagameTaskScrolIableItem::dispose() {
    // A row that is disposed of in mid-fade gives up its lock here and doesn't depend on the tween
    // reaching its end.
    _screenLock.release();
    TileRow::dispose();
}

void MetagameTaskScrolIableItem::fadeIn() {
    // The screen stays locked for the 0.7 seconds of the fade.
    _screenLock = _dialog.lockScreen();
    setAlpha(0);
    tween::to(this, 0.7, {{display::ALPHA, 1}}).onComplete(this, [this] { _screenLock.release(); });
}

void MetagameTaskScrolIableItem::onVideoSuccess() {
    // The video can end after the list has been rebuilt and this row is gone.
    if (!disposed()) {
        setTile(make<MetagameVideoFakeTaskCompleteTile>(_dialog));
    }
}

// The list.

void MetagameTasksTab::initialize(const farm::MetagameMainTabParams& /*params*/) {
    using player::UserEvent;
    constexpr float IDLE_SECONDS = 15;
    _scrollController->setOffset({0, 20}, {0, 25});
    _scrollController->addEventListener(display::Event::CHANGE, {this, &MetagameTasksTab::onScroll});
    player::TasksManager& tasks = player::User::instance().tasks();
    listenTo(tasks, {UserEvent::TASK_CREATED}, {this, &MetagameTasksTab::taskCreateHandler});
    listenTo(tasks, {UserEvent::TASK_COMPLETED, UserEvent::TASK_UPDATED}, {this, &MetagameTasksTab::taskUpdateHandler});
    update();
    // The arrow is a one-time hint. Once the memory says that it has been shown, idleness isn't
    // watched at all.
    if (!MainDialogMemory::instance().helpArrowShown) {
        flow::DowntimeController::getInstance().addListener({this, &MetagameTasksTab::activeCallback},
                                                            {this, &MetagameTasksTab::inactiveCallback}, IDLE_SECONDS);
    }
}

void MetagameTasksTab::dispose() {
    stopWatchingIdleness();
    BaseMetagemeMainTab::dispose();
}

void MetagameTasksTab::update() {
    _scrollController->clearContent();
    player::TasksManager::Tasks tasks = player::User::instance().tasks().getActiveTasks();
    quickSort(tasks, farm::TaskSorter);
    for (const Ref<UserTask>& task : tasks) {
        // The row is about to be built from the task's current state, so no change is left to
        // show.
        task->changedForView = false;
        addRow(make<Row>(task, _dialog));
    }
    addVideoRow();
    tellIfEmpty("tasks_empty");
    resize();
}

void MetagameTasksTab::addRow(const Ref<Row>& row) {
    // The closure refers to the row object itself, not to the `row` parameter, which is gone when
    // the event comes.
    const auto leave = [this, &leaving = *row](display::Event&) { onTaskCompleteAnimationsComplete(leaving); };
    row->addEventListener(TaskRowTile::TICKED_OFF, display::Listener::closure(this, leave));
    _scrollController->addItem(row);
}

Ref<MetagameTaskScrolIableItem> MetagameTasksTab::addVideoRow() {
    // Null tells the caller that no video is on offer and that no row was added.
    if (!player::M3User::instance().adOffer()->canSeeCoinsVideo()) {
        return nullptr;
    }
    const auto row = make<Row>(_dialog);
    addRow(row);
    return row;
}

MetagameTaskScrolIableItem* MetagameTasksTab::getTaskTile(std::string_view taskName) const {
    for (const Ref<Row>& row : rows<Row>()) {
        // The video row has no task and has to be skipped before the name is read.
        if (row->userTask && row->userTask->name() == taskName) {
            return row.get();
        }
    }
    return nullptr;
}

MetagameTaskBaseTile* MetagameTasksTab::getUserTaskTile(const UserTask& task) const {
    Row* const row = getTaskTile(task.name());
    // Makes the tile if the row doesn't have one yet, so the result is null only for an unknown
    // task or a tile of another type.
    return row ? dynamic_cast<MetagameTaskBaseTile*>(&row->getOrCreateTile()) : nullptr;
}

void MetagameTasksTab::refreshTask(UserTask& task) const {
    Row* const row = getTaskTile(task.name());
    // The row of a finished task is on its way out.
    if (row && !task.finished()) {
        task.changedForView = false;
        row->reinitView();
    }
}

void MetagameTasksTab::taskCreateHandler(events::Event& event) {
    if (disposed()) {
        return;
    }
    trackActivity();
    // The rebuild replaces every row, so the new task's row can be looked up and faded in only
    // after it.
    update();
    const Ref<UserTask> task = event.data()[0].asObject<UserTask>();
    if (Row* const row = getTaskTile(task->name())) {
        row->fadeIn();
        // What the player already has counts towards a new task, but only after this event.
        tween::Delayed::call(0, this, [this, task] {
            // The closure keeps the task alive, and refreshTask() finds the row by name again, so
            // a rebuild in the meantime does no harm.
            if (!disposed()) {
                refreshTask(*task);
            }
        });
    }
}

void MetagameTasksTab::taskUpdateHandler(events::Event& event) {
    if (!disposed()) {
        trackActivity();
        refreshTask(*event.data()[0].asObject<UserTask>());
    }
}

void MetagameTasksTab::onTaskCompleteAnimationsComplete(Row& row) {
    // The tween belongs to the row, and the callback checks that the row hasn't been disposed of
    // by a rebuild during the fade. The reference made there keeps the row alive while it is being
    // removed.
    tween::to(&row, 0.2, {{display::ALPHA, 0}}).onComplete(&row, [this, &row] {
        if (!row.disposed()) {
            onTaskCompleteHideComplete(refTo(&row));
        }
    });
}

/// A tap that was meant for one of the rows which move up would press the button that takes its place.
void MetagameTasksTab::onTaskCompleteHideComplete(const Ref<Row>& row) {
    constexpr double SECONDS_TO_REST = 0.5;
    _scrollController->touchable = false;
    // Restarts the rest for each row that leaves. If rows leave at 0 and 0.3 seconds, onRowsRest()
    // runs at 0.8 and not at 0.5, when the second move would still be going on.
    tween::Delayed::killCallsTo(this, &MetagameTasksTab::onRowsRest);
    tween::Delayed::call(SECONDS_TO_REST, this, &MetagameTasksTab::onRowsRest);
    _scrollController->removeItem(row, true);
    _scrollController->repositionItems(true);
    // Only a video row is followed by a new one, and only if another video is on offer. The resize
    // comes before the fade, so the row appears in its final place.
    if (const Ref<Row> nextVideo = row->userTask ? nullptr : addVideoRow()) {
        resize();
        nextVideo->fadeIn();
    }
    // Comes last, so that a video row added just now counts.
    tellIfEmpty("tasks_empty");
}

// The arrow for an idle player.

void MetagameTasksTab::trackActivity() const {
    eventDispatcher().dispatchEvent(player::GameEvent(player::GameEvent::TRACK_ACTIVITY));
}

void MetagameTasksTab::inactiveCallback() {
    // Nothing is shown while an arrow is already up or a lesson runs. If no target or no arrow can
    // be had, the memory stays unset and a later idle spell may try again.
    const bool isWanted = !disposed() && !_inactiveArrow && !shell::ITutorialGate::isLessonRunning();
    DisplayObject* const target = isWanted ? getArrowTarget() : nullptr;
    if (!target || !(_inactiveArrow = flow::ArrowController::createArrow())) {
        return;
    }
    MainDialogMemory::instance().helpArrowShown = true;
    const Rectangle button = target->getBounds(this);
    // In a view 400 high a button at y = 250 gets the arrow at its top edge, unturned. One at y =
    // 100 gets it at its bottom edge, turned by half a circle, so that the arrow stays towards the
    // middle of the view.
    const bool isAbove = button.y > _scrollController->viewPort().height / 2;
    _inactiveArrow->touchable = false;
    _inactiveArrow->setX(button.center().x);
    _inactiveArrow->setY(isAbove ? button.y : button.bottom());
    _inactiveArrow->setRotation(isAbove ? 0 : std::numbers::pi_v<float>);
    addChild(_inactiveArrow);
}

display::DisplayObject* MetagameTasksTab::getArrowTarget() const {
    for (const Ref<Row>& row : rows<Row>()) {
        // tile() makes no new tile, so a row that hasn't been shown yet yields null and is
        // skipped. The first button in list order that is visible, enabled and inside the view
        // wins.
        const auto* const tile = dynamic_cast<MetagameTaskTile*>(row->tile());
        ui::UIButton* const button = tile ? tile->getButtonBuy() : nullptr;
        if (button && button->visible() && button->enabled() &&
            _scrollController->viewPort().contains(button->getBounds(_scrollController))) {
            return button;
        }
    }
    return nullptr;
}

void MetagameTasksTab::activeCallback() {
    // Activity before the arrow has appeared changes nothing, and the watch goes on. Once the
    // arrow has been shown and removed, the watch ends as well.
    if (const Ref<DisplayObject> arrow = std::exchange(_inactiveArrow, nullptr)) {
        arrow->removeFromParent(true);
        stopWatchingIdleness();
    }
}

void MetagameTasksTab::stopWatchingIdleness() {
    // The controller is looked up without being created, as it may already be gone when the tab
    // closes. Both callbacks must be the pair that initialize() has registered. Calling this
    // again, or without having registered, happens in normal use: dispose() does so regardless.
    if (auto* const downtime = context::AppContext::find<flow::DowntimeController>()) {
        downtime->removeListener({this, &MetagameTasksTab::activeCallback},
                                 {this, &MetagameTasksTab::inactiveCallback});
    }
}

}  // namespace game::dialogs
