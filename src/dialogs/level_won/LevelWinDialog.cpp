#include "dialogs/level_won/LevelWinDialog.h"

#include <algorithm>
#include <stdexcept>

#include "assets/libraries/AssetManager.h"
#include "match3/goals/near_miss/FuuuChecker.h"
#include "match3/levels/LevelsManager.h"
#include "net/ApiConnector.h"
#include "platform/base/Utf8.h"
#include "platform/context/Injector.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/dialogs/openDialog.h"
#include "player/quests/UserQuest.h"
#include "player/social/SocialApi.h"
#include "player/social/posts/Postings.h"
#include "player/social/tops/LevelTopHelper.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "services/sound/SoundManager.h"
#include "services/sound/Sounds.h"
#include "services/storage/LocalData.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"

namespace game::dialogs {

using player::M3Repository;
using player::M3User;
using services::T;
using tween::Delayed;

namespace {

int bestScoreOn(int level) {
    const Ref<player::UserLevel> record = M3User::instance().findLevel(level);
    return record ? record->scores : 0;
}

bool wasPostedAboutToday(const std::string& friendId) {
    const double last = services::LocalData::getInstance().getFloat(player::LevelTopHelper::lastPostingKey(friendId));
    return player::TimeUtil::isDaysEqual(last, player::TimeUtil::localTime());
}

}  // namespace

const ClassInfo& LevelWinDialog::info() {
    static const ClassInfo info = ClassInfo::of<LevelWinDialog, DialogWindowWithTopList>("dialogs.LevelWinDialog")
                                      .bind(&LevelWinDialog::_buttonClose, "PopupCanvas.ButtonClose")
                                      .bind(&LevelWinDialog::_buttonPlay, "PopupCanvas.ButtonPlay")
                                      .bind(&LevelWinDialog::_buttonShare, "PopupCanvas.ButtonShare")
                                      .bind(&LevelWinDialog::_tfTitle, "PopupCanvas.MainBgPopup.tfTitle")
                                      .bind(&LevelWinDialog::_tfScoreTitle, "PopupCanvas.MainBgPopup.tfScoreTitle")
                                      .bind(&LevelWinDialog::_tfScore, "PopupCanvas.MainBgPopup.tfScore");
    return info;
}

void LevelWinDialog::construct() {
    DialogWindowWithTopList::construct();
    _analyticsKey = "LevelResults";
    setTemplates(getTemplates());
}

ui::TemplateVariants LevelWinDialog::getTemplates() const {
    return ui::TemplateVariants::both(nameForKind(_kind, "levelWinDialog", "bossLevelWinDialog", "hardLevelWinDialog"));
}

void LevelWinDialog::initialize() {
    const Ref<player::ILevelState> state = win().state.lock();
    if (!state || !state->injector()) {
        throw std::logic_error("The win dialog was opened without a level");
    }
    _level = state->getLevel();
    _previousStarLevel = M3User::instance().getLevelStar(_level);
    _lastBestScore = bestScoreOn(_level);
    _comixEndData = state->dataSources().comixEndData;

    _tfTitle->setText(T::domainText("gameWinDialog", "txtTitle"));
    _tfScoreTitle->setText(utf8::upperCase(T::domainText("gameWinDialog", "txtDoneMessage")));
    _tfScore->setText(std::to_string(win().finalScore));
    _buttonPlay->setLabel(T::domainText("gameWinDialog", "btnOk"));
    _buttonClose->addEventListener(display::Event::TRIGGERED, {this, &LevelWinDialog::onCloseClick});
    _buttonPlay->addEventListener(display::Event::TRIGGERED, {this, &LevelWinDialog::onPlayClick});
    _buttonShare->addEventListener(display::Event::TRIGGERED, {this, &LevelWinDialog::onShareClick});
    _buttonShare->setButtonForOffline(_buttonPlay, nullptr);
    if (M3User::instance().findLastLevel() <
        shell::ApplicationConfig::getInstance().getParameter("disableWinShare").toInt()) {
        _buttonShare->withdraw();
    }

    if (state->isReplay()) {
        showResult();
    } else {
        hideWhileLoadData();
        sendLevelComplete(*state);
    }
}

// The result.

void LevelWinDialog::sendLevelComplete(const player::ILevelState& state) {
    const Ref<match3::FuuuChecker> attempts = state.injector()->get<match3::FuuuChecker>();
    attempts->updateFuuuAttempts(true);
    _levelEnd = make<player::MethodLevelEnd>(
        _level, win().finalScore, win().star.value, true, attempts->getLoseAttempts(), attempts->getFreezeAttempts(),
        state.dataSources().levelDifficulty, player::Analytics::getInstance().levelStatistics.get());
    net::ApiConnector::getInstance().call(_levelEnd, {this, &LevelWinDialog::onLevelEndedWin});
}

void LevelWinDialog::onLevelEndedWin(const Value& reply) {
    if (reply["response"]["ended"].isMap()) {
        storeLevelResult(reply["response"]);
    } else {
        // The win is in the device's record already. It counts as made offline, and goes up with the next sync.
        Cc::errorch("LevelWinDialog", "end level data error");
        net::ApiConnector::getInstance().markLocalChanged();
        player::User::instance().updateData(_levelEnd->localResponse());
        storeLevelResult(_levelEnd->localResponse());
    }
    showComleteLoadData();
    if (!closed() && !disposed()) {
        showResult();
    }
}

void LevelWinDialog::storeLevelResult(const Value& response) const {
    M3User& user = M3User::instance();
    player::LevelResultDO& result = M3Repository::getInstance().levelResult;
    result.firstQuest = !user.quest()->available() && !response["quest"].isNull();
    result.takeWin(response, _previousStarLevel);
    result.comixEndData = _comixEndData;

    if (result.isFirstWin() && user.m3ChurnBonus().canUseOn(match3::LevelsManager::isBonusLevel(_level),
                                                            result.endedLevel()->completedCnt - 1)) {
        user.m3ChurnBonus().useBonus();
    }
    if (result.bonusLocationOpened) {
        const Value& opened = response["rewardBonusLocation"]["location"];
        player::FirebaseEventSender::openBonusLocation((opened.isMap() ? opened["location"] : opened).asInt());
    }
}

void LevelWinDialog::showResult() {
    _isDialogReady = true;
    addFriendsTop(_kind, _level);
    if (const Ref<player::ILevelState> state = win().state.lock()) {
        state->tutorialFinish();
    }
    for (int place = 1; place <= win().star.value; ++place) {
        Delayed::call(0.2 + 0.5 * (place - 1), this, &LevelWinDialog::animateStar, place);
    }
    Delayed::call(2, this, &LevelWinDialog::animateStarsIdle);
}

void LevelWinDialog::animateStar(int place) {
    DisplayObjectContainer* const container = getContainer("PopupCanvas.Star_" + std::to_string(place));
    if (!container) {
        throw std::runtime_error("Can't find container 'Star_" + std::to_string(place) + "'");
    }
    if (const auto star = assets::AssetManager::getByName("common")->createSkeletalAnimationClip("starAnimation")) {
        container->addChild(star);
        star->gotoAndPlay("starAnimation");
        _stars.push_back(star);
    }
    services::SoundManager::getInstance()->playJingle(services::Sounds::STARS[place]);
}

void LevelWinDialog::animateStarsIdle() {
    for (const Ref<animation::SkeletalAnimationClip>& star : _stars) {
        star->gotoAndPlay("starAnimationIdle", 0);
    }
}

// Leaving.

/// Null unless this win has set a new best score, and that has passed a friend who wasn't posted about today.
Ref<player::BestResultWindowParams> LevelWinDialog::findOvertakenFriend() const {
    const int myScore = bestScoreOn(_level);
    const player::FriendTopData* best = nullptr;
    for (const player::FriendTopData& row : player::LevelTopHelper::getInstance().getFriendsTop()) {
        if (row.socialId != M3Repository::getInstance().socialUser.userId && row.scores > (best ? best->scores : 0) &&
            row.scores < myScore && !wasPostedAboutToday(row.socialId)) {
            best = &row;
        }
    }
    if (!_topList || !best || myScore != win().finalScore || _lastBestScore >= best->scores) {
        return nullptr;
    }
    const auto result = make<player::BestResultWindowParams>();
    result->state = win().state;
    result->friendInfo = player::SocialApi::getInstance().getFriendInfo(best->socialId);
    result->friendScore = best->scores;
    result->myScore = myScore;
    return result->friendInfo ? result : nullptr;
}

void LevelWinDialog::leave(std::string_view button) {
    if (!_isDialogReady || isLeaving()) {
        return;
    }
    const Ref<Object> keptDuringCall = refTo(this);
    const std::string area = player::M3Analytics::areaLevel(_level);
    player::CategoryInterface::buttonClickDialog(button, area);
    if (const Ref<player::UserLevel> record = M3User::instance().findLevel(_level); record && button == "btnShare") {
        player::Postings::getInstance().postWinLevel(*record, win().finalScore, area, _kind == LevelKind::Boss,
                                                     currentTemplate()->name());
    }
    Delayed::killCallsTo(this, &LevelWinDialog::animateStar);
    animateCloseFriendsPanel();
    M3Repository::getInstance().dispatchUserUpdate();
    if (const Ref<player::BestResultWindowParams> overtaken = findOvertakenFriend()) {
        player::openDialog(player::BEST_RESULT_DIALOG, overtaken);
    } else if (const Ref<player::ILevelState> state = win().state.lock()) {
        state->finishState();
    }
}

bool LevelWinDialog::onEscapeButtonClicked() {
    leave("btnClose");
    return true;
}

void LevelWinDialog::close() {
    Delayed::killCallsTo(this, &LevelWinDialog::animateStar);
    DialogWindowWithTopList::close();
}

}  // namespace game::dialogs
