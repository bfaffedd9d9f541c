/*
 * Derives the button's badge and arrow from the player's active tasks. Events about tasks and
 * collections, as well as the speech dialog, lead to updateInfo, which scans all the tasks afresh.
 * The badge is set there directly, whereas the arrow goes through _isArrowWanted, so that a change
 * of tutorial state can decide again without a scan.
 */
#include "farm/field/panels/MetagameTasksButton.h"

#include "farm/field/BuilderField.h"
#include "farm/field/farmDialogs.h"
#include "farm/field/scenes/speech/speechDialogs.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/user/FarmUser.h"
#include "flow/ArrowController.h"
#include "flow/tutorial/TutorialView.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "shell/dialogs/DialogEvent.h"

namespace game::farm {

const ClassInfo& MetagameTasksButton::info() {
    static const ClassInfo info = ClassInfo::of<MetagameTasksButton, UIButton>("farm.MetagameTasksButton")
                                      .bind(&MetagameTasksButton::_animationInfo, "animation_BtnInfo")
                                      .bind(&MetagameTasksButton::_animationArrow, "animation_BigRedArrow");
    return info;
}

void MetagameTasksButton::onUIInitialized() {
    using player::UserEvent;
    const events::Listener update{this, &MetagameTasksButton::taskUpdateHandler};
    for (const char* const type : {UserEvent::TASK_CREATED, UserEvent::TASK_COMPLETED, UserEvent::TASK_UPDATED}) {
        _listening.push_back(player::User::instance().tasks().listen(type, update));
    }
    _listening.push_back(FarmUser::instance().listen(FarmGameEvent::COLLECTIONS_ALERT, update));
    for (const auto& type : {shell::DialogEvent::OPEN_DIALOG, shell::DialogEvent::START_CLOSING_DIALOG}) {
        _listening.push_back(eventDispatcher().listen(type, {this, &MetagameTasksButton::openDialogHandler}));
    }
    _listening.push_back(flow::TutorialView::getInstance().listen(
        flow::TutorialView::IS_TUTORIAL_CHANGE, {this, &MetagameTasksButton::tutorialView_changeHandler}));
    updateInfo();
}

void MetagameTasksButton::onDesrtoying() {
    _listening.clear();
    _arrowRegistration.release();
}

void MetagameTasksButton::openDialogHandler(shell::DialogEvent& event) {
    const std::string& id = event.queueNode->windowName;
    // Both marks go when the main dialog opens and again when it starts to close. _isArrowWanted
    // keeps its value, so the next task event or tutorial change can bring the arrow back.
    if (id == META_MAIN_DIALOG.id) {
        _animationInfo->setVisible(false);
        setArrowShown(false);
    } else if (id == SPEECH_DIALOG.id) {
        updateInfo();
    }
}

void MetagameTasksButton::updateInfo() {
    constexpr int FIRST_LEVEL_WITHOUT_ARROW = 10;
    bool canComplete = false;
    bool canAct = false;
    bool isWaiting = false;
    int inProgress = 0;
    for (const Ref<player::UserTask>& task : player::User::instance().tasks().getActiveTasks()) {
        // One finished task is enough for canComplete. A task in progress that cannot be completed
        // yet sets isWaiting, which holds the arrow back unless another task can be completed.
        canComplete = canComplete || task->completed() || task->availableToShowCompleteBtn;
        canAct = canAct || task->userCanDoSomething();
        if (task->inProgress()) {
            isWaiting = isWaiting || !task->availableToShowCompleteBtn;
            ++inProgress;
        }
    }
    const FarmUser& user = FarmUser::instance();
    const bool houseHasArrow = BuilderField::instance() && BuilderField::instance()->getObject(BuildingArrowSelector());
    // At level 9, with something to do and nothing in progress, the arrow is wanted; at level 10
    // it is not. An arrow on a building takes precedence, so the two do not compete.
    _isArrowWanted =
        canAct && user.level() < FIRST_LEVEL_WITHOUT_ARROW && (canComplete || !isWaiting) && !houseHasArrow;
    // A single task in progress does not raise the badge by itself, but two do, even if the player
    // can do nothing for them now.
    _animationInfo->setVisible(canComplete || canAct || inProgress >= 2 || user.collection().isAlertShow());
    updateArrowVisible();
}

void MetagameTasksButton::updateArrowVisible() {
    setArrowShown(_isArrowWanted && !flow::TutorialView::getInstance().isTutorial());
}

void MetagameTasksButton::setArrowShown(bool isShown) {
    _animationArrow->setVisible(isShown);
    if (!isShown) {
        _arrowRegistration.release();
    } else if (!_arrowRegistration) {
        _arrowRegistration = flow::ArrowController::instance().addShow(this);
    }
}

}  // namespace game::farm
