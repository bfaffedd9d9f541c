/*
 * Keeps records in their list order and finds them through a map from number to list position.
 * Since positions are stored, whatever shifts items in the list must rebuild the index, as
 * assign() does after it has dropped the unusable ones.
 */
#include "player/offline/NumberedRecords.h"

#include "player/offline/LocalGameManager.h"

namespace game::player {

void NumberedRecords::assign(const Value& list) {
    _list = list.isList() ? Value(list) : Value::list();
    std::erase_if(_list.editItems(), [](const Value& record) { return !record.isMap(); });
    _indexByNumber.clear();
    for (size_t index = 0; index < _list.size(); ++index) {
        // emplace() keeps an existing entry, so for the numbers 3, 5, 3 the index leads to
        // positions 0 and 1, and the last record is never found.
        _indexByNumber.emplace(_list[index][_numberKey].asInt(), index);
    }
}

Value NumberedRecords::find(int number) {
    const auto found = _indexByNumber.find(number);
    return found == _indexByNumber.end() ? Value() : _list.edit(found->second);
}

void NumberedRecords::put(const Value& record) {
    if (!record.isMap()) {
        return;
    }
    // The size before appending is the new record's position. For a known number the entry keeps
    // its old position.
    const auto [entry, isNew] = _indexByNumber.emplace(record[_numberKey].asInt(), _list.size());
    if (isNew) {
        _list.append(record);
    } else {
        _list.editItems()[entry->second] = record;
    }
}

void NumberedRecords::makeAllSynced() {
    for (Value& record : _list.editItems()) {
        record.remove(NEED_SYNC);
    }
}

void NumberedRecords::keepUnsynced(Value& response, std::string_view key, bool keepsAll) {
    if (!response.has(key)) {
        return;
    }
    Value unsynced = Value::list();
    for (const Value& record : response[key].items()) {
        if (keepsAll || record[NEED_SYNC].asBool()) {
            unsynced.append(LocalGameManager::cloneDictionatyItem(record));
        }
    }
    response.set(key, unsynced);
}

}  // namespace game::player
