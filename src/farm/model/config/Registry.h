#pragma once

#include <algorithm>
#include <deque>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "platform/base/Value.h"
#include "player/checkedEntries.h"

namespace game::farm {

/// The records of one list of the farm's configuration, in its order and by name.
///
/// Everybody refers to a record by a plain pointer, also across a reload of the configuration. So a reload only
/// replaces which records are found, and the earlier ones live on until the run ends.
template <class Record>
class Registry {
public:
    using Records = std::vector<const Record*>;

    /// Replaces the records; a null list changes nothing. A malformed record is logged under `key` and left out.
    void parse(const Value& list, std::string_view key) {
        if (list.isNull()) {
            return;
        }
        _byName.clear();
        for (const Value& data : list.items()) {
            player::parseEntry(key, [&] { add(Record(data)); });
        }
        _current.clear();
        for (const auto& [name, record] : _byName) {
            _current.push_back(record);
        }
    }

    const Records& all() const { return _current; }

    /// Null where there is none.
    const Record* getByName(std::string_view name) const {
        Record* const* const found = _byName.find(name);
        return found ? *found : nullptr;
    }

    /// In the order of the configuration, each once.
    Records getByNames(const std::vector<std::string>& names) const {
        return filter([&](const Record& record) { return std::ranges::count(names, record.name) > 0; });
    }

protected:
    /// Which of two records with one name counts.
    enum class Duplicate { FirstCounts, LastCounts };

    explicit Registry(Duplicate duplicate) : _duplicate(duplicate) {}

    template <class Predicate>
    const Record* findFirst(Predicate matches) const {
        const auto found = std::ranges::find_if(_current, [&](const Record* record) { return matches(*record); });
        return found != _current.end() ? *found : nullptr;
    }

    template <class Predicate>
    Records filter(Predicate matches) const {
        Records records = _current;
        std::erase_if(records, [&](const Record* record) { return !matches(*record); });
        return records;
    }

    OrderedMap<std::string, Record*> _byName;

private:
    void add(Record record) {
        if (record.name.empty()) {
            throw std::invalid_argument("a record has no name");
        }
        if (_duplicate == Duplicate::LastCounts || !_byName.has(record.name)) {
            Record& stored = _everLoaded.emplace_back(std::move(record));
            _byName.set(stored.name, &stored);
        }
    }

    Duplicate _duplicate;
    std::deque<Record> _everLoaded;
    Records _current;
};

}  // namespace game::farm
