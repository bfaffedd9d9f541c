#pragma once

#include <stdexcept>
#include <string>

#include "platform/base/Value.h"

namespace game::player {

/// Reads one JSON object of the tutorial configuration. An absent key gives the fallback; a record, flag or list of
/// the wrong kind throws std::invalid_argument.
class TutorialRecord {
public:
    TutorialRecord(const Value& data, std::string_view name) : _data(data) {
        require(_data.isMap(), name, "an object");
    }

    const Value& operator[](std::string_view key) const { return _data[key]; }
    bool has(std::string_view key) const { return !_data[key].isNull(); }

    int integer(std::string_view key, int fallback = 0) const { return _data[key].asInt(fallback); }
    float real(std::string_view key, float fallback = 0) const {
        return static_cast<float>(_data[key].asDouble(fallback));
    }
    std::string text(std::string_view key, std::string_view fallback = {}) const {
        return _data[key].asString(fallback);
    }
    bool flag(std::string_view key, bool fallback = false) const {
        require(!has(key) || _data[key].isBool(), key, "true or false");
        return _data[key].asBool(fallback);
    }
    const ValueList& list(std::string_view key) const {
        require(!has(key) || _data[key].isList(), key, "a list");
        return _data[key].items();
    }
    TutorialRecord record(std::string_view key) const { return {_data[key], key}; }

private:
    static void require(bool holds, std::string_view name, std::string_view kind) {
        if (!holds) {
            throw std::invalid_argument("\"" + std::string(name) + "\" is not " + std::string(kind));
        }
    }

    Value _data;
};

}  // namespace game::player
