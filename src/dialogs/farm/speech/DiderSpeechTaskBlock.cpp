/*
 * Shows the task that a spoken line names, or hides the card. setSpeakItem() looks the task up in
 * the game configuration by the line's "quest" and takes title and picture from the upgrade
 * description helper.
 */
#include "dialogs/farm/speech/DiderSpeechTaskBlock.h"

#include "dialogs/farm/common/DovizudivUpgradeDescriptionHelper.h"
#include "player/config/GameConfig.h"
#include "services/text/T.h"

namespace game::dialogs {

const ClassInfo& DiderSpeechTaskBlock::info() {
    static const ClassInfo info = ClassInfo::of<DiderSpeechTaskBlock, UIElement>("dialogs.DiderSpeechTaskBlock")
                                      .bind(&DiderSpeechTaskBlock::_tfTitle, "tfTitle")
                                      .bind(&DiderSpeechTaskBlock::_tfTask, "tfTask")
                                      .bind(&DiderSpeechTaskBlock::_containerImage, "ContainerImage");
    return info;
}

void DiderSpeechTaskBlock::setSpeakItem(const player::ScenarioStepItem& line) {
    constexpr float ICON_SIZE = 110;
    const auto task = player::GameConfig::instance().tasks.getByName(line.text("quest"));
    // Set in both cases before the early return, so a line without a task also hides the card left
    // by the line before.
    setVisible(task != nullptr);
    if (!task) {
        return;
    }
    _tfTitle->setText(services::T::domainText("common", "new_task"));
    _tfTask->setText(DovizudivUpgradeDescriptionHelper::getTaskTile(*task));
    // The icon is made for the first task and then reused. Making one each time would pile up
    // icons in the container.
    if (!_icon) {
        _icon = make<widgets::MetagameIconConinater>();
        _icon->targetSize(ICON_SIZE, ICON_SIZE);
        _containerImage->addChild(_icon);
    }
    _icon->updateByUrl(DovizudivUpgradeDescriptionHelper::getTaskIcon(*task));
}

}  // namespace game::dialogs
