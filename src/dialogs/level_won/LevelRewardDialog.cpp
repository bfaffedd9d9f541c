#include "dialogs/level_won/LevelRewardDialog.h"

#include "flow/tutorial/overlay/TutorialIconAnimated.h"
#include "player/dialogs/eventDialogs.h"
#include "player/events/M3EventsGoalProgress.h"
#include "services/text/T.h"
#include "widgets/events/EventGoalItem.h"

namespace game::dialogs {

using services::T;

const ClassInfo& LevelRewardDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<LevelRewardDialog, DialogWindowClickAreaClose>("dialogs.LevelRewardDialog")
            .bind(&LevelRewardDialog::_tfTitle, "PopupCanvas.tfTitle")
            .bind(&LevelRewardDialog::_buttonContinue, "PopupCanvas.ButtonContinue")
            .bind(&LevelRewardDialog::_containerFairyIcon, "PopupCanvas.TutorialIconCont")
            .bind(&LevelRewardDialog::_containerGoalsItems, "PopupCanvas.ContainerGoalsItems");
    return info;
}

void LevelRewardDialog::construct() {
    DialogWindowClickAreaClose::construct();
    setTemplates(ui::TemplateVariants::both("PopupLevelReward"));
}

void LevelRewardDialog::initialize() {
    constexpr float ROW_WIDTH = 850;
    const player::EventGoalsDialogParams& reward = params(player::LEVEL_REWARD_DIALOG);
    _closeCallback = reward.callback;
    std::vector<Ref<widgets::EventGoalItem>> items;
    for (const player::M3EventsGoalProgress::Goal& goal : reward.goalsProgress->goals()) {
        items.push_back(make<widgets::EventGoalItem>(goal, "LevelRewardItem"));
    }
    widgets::EventGoalItem::addInRow(*_containerGoalsItems, items, ROW_WIDTH);
    const auto fairy = make<flow::TutorialIconAnimated>("FairyTutorial");
    _containerFairyIcon->addChild(fairy);
    fairy->initialise();
    _tfTitle->setText(T::domainText("levelRewardDialog", "title"));
    _buttonContinue->setLabel(T::domainText("common", "continue"));
    closeAfter(2.5);
}

void LevelRewardDialog::completeTweenClose() {
    const Delegate<void()> callback = std::exchange(_closeCallback, {});
    DialogWindowClickAreaClose::completeTweenClose();
    callback();
}

}  // namespace game::dialogs
