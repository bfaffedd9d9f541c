/*
 * Carries a server diff into the offline records and clears the marks of records that waited to be
 * sent. Locations are held by the processor inside M3LocalUserModule and levels by
 * M3LocalLevelsProcessor; one template serves both, given each store's find and create as member
 * pointers. The answer to a diff is a bit mask of the record kinds it named.
 */
#include "player/offline/M3LocalSyncModule.h"

#include <fmt/format.h>

#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/offline/recordEditing.h"
#include "player/user/DailyBonusHelper.h"

namespace game::player {

namespace {

/// `kind` is "level" or "location": the key of a record's number, and with an "s" that of the diff's list.
template <class Store>
bool mergeDiffRecords(const Value& diff, const std::string& kind, Store& store, Value (Store::*find)(int),
                      Value (Store::*create)(int)) {
    const std::string listKey = kind + "s";
    if (!diff.has(listKey)) {
        return false;
    }
    Cc::log(fmt::format("applyDiff :: {}.", listKey));
    for (const Value& changes : diff[listKey].items()) {
        const int number = changes[kind].asInt();
        // The lookup serves only the log. It has to come before the create call, after which the
        // record would exist either way.
        if ((store.*find)(number).isNull()) {
            Cc::log(fmt::format("applyDiff :: {} Create {}", kind, number));
        }
        mergeEntries(changes, (store.*create)(number));
    }
    // An empty list also gives true: the bit says that the diff has the key, not that a record was
    // changed.
    return true;
}

}  // namespace

M3LocalSyncModule& M3LocalSyncModule::instance() {
    return context::AppContext::get<M3LocalSyncModule>();
}

void M3LocalSyncModule::makeSynced() {
    DailyBonusHelper::onUserSynced();
}

int M3LocalSyncModule::applyDiff(const Value& diff) {
    using Locations = M3LocalLocationsProcessor;
    using Levels = M3LocalLevelsProcessor;
    int found = 0;
    if (mergeDiffRecords(diff, "location", M3LocalUserModule::instance().locationProcessor(), &Locations::findLocation,
                         &Locations::createLocation)) {
        found |= LocalSyncProcessor::DIFF_LOCATIONS;
    }
    if (mergeDiffRecords(diff, "level", Levels::instance(), &Levels::findLevel, &Levels::createLevel)) {
        found |= LocalSyncProcessor::DIFF_LEVELS;
    }
    return found;
}

void M3LocalSyncModule::makeLevelsAndLocationsSynced() {
    M3LocalUserModule::instance().locationProcessor().makeAllLocationsSynced();
    M3LocalLevelsProcessor::instance().makeAllLevelsSynced();
}

}  // namespace game::player
