#include "player/quests/QuestManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/QuestEvent.h"
#include "net/ApiConnector.h"
#include "platform/context/AppContext.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/CategoryQuest.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/commands/Methods.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/quests/UserQuest.h"
#include "player/social/SocialApi.h"
#include "player/social/posts/Postings.h"
#include "player/user/M3User.h"
#include "shell/states/StateIds.h"

namespace game::player {

using match3::QuestEvent;

namespace {

/// The friends list that a social task's button opens; null for other types.
Ref<FriendsListParams> friendsListFor(std::string_view type) {
    const auto params = make<FriendsListParams>();
    if (type == QuestItem::INVITE) {
        params->reference = "inv_task";
    } else if (type == QuestItem::SEND_LIVE) {
        params->reference = "send_task";
        params->giftId = RewardNames::LIFE;
    } else if (type == QuestItem::REQUEST_LIVE) {
        params->reference = "ask_task";
        params->requestId = RewardNames::LIFE;
    }
    return params->reference.empty() ? nullptr : params;
}

}  // namespace

QuestManager& QuestManager::getInstance() {
    return context::AppContext::get<QuestManager>();
}

void QuestManager::initialize() {
    if (!_enabled) {
        return;
    }
    M3Repository& repository = M3Repository::getInstance();
    repository.addEventListener(QuestEvent::QUESTS_UPDATED, {this, &QuestManager::onQuestsUpdated});
    repository.addEventListener(QuestEvent::PROGRESS_FIELD, {this, &QuestManager::progressFieldHandler});
    repository.addEventListener(QuestEvent::PROGRESS_SOCIAL, {this, &QuestManager::progressSocialHandler});
    repository.addEventListener(QuestEvent::SAVE_PROGRESSES, {this, &QuestManager::saveProgressesHandler});
    repository.addEventListener(QuestEvent::OPEN_LEVEL, {this, &QuestManager::onOpenLevel});
    loadQuests();
}

void QuestManager::loadQuests() {
    const std::vector<Ref<QuestData>>& tasks = M3User::instance().quest()->tasks();
    _items = std::vector<QuestItem>(tasks.begin(), tasks.end());
    progressLevel();
}

QuestItem* QuestManager::getQuestItem(std::string_view type) {
    const auto found = std::ranges::find(_items, type, &QuestItem::questType);
    return found == _items.end() ? nullptr : &*found;
}

int QuestManager::completedCount() const {
    return static_cast<int>(
        std::ranges::count_if(_items, [](const QuestItem& item) { return item.questData()->completed(); }));
}

std::vector<Ref<QuestData>> QuestManager::getPostLevelItems() const {
    std::vector<Ref<QuestData>> changed;
    for (const QuestItem& item : _items) {
        if (item.isPostLevel() && item.questData()->dirty()) {
            changed.push_back(item.questData());
        }
    }
    return changed;
}

bool QuestManager::progressAndShowed() const {
    return completedCount() == 3 &&
           std::ranges::any_of(_items, [](const QuestItem& item) { return !item.questData()->playedAnimation; });
}

bool QuestManager::isShowQuestArrow() const {
    if (!openDialogAtStart()) {
        return false;
    }
    const QuestData& first = *_items.front().questData();
    return !first.completed() && (first.type() == QuestItem::POST_WIN || friendsListFor(first.type()));
}

Delegate<void()> QuestManager::getSocialQuestCallbacks(std::string_view type) {
    if (!_enabled) {
        return nullptr;
    }
    if (const Ref<FriendsListParams> list = friendsListFor(type)) {
        return Delegate<void()>::closure(this, [list] { SocialApi::getInstance().openFriendListDialog(list); });
    }
    return type == QuestItem::POST_WIN ? Delegate<void()>(this, &QuestManager::postWin) : nullptr;
}

void QuestManager::progressLevel() {
    if (QuestItem* item = getQuestItem(QuestItem::LEVEL)) {
        item->updateProgress();
        saveProgress(*item->questData());
    }
}

void QuestManager::progressFieldHandler(events::Event& event) {
    const auto counter = event.data().asObject<match3::LevelCounter>();
    if (!counter) {
        return;
    }
    const Ref<match3::LevelCounter> increments = _growth.takeDifference(*counter);
    // A listener may cause the quests to be loaded anew.
    for (QuestItem& item : std::vector(_items)) {
        if (item.questData()->completed()) {
            continue;
        }
        item.updateCounter(*increments);
        if (item.questData()->completed()) {
            M3Repository::getInstance().dispatchEvent(QuestEvent(QuestEvent::COMPLETED, item.questData()));
        }
        saveProgress(*item.questData());
    }
}

void QuestManager::progressSocialHandler(events::Event& event) {
    const QuestItem* item = getQuestItem(event.data().asString());
    if (!item || item->questData()->completed()) {
        return;
    }
    const Ref<QuestData> data = item->questData();
    data->addCount(1);
    const auto announce = [this, data](const Value&) { announceSocialCompletion(data); };
    saveProgress(*data, data->completed() ? net::ReplyCallback::closure(this, announce) : nullptr);
}

void QuestManager::announceSocialCompletion(const Ref<QuestData>& data) {
    M3Repository& repository = M3Repository::getInstance();
    if (repository.dialogManager) {
        repository.dialogManager->closeWindow("FriendsListTemplate");
    }
    if (!shell::StateIds::hasBoard(repository.getCurrentStateName()) && !isDialogOpen(QUEST_DIALOG.id)) {
        openDialog(QUEST_DIALOG);
    }
    repository.dispatchEvent(QuestEvent(QuestEvent::COMPLETED, data));
}

void QuestManager::saveProgress(const QuestData& data, net::ReplyCallback callback) {
    if (!data.dirty()) {
        return;
    }
    const bool delayed = !isDialogOpen(QUEST_DIALOG.id);
    net::ApiConnector::getInstance().call(Methods::makeQuestProgress(data.id(), data.count(), delayed),
                                          std::move(callback));
    Analytics::trackDesign(CategoryQuest::progress(data.id()), data.count(), M3Analytics::areaLastLv());
}

void QuestManager::saveProgressesHandler(events::Event&) {
    saveInTurn(getPostLevelItems());
}

void QuestManager::saveInTurn(std::vector<Ref<QuestData>> waiting) {
    if (waiting.empty()) {
        return;
    }
    const Ref<QuestData> first = waiting.front();
    waiting.erase(waiting.begin());
    saveProgress(*first, net::ReplyCallback::closure(this, [this, waiting](const Value&) { saveInTurn(waiting); }));
}

void QuestManager::postWin() {
    SocialApi& social = SocialApi::getInstance();
    _waitScreen = holdWaitScreen();
    const PostingTranslation text{social.networkCode() == NetworkCodes::OK ? "socialTexts_socialQuestShare_ok"
                                                                           : "socialTexts_socialQuestShare"};
    Postings::getInstance().post({text, social.bestResultAttachment()}, "post_quest_task", "",
                                 {this, &QuestManager::onPosting});
}

void QuestManager::onPosting(bool published) {
    _waitScreen.release();
    if (published) {
        M3Repository::getInstance().dispatchEvent(QuestEvent(QuestEvent::PROGRESS_SOCIAL, QuestItem::POST_WIN));
        FirebaseEventSender::postScore(M3User::instance().findLastLevel(), QuestItem::POST_WIN);
    }
}

}  // namespace game::player
