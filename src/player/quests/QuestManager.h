#pragma once

#include <string_view>
#include <vector>

#include "net/Method.h"
#include "platform/base/Hold.h"
#include "platform/events/Event.h"
#include "player/quests/LevelCounterGrowth.h"
#include "player/quests/QuestItem.h"

namespace game::player {

/// Counts the progress of the level quest, reports it, and says when the quest dialog is due. This game makes it
/// disabled: it then hears nothing, and every question is answered with no.
class QuestManager : public Object {
public:
    static QuestManager& getInstance();

    explicit QuestManager(bool enabled) : _enabled(enabled) {}

    bool enabled() const { return _enabled; }
    /// To be called once, when the user is loaded.
    void initialize();

    /// The tasks that levels have advanced since their last QuestData::retrieveData().
    std::vector<Ref<QuestData>> getPostLevelItems() const;

    /// All three tasks are completed, and the dialog has yet to show one of them so.
    bool progressAndShowed() const;
    bool openDialogAtStart() const { return completedCount() >= 2; }
    /// The dialog opens at the start, and its first task waits for a social action.
    bool isShowQuestArrow() const;
    /// What the button of a social task does; empty for other types.
    Delegate<void()> getSocialQuestCallbacks(std::string_view type);

    /// Set by the quest dialog.
    bool showed = false;

private:
    void loadQuests();
    void progressLevel();
    void onQuestsUpdated(events::Event&) { loadQuests(); }
    void onOpenLevel(events::Event&) { progressLevel(); }
    void progressFieldHandler(events::Event& event);
    void progressSocialHandler(events::Event& event);
    void saveProgressesHandler(events::Event& event);

    void saveProgress(const QuestData& data, net::ReplyCallback callback = {});
    void saveInTurn(std::vector<Ref<QuestData>> waiting);
    void announceSocialCompletion(const Ref<QuestData>& data);
    void postWin();
    void onPosting(bool published);

    QuestItem* getQuestItem(std::string_view type);
    int completedCount() const;

    bool _enabled;
    std::vector<QuestItem> _items;
    LevelCounterGrowth _growth;
    Hold _waitScreen;
};

}  // namespace game::player
