#include "lessons/createStep.h"

#include <map>

#include "farm/model/config/FarmGameConfig.h"
#include "lessons/level/TutorialLevelSteps.h"
#include "lessons/map/TutorialBonusLocationOpenSteps.h"
#include "lessons/map/TutorialLeaderboardSteps.h"
#include "lessons/map/startBoosterLessons.h"
#include "platform/base/Log.h"

namespace game::lessons {

namespace {

using Record = Ref<const player::TutorialData>;
using Maker = Ref<flow::TutorialActionStepsBase> (*)(const Record&);

template <class Steps>
Ref<flow::TutorialActionStepsBase> makeSteps(const Record& data) {
    return make<Steps>(data);
}

const std::map<std::string_view, Maker> GAME_LESSONS{
    {"level", &makeSteps<TutorialLevelSteps>},
    {"bonusLocationOpen", &makeSteps<TutorialBonusLocationOpenSteps>},
    {"leaderboard", &makeSteps<TutorialLeaderboardSteps>},
    {"startBooster", &makeSteps<TutorialStartBoosterSteps>},
    {"startBoosterBuy", &makeSteps<TutorialStartBoosterBuySteps>},
    {"startBoosterReminder", &makeSteps<TutorialStartBoosterReminderSteps>},
};

const std::map<std::string_view, Maker> FARM_LESSONS{};

}  // namespace

Ref<flow::TutorialActionStepsBase> createStep(const Record& tutorialData) {
    notBuiltYet("the tables of lessons");
    const std::string& type = tutorialData->stepData.tutorialType;
    if (FARM_LESSONS.contains(type) && farm::FarmGameConfig::instance().isFarmAvaliable()) {
        return FARM_LESSONS.at(type)(tutorialData);
    }
    return GAME_LESSONS.contains(type) ? GAME_LESSONS.at(type)(tutorialData) : nullptr;
}

}  // namespace game::lessons
