#include "dialogs/level_lost/showEventPreLoseDialog.h"

#include "dialogs/level_lost/PrefailSession.h"
#include "match3/board/QuestEvent.h"
#include "player/M3Repository.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/events/M3EventsGoalProgress.h"

namespace game::dialogs {

bool showEventPreLoseDialog(const Ref<match3::LevelCounter>& counter, Delegate<void()> onConfirm,
                            Delegate<void()> onCancel) {
    using match3::QuestEvent;
    if (PrefailSession::getInstance().getEventPreLoseDialogNeverShow()) {
        return false;
    }
    player::M3Repository& repository = player::M3Repository::getInstance();
    const auto warning = make<player::EventGoalsDialogParams>(nullptr);
    warning->callback = std::move(onConfirm);
    warning->callbackCancel = std::move(onCancel);
    const auto onResponse = [&](events::Event& event) {
        warning->goalsProgress = event.data().asObject<player::M3EventsGoalProgress>();
    };
    const Hold listening =
        repository.listen(QuestEvent::PROGRESS_CALCULATE_RESPONSE, events::Listener::closure(&repository, onResponse));
    repository.dispatchEvent(QuestEvent(QuestEvent::PROGRESS_CALCULATE_REQUEST, counter));
    return warning->goalsProgress && !warning->goalsProgress->isEmpty() &&
           player::openDialog(player::EVENT_PRE_LOOSE_DIALOG, warning, {.top = true});
}

}  // namespace game::dialogs
