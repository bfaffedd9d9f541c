/*
 * Keeps one record for each reached level in a numbered list and saves that list under its own
 * key, apart from the user record. Results of attempts pass through markResult(), which stamps the
 * time and marks the record for upload; addDataForSync() later picks the records by that mark. The
 * other setters only mark the list as changed, which makes the next flush save it but causes no
 * upload. Since records are shared maps, a change needs no writing back to the list, yet it does
 * need levelsChanged().
 */
#include "player/offline/M3LocalLevelsProcessor.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "match3/levels/LevelsManager.h"
#include "platform/base/clampedSum.h"
#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "player/config/GameConfig.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/UserLocalTimestamp.h"
#include "player/offline/recordEditing.h"
#include "shell/Repository.h"

namespace game::player {

M3LocalLevelsProcessor& M3LocalLevelsProcessor::instance() {
    return context::AppContext::get<M3LocalLevelsProcessor>();
}

// The list counts as loaded even when the reply had none, so an empty one may be saved from now
// on. The log shows -1 for a value that is not a list.
void M3LocalLevelsProcessor::setLevels(const Value& levels) {
    Cc::log(fmt::format("LocalUserLevelsProcessor :: setLevels : count(levels) == {}",
                        levels.isList() ? std::ssize(levels.items()) : -1));
    _levels.assign(levels);
    _isLoaded = true;
}

// A reply may carry single records under three keys and lists under two more. Keys that are absent
// give no map and are skipped. For a level that occurs twice, the record from "changedLv" is put
// last.
void M3LocalLevelsProcessor::updateFromResponse(Value& updatedData, bool /*isLocal*/) {
    ValueList records;
    for (const char* const key : {"openedLv", "openedBonusLv", "ended"}) {
        records.push_back(updatedData[key]);
    }
    std::ranges::copy(updatedData["levels"].items(), std::back_inserter(records));
    std::ranges::copy(updatedData["changedLv"].items(), std::back_inserter(records));
    for (const Value& record : records) {
        if (record.isMap()) {
            _levels.put(record);
            levelsChanged();
        }
    }
}

// Joins the separately saved levels to the user record, so that loading finds them under "levels"
// as in a server's reply. If none are saved, the record goes on without them.
void M3LocalLevelsProcessor::updateSavedUser(Value& userData) {
    const Value stored = shell::Repository::getInstance()->localDataUtil().getSavedResponse(STORE_KEY, "levels");
    if (stored.isNull()) {
        Cc::errorch("M3LocalLevelsProcessor", "Can't load local user levels");
        return;
    }
    userData.set("levels", stored["levels"]);
}

void M3LocalLevelsProcessor::processorFlush(bool immediately) {
    // Before the player is loaded the list is empty, and writing it would wipe the saved one.
    if (_isLoaded && (immediately || _isLevelsChanged)) {
        // The list is wrapped in a map with the key "levels", the form that updateSavedUser()
        // unpacks.
        shell::Repository::getInstance()->localDataUtil().updateSavedResponse(STORE_KEY,
                                                                              Value::map({{"levels", getLevels()}}));
        _isLevelsChanged = false;
    }
}

// The response is reduced to the records with the sync mark, unless the whole player has to go up.
void M3LocalLevelsProcessor::addDataForSync(Value& response) {
    NumberedRecords::keepUnsynced(response, "levels", LocalSyncProcessor::instance().uploadsEverything());
}

Value M3LocalLevelsProcessor::createLevel(int lv) {
    // An existing record is returned untouched, so opening a level again never loses its results.
    if (Value existing = findLevel(lv); !existing.isNull()) {
        return existing;
    }
    Value record = Value::map({{"level", lv},
                               {"completed", 0},
                               {"scores", 0},
                               {"star", 0},
                               {"attempts", 0},
                               {"loseStreak", 0},
                               {"indexByBoosters", -1},
                               {"rewards", nullptr},
                               {"bonus", match3::LevelsManager::isBonusLevel(lv)},
                               {"updated", ""},
                               {"isEventLevel", false},
                               {"eventEndTime", 0}});
    UserLocalTimestamp::updateLevelAdded(record);
    _levels.put(record);
    levelsChanged();
    return record;
}

// The start that creates the record isn't counted: after three starts of a new level "attempts" is
// 2. The record gets no sync mark here, so the count goes up with the next result or a full
// upload.
void M3LocalLevelsProcessor::incrementLevelTries(int lv) {
    if (Value record = findLevel(lv); record.isNull()) {
        createLevel(lv);
    } else {
        addToCount(record, "attempts", 1);
    }
    levelsChanged();
}

void M3LocalLevelsProcessor::updateLevelEventInfo(int lv, bool isEventLevel, int eventEndTime) {
    if (Value record = findLevel(lv); !record.isNull()) {
        record.set("isEventLevel", isEventLevel);
        record.set("eventEndTime", eventEndTime);
    }
    levelsChanged();
}

void M3LocalLevelsProcessor::setIndexByBoosters(int lv, int index) {
    if (Value record = findLevel(lv); !record.isNull()) {
        record.set("indexByBoosters", index);
        levelsChanged();
    }
}

Value M3LocalLevelsProcessor::updateLevelParams(int lv, bool completed, int scores, int star, int loseAttempts,
                                                int freezeAttempts) {
    Value record = findLevel(lv);
    if (record.isNull()) {
        // An attempt is only played on a level that was opened, so a missing record is an error
        // here. updateLevelParamsRaw() returns null instead.
        throw std::runtime_error("No level found!");
    }
    // Both counters stop at the first win. Two losses and a win give "loseStreak" 2 and
    // "completed" 1, and further attempts change neither.
    if (record["completed"].asInt() == 0) {
        addToCount(record, completed ? "completed" : "loseStreak", 1);
    }
    if (completed) {
        record.set("indexByBoosters", -1);
    }
    // Score and stars are compared separately: 1200 points with 2 stars, followed by 900 points
    // with 3, leave 1200 and 3.
    record.set("scores", std::max(scores, record["scores"].asInt()));
    record.set("star", std::max(star, record["star"].asInt()));
    markResult(record, loseAttempts, freezeAttempts);
    return record;
}

// Doesn't touch "attempts", "loseStreak" or "indexByBoosters", so these survive a reset of the
// level.
Value M3LocalLevelsProcessor::updateLevelParamsRaw(int lv, int completed, int scores, int star, int loseAttempts,
                                                   int freezeAttempts) {
    Value record = findLevel(lv);
    if (!record.isNull()) {
        record.set("completed", completed);
        record.set("scores", scores);
        record.set("star", star);
        markResult(record, loseAttempts, freezeAttempts);
    }
    return record;
}

// The record is passed as a handle to the stored map, so the fields set here are in the list at
// once. The sync mark is set even if the attempt improved nothing, because the lose and freeze
// attempts are new.
void M3LocalLevelsProcessor::markResult(Value record, int loseAttempts, int freezeAttempts) {
    record.set("loseAttempts", loseAttempts);
    record.set("freezeAttempts", freezeAttempts);
    record.set("updated", UserLocalTimestamp::getMysqlDateTimeFromTimestamp());
    record.set(NumberedRecords::NEED_SYNC, true);
    levelsChanged();
}

Value M3LocalLevelsProcessor::resetEventLocation(const match3::LocationData& curLocation, std::string_view eventName,
                                                 int lostLevel) {
    const Ref<GameEventData> event = GameConfig::instance().events.getEventByName(eventName);
    if (!event) {
        return {};
    }
    // A zero-death event goes back by the location's whole length, which the clamp below cuts off
    // at its first level.
    const int rollback =
        event->getParam_isZeroDeathLevel() ? curLocation.levelsCount() : event->getParam_loseRollback();
    if (rollback <= 0) {
        return {};
    }
    // The lost level is reset too. In a location that begins at 101, a loss at 107 with a rollback
    // of 3 resets 104 to 107; with a rollback of 10 it resets 101 to 107. Levels after the lost
    // one stay.
    return resetLevels(std::max(curLocation.levelBegin(), lostLevel - rollback), lostLevel);
}

Value M3LocalLevelsProcessor::clearEventLocation(const match3::LocationData& curLocation) {
    return resetLevels(curLocation.levelBegin(), curLocation.levelEnd());
}

// Both ends are included. Levels without a record are skipped and not created, so the list may be
// shorter than the range, or empty.
Value M3LocalLevelsProcessor::resetLevels(int from, int to) {
    Value changed = Value::list();
    for (int lv = from; lv <= to; ++lv) {
        if (const Value record = updateLevelParamsRaw(lv, 0, 0, 0, 0, 0); !record.isNull()) {
            changed.append(record);
        }
    }
    return changed;
}

int M3LocalLevelsProcessor::getStarsFromTo(int from, int to) {
    int stars = 0;
    for (int lv = from; lv <= to; ++lv) {
        // Relies on a missing record reading as 0 stars, so the range may include levels that were
        // never opened.
        stars = clampedSum(stars, findLevel(lv)["star"].asInt());
    }
    return stars;
}

int M3LocalLevelsProcessor::getTotalStars() const {
    int stars = 0;
    for (const Value& record : getLevels().items()) {
        stars = clampedSum(stars, record["star"].asInt());
    }
    return stars;
}

// Doesn't call levelsChanged(), so the new state is saved only along with another change or by a
// forced flush. A restart before that brings the old mark back.
void M3LocalLevelsProcessor::setNeedSync(int lv, bool flag) {
    Value record = findLevel(lv);
    if (record.isNull()) {
        return;
    }
    if (flag) {
        record.set(NumberedRecords::NEED_SYNC, true);
    } else {
        record.remove(NumberedRecords::NEED_SYNC);
    }
}

}  // namespace game::player
