#pragma once

#include <string_view>

#include "match3/levels/LocationData.h"
#include "player/offline/ILocalProcessor.h"
#include "player/offline/NumberedRecords.h"

namespace game::player {

/// The offline records of the levels that the player has reached. They are saved apart from the user record, because
/// there may be thousands. Records are returned as the stored maps themselves, and null stands for none.
class M3LocalLevelsProcessor : public Object, public ILocalProcessor {
public:
    static constexpr const char* STORE_KEY = "user.get#levels";

    static M3LocalLevelsProcessor& instance();

    void loadFromResponse(Value& response) override { setLevels(response["levels"]); }
    void updateFromResponse(Value& updatedData, bool isLocal) override;
    void updateSavedUser(Value& userData) override;
    void processorFlush(bool immediately) override;
    void addDataForSync(Value& response) override;
    void reset() override { _isLoaded = false; }

    /// Shares the list. Anything else counts as an empty one.
    void setLevels(const Value& levels);
    const Value& getLevels() const { return _levels.list(); }
    /// To be called after changing a record in place, so that the next flush saves it.
    void levelsChanged() { _isLevelsChanged = true; }

    Value findLevel(int lv) { return _levels.find(lv); }
    /// The existing record, or a new one.
    Value createLevel(int lv);
    Value openNextLevel(int curLv) { return createLevel(curLv + 1); }

    /// Counts a start of the level. A level without a record gets one, with no attempts yet.
    void incrementLevelTries(int lv);
    void updateLevelEventInfo(int lv, bool isEventLevel, int eventEndTime);
    /// Notes which of the level's eases boosters have led to.
    void setIndexByBoosters(int lv, int index);
    /// Applies the result of an attempt: the best score and stars stay, and a level that was won once stays won. Throws
    /// std::runtime_error when the level has no record.
    Value updateLevelParams(int lv, bool completed, int scores, int star, int loseAttempts, int freezeAttempts);
    /// Overwrites the results, also with worse ones.
    Value updateLevelParamsRaw(int lv, int completed, int scores, int star, int loseAttempts, int freezeAttempts);

    /// Takes back as many levels before a lost one as the event's rules say. Returns the list of the records that were
    /// reset, or null when the event has no such rule.
    Value resetEventLocation(const match3::LocationData& curLocation, std::string_view eventName, int lostLevel);
    /// Resets every level of the location and returns the list of their records.
    Value clearEventLocation(const match3::LocationData& curLocation);

    /// Both ends are included.
    int getStarsFromTo(int from, int to);
    int getTotalStars() const;

    /// Sets or removes the mark of a record that still has to reach the server. Neither causes a save.
    void setNeedSync(int lv, bool flag);
    void makeAllLevelsSynced() { _levels.makeAllSynced(); }

private:
    void markResult(Value record, int loseAttempts, int freezeAttempts);
    Value resetLevels(int from, int to);

    NumberedRecords _levels{"level"};
    bool _isLoaded = false;
    bool _isLevelsChanged = false;
};

}  // namespace game::player
