#include "dialogs/level/GameGoalDialog.h"

#include "dialogs/level/goalRows.h"
#include "player/dialogs/levelDialogs.h"
#include "services/text/T.h"

namespace game::dialogs {

using services::T;

const ClassInfo& GameGoalDialog::info() {
    static const ClassInfo info = ClassInfo::of<GameGoalDialog, DialogWindowClickAreaClose>("dialogs.GameGoalDialog")
                                      .bind(&GameGoalDialog::_tfTitle, "PopupCanvas.MainBgPopup.tfTitle")
                                      .bind(&GameGoalDialog::_tfDescription, "PopupCanvas.tfDescr.tfDescr")
                                      .bind(&GameGoalDialog::_containerGoalsItems, "PopupCanvas.ContainerGoalsItems")
                                      .bind(&GameGoalDialog::_bossIcon, "PopupCanvas.BossImage");
    return info;
}

void GameGoalDialog::construct() {
    DialogWindowClickAreaClose::construct();
    setTemplates({.socialLandscape = "gameGoalDialog"});
}

void GameGoalDialog::initialize() {
    const player::GameGoalWindowParams& goals = params(player::GOAL_DIALOG);
    _closeCallback = goals.callback;
    const bool isBossFight = hasGoalOfType(goals.requirements, "boss_fight");
    _bossIcon->setVisible(isBossFight);
    getElement("PopupCanvas.BossGarland")->setVisible(isBossFight);
    getElement("PopupCanvas.Garland")->setVisible(!isBossFight);
    if (!isBossFight) {
        showGoals(*_containerGoalsItems, goals.requirements);
    }
    _tfTitle->setText(T::domainText("gameGoalDialog", "txtTitle"));
    _tfDescription->setText(
        T::domainText("gameStartDialog", match3::LevelRequirement::getTxtIdByRequirements(goals.requirements)));
    closeAfter(2.5);
}

void GameGoalDialog::completeTweenClose() {
    std::exchange(_closeCallback, {})();
    DialogWindowClickAreaClose::completeTweenClose();
}

}  // namespace game::dialogs
