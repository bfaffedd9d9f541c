#include "dialogs/level_won/CelebrationDialog.h"

#include "dialogs/level/goalRows.h"
#include "player/dialogs/levelDialogs.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"

namespace game::dialogs {

const ClassInfo& CelebrationDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<CelebrationDialog, DialogWindowClickAreaClose>("dialogs.CelebrationDialog")
            .bind(&CelebrationDialog::_tfTitle, "PopupCanvas.Banner.tfTitle");
    return info;
}

void CelebrationDialog::construct() {
    DialogWindowClickAreaClose::construct();
    _useSafeArea = false;
    setTemplates({.socialLandscape = _look.templateName});
}

void CelebrationDialog::initialize() {
    const player::AnimationDialogParams& animation = params(player::TRIPLE_STAR_DIALOG);
    _callback = animation.callback1;
    _callbackParam = animation.param;
    _tfTitle->setText(services::T::domainText("gameWinDialog", _look.textId));
    const player::ILevelState* const level = player::ILevelState::current();
    showBossOfLevel(*this, level ? level->dataSources().requirements : match3::LevelRequirements());
    services::SoundManager::getInstance()->playJingle(_look.jingle);
    closeAfter(_look.seconds);
}

void CelebrationDialog::close() {
    const Ref<Object> keptDuringCall = refTo(this);
    DialogWindowClickAreaClose::close();
    std::exchange(_callback, {})(_callbackParam);
}

}  // namespace game::dialogs
