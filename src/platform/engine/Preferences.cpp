/*
 * Holds settings in memory and writes them as one JSON file with a checksum. Setters only record
 * that something changed; a write starts when flush() was asked for and endFrame() or
 * finishFlush() comes by. One write runs at a time, on a copy of the values, and its outcome is
 * collected before the next begins. A failed write marks the settings as changed again.
 */
#include "platform/engine/Preferences.h"

#include <libdeflate.h>

#include <stdexcept>

#include "platform/base/Json.h"
#include "platform/base/Log.h"

namespace game::engine {

namespace {

constexpr const char* FILE_NAME = "preferences.json";
constexpr const char* DAMAGED_NAME = "preferences.damaged.json";
constexpr const char* CHECKSUM = "checksum";

int64_t checksumOf(const Value& values) {
    // Taken over the compact text, while the file is indented, so the file's white space doesn't
    // matter. The values must not contain the checksum entry itself.
    const std::string text = writeJson(values);
    return libdeflate_crc32(0, text.data(), text.size());
}

}  // namespace

// The files are held by reference and must outlive this object.
Preferences::Preferences(const Files& files) : _files(files), _unread(files) {
    _unread.note(FILE_NAME, false);
    if (!_files.exists(FILE_NAME)) {
        return;
    }
    try {
        load();
    } catch (const std::exception& error) {
        log::warning("the saved settings are kept as {} and start afresh: {}", DAMAGED_NAME, error.what());
        _isUnreadable = Files::isWithoutAccess(error);
        if (!_isUnreadable) {
            keepAside();
        }
    }
}

Preferences::~Preferences() {
    flush();
    finishFlush();
}

void Preferences::load() {
    // This reason stands when the text is valid JSON but something other than a map.
    std::string reason = "not a map";
    std::optional<Value> values = readJson(_files.readText(FILE_NAME), &reason);
    if (!values || !values->isMap()) {
        throw std::runtime_error(reason);
    }
    const Value checksum = values->edit(CHECKSUM);
    // The checksum was computed before it was added to the values, so it has to be taken out
    // before comparing.
    values->remove(CHECKSUM);
    if (!checksum.isNull() && checksum != checksumOf(*values)) {
        throw std::runtime_error("the checksum doesn't match");
    }
    // Reached only after all checks, so a failed load leaves the map empty.
    _values = *values;
    _unread.note(FILE_NAME, true);
}

void Preferences::keepAside() {
    try {
        _files.rename(FILE_NAME, DAMAGED_NAME);
    } catch (const std::exception& error) {
        log::warning("they can't be kept: {}", error.what());
    }
}

void Preferences::startSaving() {
    // Without a flush() the second half isn't evaluated, and _changed stays set for a later one.
    // Both flags are cleared before the write starts, so whatever is set while it runs counts
    // towards the next.
    if (!std::exchange(_flushAsked, false) || !(std::exchange(_changed, false) || _unread.hasFolderChanged())) {
        return;
    }
    if (std::exchange(_isUnreadable, false)) {
        keepAside();
    }
    // The work gets its own copies, so the game can go on changing _values while the other thread
    // writes.
    _saving = Work<void>([files = _files, unread = _unread, values = _values.clone()]() mutable {
        unread.refuse(FILE_NAME);
        values.set(CHECKSUM, checksumOf(values));
        files.write(FILE_NAME, writeJson(values, JsonStyle::Indented));
    });
}

void Preferences::finishSaving() {
    if (!_saving.isPending()) {
        return;
    }
    try {
        _saving.take();
        _unread.note(FILE_NAME, true);
    } catch (const std::exception& error) {
        // The next flush() will try again, even if no setting changes until then.
        _changed = true;
        log::error("the settings are not saved: {}", error.what());
    }
}

int Preferences::getInt(std::string_view key) const {
    return _values[key].asInt();
}

float Preferences::getFloat(std::string_view key) const {
    return static_cast<float>(_values[key].asDouble());
}

const std::string& Preferences::getString(std::string_view key) const {
    return _values[key].asString();
}

void Preferences::set(std::string_view key, Value value) {
    // Setting an equal value doesn't count as a change, so it causes no write.
    if (_values.has(key) && _values[key] == value) {
        return;
    }
    _values.set(key, std::move(value));
    _changed = true;
}

void Preferences::remove(std::string_view key) {
    _changed |= _values.remove(key);
}

void Preferences::removeAll() {
    _changed |= _values.size() > 0;
    _values = Value::map();
}

void Preferences::endFrame() {
    // Doesn't wait for a write that is still running; the request stays set and is looked at again
    // in a later frame.
    if (!_saving.isPending() || _saving.isReady()) {
        finishSaving();
        startSaving();
    }
}

void Preferences::finishFlush() {
    // A running write may lack the latest changes, so it is finished first, then one with the rest
    // is started and finished as well. Starting at once would replace _saving before its result
    // was taken.
    finishSaving();
    startSaving();
    finishSaving();
}

}  // namespace game::engine
