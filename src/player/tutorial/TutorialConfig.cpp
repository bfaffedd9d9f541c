/*
 * Loads the list of tutorials as a whole or not at all. parse converts record by record, down
 * through the steps to their actions, and an std::invalid_argument from any depth ends up in its
 * one handler. Each tutorial is then shared as a constant object.
 */
#include "player/tutorial/TutorialConfig.h"

#include <algorithm>

#include "platform/util/Cc.h"
#include "player/tutorial/TutorialRecord.h"

namespace game::player {

namespace {

TutorialStepData readStepData(const TutorialRecord& record) {
    TutorialStepData data{.tutorialType = record.text("tutorialType"),
                          .level = record.integer("level"),
                          .maxLevel = record.integer("maxLevel"),
                          .startImmediately = record.flag("startImmediately"),
                          .skip = record.flag("skip"),
                          .replay = record.integer("replay"),
                          .actions = {}};
    // The actions keep the order of the record. One malformed action fails the whole tutorial, and
    // with it the list.
    for (const Value& action : record.list("actions")) {
        data.actions.push_back(TutorialActionsData::fromRecord(action));
    }
    return data;
}

TutorialData readTutorial(const TutorialRecord& record) {
    // Without "data" the tutorial still loads, with an empty type and no actions.
    return {.id = record.integer("id"),
            .step = record.integer("step"),
            .enable = record.integer("enable"),
            .testAB = record.integer("testAB"),
            .level = record.integer("level"),
            .stepData = record.has("data") ? readStepData(record.record("data")) : TutorialStepData()};
}

}  // namespace

void TutorialConfig::parse(const Value& data) {
    // Checked before clearing, so that a null value keeps the tutorials loaded earlier.
    if (data.isNull()) {
        return;
    }
    _listData.clear();
    try {
        for (const Value& record : data.items()) {
            _listData.push_back(std::make_shared<TutorialData>(readTutorial({record, "tutorialConfig"})));
        }
    } catch (const std::invalid_argument& error) {
        // A record is added only once it has been read completely, so the size is the index, from
        // 0, of the one that failed: 2 for the third. It must be logged before the list is
        // cleared.
        Cc::error("Tutorial", _listData.size(), "is malformed, so no tutorial will run:", error.what());
        _listData.clear();
    }
}

// Gives 0 for an empty list. Tutorials that aren't enabled count as well, and the level compared
// is the tutorial's own, not that of its stepData.
int TutorialConfig::lastLevelWithTutorial() const {
    int last = 0;
    for (const Ref<const TutorialData>& tutorial : _listData) {
        last = std::max(last, tutorial->level);
    }
    return last;
}

}  // namespace game::player
