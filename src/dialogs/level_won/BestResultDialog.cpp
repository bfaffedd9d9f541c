#include "dialogs/level_won/BestResultDialog.h"

#include <stdexcept>

#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/social/tops/LevelTopHelper.h"
#include "player/user/UserLevel.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"
#include "widgets/social/AvatarLoader.h"

namespace game::dialogs {

using player::BEST_RESULT_DIALOG;
using player::M3Analytics;
using services::T;

const ClassInfo& BestResultDialog::info() {
    static const ClassInfo info = ClassInfo::of<BestResultDialog, DialogWindowScenery>("dialogs.BestResultDialog")
                                      .bind(&BestResultDialog::_buttonClose, "PopupCanvas.ButtonClose")
                                      .bind(&BestResultDialog::_buttonShare, "PopupCanvas.ButtonShare")
                                      .bind(&BestResultDialog::_tfTitle, "PopupCanvas.MainBgPopup.tfTitle")
                                      .bind(&BestResultDialog::_tfDescr, "PopupCanvas.tfDescr.tfDescr");
    return info;
}

void BestResultDialog::construct() {
    DialogWindowScenery::construct();
    _analyticsKey = "BestResultDialog";
    setTemplates({.socialLandscape = "bestResultDialog"});
}

void BestResultDialog::initialize() {
    const player::BestResultWindowParams& result = params(BEST_RESULT_DIALOG);
    const Ref<player::ILevelState> state = result.state.lock();
    if (!state || !result.friendInfo) {
        throw std::logic_error("The best-result dialog was opened without a level or a friend");
    }
    _level = state->getLevel();
    _tfTitle->setText(T::domainText("bestResultDialog", "txtTitle"));
    _tfDescr->setText(T::domainText("bestResultDialog", "txtDescr", T::Params{result.friendInfo->getName()}));
    _buttonShare->setLabel(T::domainText("bestResultDialog", "btnShare"));
    showPlayer("PopupCanvas.LevelWinner", player::M3Repository::getInstance().socialUser, result.myScore);
    showPlayer("PopupCanvas.LevelLooser", *result.friendInfo, result.friendScore);
    _buttonClose->addEventListener(display::Event::TRIGGERED, {this, &BestResultDialog::onCloseClick});
    _buttonShare->addEventListener(display::Event::TRIGGERED, {this, &BestResultDialog::onShare});
    player::Analytics::trackDesign("Viral:BeatFriendWallPost:Proposed", 1, M3Analytics::areaLevel(_level));
    services::SoundManager::getInstance()->playJingle("18_Rate_up");
}

void BestResultDialog::showPlayer(const std::string& column, const shell::SocialUser& user, int score) {
    setTfText(column + ".tfName", user.getName());
    setTfText(column + ".tfLevel", std::to_string(score));
    if (DisplayObjectContainer* const avatar = getContainer(column + ".Avatar.ContainerAvatar")) {
        avatar->addChild(make<widgets::AvatarLoader>(user.photo, 100.0F, 100.0F));
    }
}

Delegate<void()> BestResultDialog::finishingState() const {
    return Delegate<void()>::closure(
        &player::M3Repository::getInstance(),
        [state = params(BEST_RESULT_DIALOG).state, level = _level, source = currentTemplate()->name()] {
            player::FirebaseEventSender::postScore(level, source);
            if (const Ref<player::ILevelState> running = state.lock()) {
                running->finishState();
            }
        });
}

void BestResultDialog::onShare(display::Event& /*event*/) {
    if (closed()) {
        return;
    }
    const std::string area = M3Analytics::areaLevel(_level);
    player::CategoryInterface::buttonClickDialog("btnShare", area);
    player::Analytics::trackDesign("Viral:BeatFriendWallPost:Agree", 1, area);
    const player::BestResultWindowParams& result = params(BEST_RESULT_DIALOG);
    close();
    player::LevelTopHelper::getInstance().postWall(std::stoi(player::UserLevel::idToName(_level)), result.myScore,
                                                   result.friendScore, *result.friendInfo, finishingState());
}

bool BestResultDialog::onEscapeButtonClicked() {
    if (!closed()) {
        player::CategoryInterface::buttonClickDialog("btnClose", M3Analytics::areaLevel(_level));
        close();
        finishingState()();
    }
    return true;
}

}  // namespace game::dialogs
