/*
 * Turns a tutorial record into the object that runs its lesson. The record's type is looked up in
 * two tables of maker functions, the farm's first, and the maker found builds the lesson from the
 * record. The farm's table counts only while the farm is available. A new lesson needs an entry in
 * one of the tables, or createStep() returns null for it.
 */
#include "lessons/createStep.h"

#include <map>

#include "farm/model/config/FarmGameConfig.h"
#include "lessons/farm/MetaTutorialDecorStyleSteps.h"
#include "lessons/farm/MetaTutorialNotEnoughFarmstarsSteps.h"
#include "lessons/farm/buildingLessons.h"
#include "lessons/farm/cropLessons.h"
#include "lessons/farm/mainDialogLessons.h"
#include "lessons/farm/mapSideLessons.h"
#include "lessons/level/TutorialLevelSteps.h"
#include "lessons/map/TutorialBonusLocationOpenSteps.h"
#include "lessons/map/TutorialLeaderboardSteps.h"
#include "lessons/map/startBoosterLessons.h"

namespace game::lessons {

namespace {

using Record = Ref<const player::TutorialData>;
using Maker = Ref<flow::TutorialActionStepsBase> (*)(const Record&);

// Gives the constructors of different classes one signature, since a constructor's own address
// can't be taken and stored in a table.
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

// A name from here must not be in GAME_LESSONS too, or its type would start that other lesson
// while the farm is unavailable.
const std::map<std::string_view, Maker> FARM_LESSONS{
    {"metaStart", &makeSteps<MetaTutorialStartSteps>},
    {"metaContractCrop", &makeSteps<MetaTutorialContractCropSteps>},
    {"metaContractCropFinish", &makeSteps<MetaTutorialContractCropFinishSteps>},
    {"metaFinishTask1", &makeSteps<MetaTutorialBuldFinishSteps>},
    {"metaUpgrade", &makeSteps<MetaTutorialUpgradeSteps>},
    {"metaBoostBuild", &makeSteps<MetaTutorialBoostBuildSteps>},
    {"metaBoostWell", &makeSteps<MetaTutorialBoostWellSteps>},
    {"metaTaskDialog1", &makeSteps<MetaTutorialTaskDialog1Steps>},
    {"metaTaskDialog2", &makeSteps<MetaTutorialTaskDialog2Steps>},
    {"metaFarmLevel2", &makeSteps<MetaTutorialNewFarmLevelSteps>},
    {"metaNotEnoughFarmstars", &makeSteps<MetaTutorialNotEnoughFarmstarsSteps>},
    {"metaDecorStyle", &makeSteps<MetaTutorialDecorStyleSteps>},
    {"metaComeback", &makeSteps<MetaTutorialComebackSteps>},
    {"metaConversion", &makeSteps<MetaTutorialConversionSteps>},
};

}  // namespace

Ref<flow::TutorialActionStepsBase> createStep(const Record& tutorialData) {
    const std::string& type = tutorialData->stepData.tutorialType;
    // Without a farm, "metaStart" fails here, isn't in the other table either, and ends as null.
    // Asking contains() first keeps at() from throwing for an unknown type.
    if (FARM_LESSONS.contains(type) && farm::FarmGameConfig::instance().isFarmAvaliable()) {
        return FARM_LESSONS.at(type)(tutorialData);
    }
    return GAME_LESSONS.contains(type) ? GAME_LESSONS.at(type)(tutorialData) : nullptr;
}

}  // namespace game::lessons
