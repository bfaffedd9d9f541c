// The offline farm: the device's copy of the player's farm, in the JSON that the server sends.
//
// Commands change it to answer themselves (LocalEntityProcessor, FarmLocalUserModule), and each such change is counted
// until the server confirms it: in the "sync" of the farm, and in that of the entity or task. What no command has
// carried to the server, because the connection was down, goes up with "builder.sync".
#pragma once

#include "farm/model/offline/LocalEntityProcessor.h"
#include "player/offline/ILocalProcessor.h"

namespace game::farm {

/// Loads and saves the whole farm, and puts the upload together. It saves and uploads nothing until a farm with "full"
/// has been loaded.
///
/// Where the farm's file is lost while the server knows the farm, the player goes on without a connection in a
/// makeshift one. That is never uploaded, and the server's replaces it at the next start or visit.
class LocalFarmProcessor : public Object, public player::ILocalProcessor {
public:
    /// The stored record has the shape of a reply to "builder.get".
    static constexpr const char* STORE_KEY = "builder.get#data";

    static LocalFarmProcessor& instance();

    LocalEntityProcessor& entityProcessor() { return _entityProcessor; }

    /// The device's farm, unless it is a makeshift one, replaces the "builder" of the user record.
    void loadFromResponse(Value& data) override;
    /// A "builder" with "full" replaces the farm, and one with "force" the values that it names. Of any other only the
    /// entities, the league and the sale are taken.
    void updateFromResponse(Value& updatedData, bool isLocal) override;
    void updateSavedUser(Value& userData) override;
    void processorFlush(bool immediately) override;
    /// Takes the farm out of the upload of "user.sync".
    void addDataForSync(Value& response) override;
    void reset() override;

    /// A copy of the farm as {"builder": ...}, with the changes that aren't flushed yet; null where there is none.
    Value loadLocalData() const;
    /// The same as a reply, {"response": ...}.
    Value loadFromLocalData() const;
    /// Has the next flush save the farm.
    void makeChanged() { _changed = true; }

    // Uploading.

    bool needSync() const;
    /// The data of a "builder.sync": the farm's values with the changed entities, tasks and live events, or with all.
    Value getSyncData(bool full) const;
    /// Returns getSyncData(), which is under way from now on.
    Value beginSync(bool full);
    /// Whether an upload waits for its confirmation. Meanwhile commands are not sent, and the replies to earlier ones
    /// confirm nothing: the upload's confirmation does. Commands in a makeshift farm are never sent.
    bool syncInProgress() const { return _isMakeshift || !_dataUnderWay.isNull(); }
    /// Lowers all counts by those that were sent. Does nothing when a later upload, which includes these, has begun.
    void makeSynced(const Value& sent);
    /// Stops waiting for the confirmation of an upload.
    void abandonSync() { _dataUnderWay = {}; }

private:
    Value toRecord() const;

    LocalEntityProcessor _entityProcessor{*this};
    Value _dataUnderWay;
    bool _changed = false;
    bool _loaded = false;
    bool _isMakeshift = false;
};

}  // namespace game::farm
