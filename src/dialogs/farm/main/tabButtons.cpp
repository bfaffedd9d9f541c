/*
 * Decides when a tab button shows its news badge. Each kind of button watches the events that
 * concern its tab, and every such event leads to a delayed updateInfo(). By default news is found
 * by comparing bit flags per entry with those stored in MainDialogMemory when the tab was last
 * shown; the clothes and collection buttons ask the player's data directly instead. The active tab
 * hides its badge and stores its current state as seen.
 */
#include "dialogs/farm/main/tabButtons.h"

#include <algorithm>

#include "dialogs/farm/main/clothes/InventoryNewItemSelector.h"
#include "farm/field/BuilderField.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/user/FarmUser.h"
#include "platform/tween/Delayed.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"

namespace game::dialogs {

using farm::FarmGameEvent;
using farm::FarmUser;

namespace {

// The first flag becomes the highest bit: {true, false, true} gives 101 in binary, which is 5.
unsigned asBits(std::initializer_list<bool> flags) {
    unsigned bits = 0;
    for (const bool flag : flags) {
        bits = bits << 1U | (flag ? 1U : 0U);
    }
    return bits;
}

}  // namespace

const ClassInfo& MeinTabButton::info() {
    static const ClassInfo info = ClassInfo::of<MeinTabButton, UIActiveButton>("dialogs.MeinTabButton")
                                      .bind(&MeinTabButton::_infoIcon, "up.BtnAlertBg");
    return info;
}

void MeinTabButton::setSelected(bool isSelected) {
    // A tab that is being left is made active once more, so that updateInfo() stores what happened
    // while it was open. Without this the badge would later light up for things that the player
    // has already seen.
    if (active() || isSelected) {
        setActive(true);
        updateInfo();
    }
    setActive(isSelected);
}

void MeinTabButton::updateInfo() {
    // The call comes delayed and may find the button already disposed.
    if (disposed()) {
        return;
    }
    _infoIcon->setVisible(!active() && hasNews());
    if (active()) {
        MainDialogMemory::instance().showedTabs[type] = lastInfoData();
    }
}

bool MeinTabButton::hasNews() const {
    ShowedData seen = MainDialogMemory::instance().showedTabs[type];
    // Only a bit that has been gained counts. Seen 0100 and now 0110 leaves 0010, which is news;
    // now 0000 leaves nothing. An entry not seen before compares with 0, so it is news as soon as
    // it has one flag set. `seen` is a copy, so these lookups add no entries to the memory.
    return std::ranges::any_of(lastInfoData(), [&](const auto& now) { return (now.second & ~seen[now.first]) != 0; });
}

void MeinTabButton::watch(events::EventDispatcher& source, std::initializer_list<const char*> eventTypes) {
    for (const char* const eventType : eventTypes) {
        _watching.push_back(source.listen(eventType, {this, &MeinTabButton::onWatchedEvent}));
    }
}

void MeinTabButton::onWatchedEvent(events::Event& /*event*/) {
    // Dropping the pending call first makes a burst of events end in a single update.
    tween::Delayed::killCallsTo(this, &MeinTabButton::updateInfo);
    tween::Delayed::call(0, this, &MeinTabButton::updateInfo);
}

void TaskButton::onUIInitialized() {
    using player::UserEvent;
    watch(player::User::instance().tasks(),
          {UserEvent::TASK_CREATED, UserEvent::TASK_COMPLETED, UserEvent::TASK_UPDATED});
}

ShowedData TaskButton::lastInfoData() const {
    ShowedData tasks;
    for (const Ref<player::UserTask>& task : player::User::instance().tasks().getActiveTasks()) {
        // A task that is in progress and that the player can do something for gives 1001, which is
        // 9. Completing it adds 0100, a new bit, and so brings the badge back.
        tasks[task->name()] = asBits(
            {task->inProgress(), task->completed(), task->availableToShowCompleteBtn, task->userCanDoSomething()});
    }
    return tasks;
}

void UpgradeButton::onUIInitialized() {
    watch(FarmUser::instance(), {FarmGameEvent::EN_UPDATED, FarmGameEvent::EN_CREATED, FarmGameEvent::EN_COMPLETED});
}

ShowedData UpgradeButton::lastInfoData() const {
    ShowedData buildings;
    if (const farm::BuilderField* const field = farm::BuilderField::instance()) {
        for (const auto& building : field->selectObjects(farm::NotConstructSelector())) {
            // Buildings with the same tag share an entry: one with a finished job (10) and one
            // that can be upgraded (01) give 11. A second building that reaches a state already
            // seen under that tag is therefore no news.
            buildings[building->info().tag] |= asBits({building->isJobFinished(), building->canUpgrade()});
        }
    }
    return buildings;
}

void ClothesButton::onUIInitialized() {
    watch(FarmUser::instance(), {FarmGameEvent::INVENTORY_UPDATED});
}

// lastInfoData() isn't overridden here, so the stored state plays no part: opening the tab doesn't
// clear the badge by itself, the inventory has to stop reporting new items.
bool ClothesButton::hasNews() const {
    return FarmUser::instance().inventory().hasItemSelector(InventoryNewItemSelector());
}

void CollectionButton::onUIInitialized() {
    watch(FarmUser::instance(), {FarmGameEvent::COLLECTIONS_ALERT});
}

bool CollectionButton::hasNews() const {
    return FarmUser::instance().collection().isAlertShow();
}

}  // namespace game::dialogs
