/*
 * Builds the tiles of a list of events: a running event with its progress, a locked one that is
 * still to come, and a plain tile for when there are none. Whether _userEvent is set decides the
 * template, the texts, the source of the timer and the way the background is drawn. That
 * background is painted from show(), not during construction.
 */
#include "dialogs/events/EventDialogItem.h"

#include <algorithm>
#include <utility>

#include "farm/model/user/FarmUser.h"
#include "player/time/TimeUtil.h"
#include "services/text/T.h"

namespace game::dialogs {

using services::T;

const ClassInfo& EventDialogItem::info() {
    using Self = EventDialogItem;
    using enum ClassInfo::Need;
    // The optional elements are used only for a running event, so the locked template can do
    // without them.
    static const ClassInfo info = ClassInfo::of<Self, UIScrollableItem>("dialogs.EventDialogItem")
                                      .bind(&Self::_tfTitle, "tfTitle")
                                      .bind(&Self::_tfDescr, "tfDescr")
                                      .bind(&Self::_eventTimer, "EventTimer")
                                      .bind(&Self::_containerImage, "ContainerImage")
                                      .bind(&Self::_progressBar, "StorageProgress", Optional)
                                      .bind(&Self::_newEventBadgeBg, "NewEventBadgeBg", Optional)
                                      .bind(&Self::_containerImageLeague, "ContainerImageLeague", Optional)
                                      .bind(&Self::_containerImageItem, "ContainerImageItem", Optional);
    return info;
}

// The event must not be null, as its config is read here. _taskData is built from _userEvent,
// which therefore has to be declared before it.
EventDialogItem::EventDialogItem(Ref<player::UserGameEvent> running)
    : _userEvent(std::move(running)), _taskData(_userEvent->config, &_userEvent->eventConfig()) {}

void EventDialogItem::construct() {
    UIScrollableItem::construct();
    build(_userEvent ? "QuestItem" : "QuestItemLocked");
    setName(_taskData->name);
    if (_userEvent) {
        showRunningEvent();
    } else {
        _tfTitle->setText(T::domainText("eventsMainDialog", "comingUp"));
        // An event to come shows its title in the description's place, or a default text if it has
        // none.
        _tfDescr->setText(T::text(_taskData->title.empty() ? "eventComingUp_defaultDescription" : _taskData->title));
    }
    tick();
}

void EventDialogItem::show() {
    UIScrollableItem::show();
    // The flag is cleared as it is tested, so showing the tile again doesn't repaint it.
    if (std::exchange(_isPaintingPending, false)) {
        _containerImage->drawEventTileBackground(*_taskData, !_userEvent);
    }
}

void EventDialogItem::showRunningEvent() {
    _tfTitle->setText(T::text(_taskData->title));
    if (!_taskData->descr.empty()) {
        _tfDescr->setText(_taskData->getDescriptionString());
    }
    _newEventBadgeBg->setVisible(_userEvent->isNew);
    setTfText("NewEventBadgeBg.tfNew", T::domainText("eventsMainDialog", "new"));
    // A tournament shows its league and other events their goal icons, but a level of a location
    // shows neither.
    if (_taskData->isTournamentEvent()) {
        _containerImageLeague->drawEventLeague(farm::FarmUser::instance().leagueData());
    } else if (!_taskData->isLevelOfLocation()) {
        _containerImageItem->drawEventGoalIcons(*_taskData);
    }
    setVisibleIfPresent(getElement("NoLeague"), _taskData->isTournamentEvent());
    // Only the first counter is shown, and without one the bar is hidden.
    _progressBar->setVisible(_userEvent->firstCounter() != nullptr);
    if (_userEvent->firstCounter()) {
        initProgress(_userEvent->counters().front());
    }
    initTouch();
}

void EventDialogItem::tick() {
    _eventTimer->setTimeSeconds(_userEvent ? _userEvent->timeLeft() : _taskData->timeRemainTillNextStart());
}

void EventDialogItem::initProgress(player::UserTaskCounter& counter) {
    // The piggy bank's goal is out of reach on purpose; it is full at "maxCoins".
    const int target = _taskData->getParam("maxCoins", counter.config.value);
    // Building the tile counts as seeing the value, which is why the counter is changed here.
    counter.viewValueLastSeen = counter.value;
    // A target of 0 can't be a divisor, so the bar follows the time instead; otherwise 30 of 120
    // gives 0.25.
    _progressBar->show(counter.value, target,
                       target == 0 ? getProgressTimeRation() : static_cast<double>(counter.value) / target);
}

double EventDialogItem::getProgressTimeRation() const {
    const auto start = static_cast<double>(_userEvent->startTime());
    const double duration = static_cast<double>(_userEvent->endTime()) - start;
    // An event from 1000 to 2000 gives 0.25 at 1250 and stays at 1 after its end; one without a
    // positive duration counts as full.
    return duration <= 0 ? 1 : std::min(1.0, (player::TimeUtil::instance().serverTimeSeconds() - start) / duration);
}

void EventDialogItemEmpty::construct() {
    UIScrollableItem::construct();
    build("QuestItemEmpty");
    setName("NoEvents");
    setTfText("tfDescr", T::domainText("eventsMainDialog", "noEvents"));
}

}  // namespace game::dialogs
