/*
 * Turns JSON text into a Value and a Value back into text. For reading, the library's parser sends
 * events to a builder, which keeps a stack of the lists and maps still open and adds each new
 * value to the innermost one. For writing, a recursive writer appends to one string. Both sides
 * stop at the same nesting depth, so the writer produces nothing that the reader would refuse as
 * too deep.
 */
#include "platform/base/Json.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>
#include <stdexcept>

namespace game {

namespace {

/// Builds the value from the parser's events. A handler that returns false stops the parsing.
class ValueBuilder {
public:
    Value result;
    std::string reason;

    bool null() { return add(Value()); }
    bool boolean(bool value) { return add(value); }
    bool number_integer(int64_t value) { return add(value); }
    bool number_unsigned(uint64_t value) { return add(value); }
    bool number_float(double value, const std::string&) { return add(value); }
    bool string(std::string& text) { return add(std::move(text)); }
    bool binary(nlohmann::json::binary_t&) { return false; }

    bool start_array(size_t) { return open(Value::list()); }
    bool end_array() { return close(); }
    bool start_object(size_t) { return open(Value::map()); }
    bool end_object() { return close(); }

    // Arrives before its value, which add() then stores under it. Each open container has its own
    // key, so the keys of a nested map don't overwrite that of its parent.
    bool key(std::string& text) {
        _open.back().key = std::move(text);
        return true;
    }

    bool parse_error(size_t position, const std::string&, const nlohmann::json::exception& error) {
        // The library's message for this error quotes the number from the text, so it is replaced
        // by one that gives only the position.
        constexpr int numberOverflow = 406;
        if (error.id == numberOverflow) {
            reason = fmt::format("the number that ends at byte {} is out of range", position);
            return false;
        }
        // Drops the library's own prefix and the quoted piece of the text from the message.
        reason = error.what();
        reason.erase(0, reason.find("] ") + 2);
        // Where the message has no such piece, find() gives npos and the minimum keeps the whole
        // message.
        reason.resize(std::min(reason.size(), reason.find("; last read")));
        return false;
    }

private:
    struct Container {
        Value value;
        std::string key;
    };

    // Puts a value into the innermost open container, or makes it the result if none is open.
    // Lists and maps count as values too, keys don't: [1,2] counts as three.
    bool add(Value value) {
        if (++_count > mostJsonValues) {
            reason = fmt::format("there are more than {} values", mostJsonValues);
            return false;
        }
        if (_open.empty()) {
            result = std::move(value);
        } else if (Container& parent = _open.back(); parent.value.isList()) {
            parent.value.append(std::move(value));
        } else {
            parent.value.set(parent.key, std::move(value));
        }
        return true;
    }

    // The parent gets one copy of the container and the stack keeps the other, which later events
    // fill. This works only as long as copies of a list or map Value share their contents.
    bool open(Value container) {
        // With 200 containers open, the next one is refused, also if it is empty.
        if (_open.size() == deepestJson) {
            reason = fmt::format("lists and maps lie more than {} deep", deepestJson);
            return false;
        }
        // Must come before the push: add() takes the top of the stack for the parent, and the
        // container would otherwise be added to itself.
        if (!add(container)) {
            return false;
        }
        _open.push_back({std::move(container), {}});
        return true;
    }

    // The container has been in its parent since open(), so it only leaves the stack.
    bool close() {
        _open.pop_back();
        return true;
    }

    std::vector<Container> _open;
    size_t _count = 0;
};

// write() and writeAll() call each other for nested values. _depth is the number of containers
// being written; it limits the recursion and sets the indentation.
class JsonWriter {
public:
    explicit JsonWriter(JsonStyle style) : _style(style) {}

    std::string text;

    void write(const Value& value) {
        switch (value.kind()) {
            case Value::Kind::Bool:
                text += value.asBool() ? "true" : "false";
                break;
            case Value::Kind::Int:
                text += std::to_string(value.asInt64());
                break;
            case Value::Kind::Double:
                writeDouble(value.asDouble());
                break;
            case Value::Kind::String:
                writeString(value.asString());
                break;
            case Value::Kind::List:
                writeAll(value.items(), '[', ']', [this](const Value& item) { write(item); });
                break;
            case Value::Kind::Map:
                writeAll(value.entries(), '{', '}', [this](const ValueMap::Entry& entry) {
                    writeString(entry.first);
                    text += _style == JsonStyle::Indented ? ": " : ":";
                    write(entry.second);
                });
                break;
            case Value::Kind::Null:
            case Value::Kind::Object:
                text += "null";
        }
    }

private:
    // std::to_chars without a precision gives the shortest digits that read back as the same
    // double, at most 24 characters, so the buffer suffices. 0.1 becomes 0.1, and 2.0 becomes 2.
    void writeDouble(double number) {
        if (!std::isfinite(number)) {
            text += "null";
            return;
        }
        char digits[32];
        text.append(digits, std::to_chars(std::begin(digits), std::end(digits), number + 0.0).ptr);  // no -0
    }

    void writeString(std::string_view content) {
        // Bytes outside ASCII fail this test whether char is signed (they are negative) or
        // unsigned (they are above '~').
        const bool isPlain = std::ranges::all_of(
            content, [](char letter) { return letter >= ' ' && letter <= '~' && letter != '"' && letter != '\\'; });
        if (isPlain) {
            text += '"';
            text += content;
            text += '"';
        } else {
            // The library escapes what JSON requires and leaves other valid UTF-8 as it is.
            // Invalid UTF-8 gets a replacement character; by default dump() would throw.
            text += nlohmann::json(content).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
        }
    }

    template <class Items, class WriteItem>
    void writeAll(const Items& items, char opening, char closing, WriteItem writeItem) {
        if (_depth == deepestJson) {
            throw std::length_error(fmt::format("lists and maps lie more than {} deep", deepestJson));
        }
        text += opening;
        ++_depth;
        bool isFirst = true;
        for (const auto& item : items) {
            if (!isFirst) {
                text += ',';
            }
            isFirst = false;
            startLine();
            writeItem(item);
        }
        // Lowered before the last line break, so that the closing bracket is indented like the
        // line that opened it. An empty container gets no line break and stays [] or {}.
        --_depth;
        if (!isFirst) {
            startLine();
        }
        text += closing;
    }

    void startLine() {
        if (_style == JsonStyle::Indented) {
            text += '\n';
            text.append(4 * _depth, ' ');
        }
    }

    JsonStyle _style;
    size_t _depth = 0;
};

}  // namespace

std::optional<Value> readJson(std::string_view text, std::string* reason) {
    ValueBuilder builder;
    // Passed as the library's strict parameter: false lets anything follow the first value, true
    // would make that an error.
    const bool onlyTheFirstValue = false;
    if (nlohmann::json::sax_parse(text, &builder, nlohmann::json::input_format_t::json, onlyTheFirstValue)) {
        return std::move(builder.result);
    }
    if (reason) {
        *reason = std::move(builder.reason);
    }
    return std::nullopt;
}

std::string writeJson(const Value& value, JsonStyle style) {
    JsonWriter writer(style);
    writer.write(value);
    return std::move(writer.text);
}

}  // namespace game
