#include "player/quests/QuestItem.h"

#include <map>
#include <vector>

#include "platform/util/Cc.h"
#include "player/user/M3User.h"

namespace game::player {

namespace {

const std::map<std::string_view, std::vector<std::string_view>> counterKeysByQuestType = {
    {"ScoreQuest", {"scores"}},
    {"RedQuest", {"red"}},
    {"BlueQuest", {"blue"}},
    {"GreenQuest", {"green"}},
    {"YellowQuest", {"yellow"}},
    {"OrangeQuest", {"orange"}},
    {"PurpleQuest", {"purple"}},
    {"PinkQuest", {"pink"}},
    {"MilkQuest", {"milk"}},
    {"StonesQuest", {"yellow", "blue", "red", "green", "orange", "purple", "pink"}},
    {"RuneQuest", {"rune_ball", "rune_claw", "rune_eye", "rune_paw"}},
    {"BombQuest", {"effect_bomb"}},
    {"LineQuest", {"effect_horizontal", "effect_vertical"}},
    {"SuperQuest", {"effect_super"}},
    {"SquareQuest", {"effect_square"}},
    {"DiagonalQuest", {"effect_diagonal_cross"}},
    {"BonusBonusQuest",
     {"superSuper", "bombBomb", "bombSquare", "bombSuper", "lineBomb", "lineLine", "lineSquare", "lineSuper",
      "squareSquare", "squareSuper"}},
    {"LineBombQuest", {"lineBomb"}},
    {"IceQuest", {"ice"}},
    {"MarchQuest", {"moves_made"}},
    {QuestItem::LEVEL, {}},
    {QuestItem::INVITE, {}},
    {QuestItem::SEND_LIVE, {}},
    {QuestItem::POST_WIN, {}},
    {QuestItem::REQUEST_LIVE, {}},
};

}  // namespace

QuestItem::QuestItem(Ref<QuestData> questData) : _questData(std::move(questData)) {
    if (const auto keys = counterKeysByQuestType.find(questType()); keys != counterKeysByQuestType.end()) {
        _counterKeys = keys->second;
    } else {
        Cc::error("QUEST NOT FOUND " + questType());
    }
}

void QuestItem::updateCounter(const match3::LevelCounter& increments) {
    for (const std::string_view key : _counterKeys) {
        _questData->addCount(increments.getValue(key));
    }
    updateProgress();
}

void QuestItem::updateProgress() {
    if (questType() == LEVEL) {
        const int lastLevel = M3User::instance().findLastLevel();
        const auto record = M3User::instance().findLevel(lastLevel);
        _questData->setCount(record && record->completed() ? lastLevel : lastLevel - 1);
    }
}

}  // namespace game::player
