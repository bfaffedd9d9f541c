/*
 * Keeps undelivered records in memory and mirrors them as one JSON list in a cookie. add() and
 * remove() change the memory at once and leave the writing to a delayed flushOffline(); dispose()
 * does it immediately if a change is still unsaved.
 */
#include "player/analytics/trackers/OfflineEvents.h"

#include <algorithm>

#include "platform/base/Json.h"
#include "platform/tween/Delayed.h"

namespace game::player {

OfflineEvents::OfflineEvents(std::string_view cookieId, std::string_view name) : _cookie(cookieId), _name(name) {
    const Value stored = readJson(_cookie.getString(_name)).value_or(Value());
    for (const Value& record : stored.items()) {
        if (record.isMap() && _records.size() < MOST_RECORDS) {
            _records.push_back(record);
        }
    }
}

void OfflineEvents::dispose() {
    if (_needSave) {
        flushOffline();
        services::Cookie::flushNow();
    }
}

void OfflineEvents::add(Value record) {
    _records.push_back(std::move(record));
    // Records come in singly, so dropping one is enough: the 101st pushes out the first.
    if (_records.size() > MOST_RECORDS) {
        _records.erase(_records.begin());
    }
    saveLater();
}

void OfflineEvents::remove(const ValueList& delivered) {
    const size_t removed = std::erase_if(_records, [&](const Value& record) {
        return std::ranges::any_of(delivered, [&](const Value& sent) { return sent.isSameAs(record); });
    });
    if (removed > 0) {
        saveLater();
    }
}

void OfflineEvents::saveLater() {
    // The exchange returns the old flag, so only the first change sets the timer. Changes at 0 and
    // 3 seconds are both written at 5.
    if (!std::exchange(_needSave, true)) {
        tween::Delayed::call(SAVE_DELAY, this, &OfflineEvents::flushOffline);
    }
}

void OfflineEvents::flushOffline() {
    _needSave = false;
    // An empty list deletes the key instead of storing "[]".
    _records.empty() ? _cookie.deleteKey(_name) : _cookie.setString(_name, writeJson(Value::list(_records)));
    services::Cookie::flush();
}

}  // namespace game::player
