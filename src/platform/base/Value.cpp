/*
 * Implements a variant value whose lists and maps sit behind shared pointers. Reading goes through
 * items() and entries(), which give a static empty container for other kinds, so lookups and sizes
 * need no kind checks. Writing goes through editItems() and editEntries(), which first turn a null
 * value into a container and throw for other kinds. Equality compares contents, while isSameAs()
 * compares the pointers.
 */
#include "platform/base/Value.h"

#include <algorithm>
#include <stdexcept>

#include "platform/base/Json.h"
#include "platform/base/Numbers.h"

namespace game {

Value::Value(uint64_t value) {
    if (std::in_range<int64_t>(value)) {
        _data = static_cast<int64_t>(value);
    } else {
        _data = static_cast<double>(value);
    }
}

Value::Value(Ref<Object> object) {
    // A null reference leaves the value Null, so isNull() holds for it.
    if (object) {
        _data = std::move(object);
    }
}

Value Value::list(std::initializer_list<Value> items) {
    return list(ValueList(items));
}

Value Value::list(ValueList items) {
    Value value;
    value._data = std::make_shared<ValueList>(std::move(items));
    return value;
}

Value Value::map(std::initializer_list<Entry> entries) {
    Value value;
    // Creates the map even when there are no entries. A repeated key keeps its first place and
    // takes the last value.
    ValueMap& map = value.editEntries();
    for (const auto& [key, entry] : entries) {
        map[key] = entry;
    }
    return value;
}

bool Value::asBool(bool fallback) const {
    const bool* value = std::get_if<bool>(&_data);
    return value ? *value : fallback;
}

int Value::asInt(int fallback) const {
    // Goes through 64 bits so that large numbers stop at the limits instead of wrapping:
    // 3000000000 gives 2147483647.
    return static_cast<int>(std::clamp<int64_t>(asInt64(fallback), INT32_MIN, INT32_MAX));
}

int64_t Value::asInt64(int64_t fallback) const {
    if (const int64_t* value = std::get_if<int64_t>(&_data)) {
        return *value;
    }
    const double* value = std::get_if<double>(&_data);
    return value ? game::toInt64(*value) : fallback;
}

double Value::asDouble(double fallback) const {
    if (const double* value = std::get_if<double>(&_data)) {
        return *value;
    }
    const int64_t* value = std::get_if<int64_t>(&_data);
    return value ? static_cast<double>(*value) : fallback;
}

const std::string& Value::asString() const {
    static const std::string empty;
    const std::string* text = std::get_if<std::string>(&_data);
    return text ? *text : empty;
}

std::string Value::asString(std::string_view fallback) const {
    // An empty text is still a text and doesn't bring in the fallback.
    return std::string(isString() ? asString() : fallback);
}

int Value::toInt() const {
    // Doubles need their own case because asInt() would cut 2.7 down to 2. Bools, lists and the
    // rest reach asInt() and give its fallback, 0.
    switch (kind()) {
        case Kind::Double:
            return roundToInt(asDouble());
        case Kind::String:
            return parseInt(asString());
        default:
            return asInt();
    }
}

std::string Value::toText() const {
    switch (kind()) {
        case Kind::Double:
            return numberToText(asDouble());
        // Returned as it is, since JSON would add quotes and escapes.
        case Kind::String:
            return asString();
        default:
            return writeJson(*this);
    }
}

size_t Value::size() const {
    return isMap() ? entries().size() : items().size();
}

const Value& Value::operator[](size_t index) const {
    static const Value null;
    const ValueList& list = items();
    // A negative int index arrives here as a huge size_t, fails this test and gives null as well.
    return index < list.size() ? list[index] : null;
}

const Value& Value::operator[](std::string_view key) const {
    static const Value null;
    const Value* value = entries().find(key);
    return value ? *value : null;
}

bool Value::has(std::string_view key) const {
    return entries().has(key);
}

void Value::set(std::string_view key, Value&& value) {
    editEntries().set(key, std::move(value));
}

bool Value::remove(std::string_view key) {
    // The kind is checked first because editEntries() would turn a null value into a map and throw
    // for other kinds.
    return isMap() && editEntries().remove(key);
}

void Value::append(Value&& item) {
    editItems().push_back(std::move(item));
}

const ValueList& Value::items() const {
    static const ValueList empty;
    const Ref<ValueList>* list = std::get_if<Ref<ValueList>>(&_data);
    return list ? **list : empty;
}

const ValueMap& Value::entries() const {
    static const ValueMap empty;
    const Ref<ValueMap>* map = std::get_if<Ref<ValueMap>>(&_data);
    return map ? **map : empty;
}

// Copies share a list only once it exists: a copy taken while this value was null stays null when
// the list is created here.
ValueList& Value::editItems() {
    if (isNull()) {
        *this = list();
    }
    if (!isList()) {
        throw std::logic_error("items can only be written into a list");
    }
    return *std::get<Ref<ValueList>>(_data);
}

ValueMap& Value::editEntries() {
    if (isNull()) {
        _data = std::make_shared<ValueMap>();
    }
    if (!isMap()) {
        throw std::logic_error("members can only be written into a map");
    }
    return *std::get<Ref<ValueMap>>(_data);
}

Value Value::clone() const {
    Value copy(*this);
    if (isList()) {
        // The new list must be in place before the loop, or the assignments would write into the
        // original. Its items still share their nested containers until each is replaced by its
        // own clone. A container that holds itself would recurse without end.
        copy = list(items());
        for (Value& item : copy.editItems()) {
            item = item.clone();
        }
    } else if (isMap()) {
        copy._data = std::make_shared<ValueMap>(entries());
        for (auto& [key, value] : copy.editEntries()) {
            value = value.clone();
        }
    }
    return copy;
}

namespace {

bool haveEqualEntries(const ValueMap& a, const ValueMap& b) {
    // Keys are unique within a map, so with equal sizes it is enough to find each entry of a in b.
    return a.size() == b.size() && std::ranges::all_of(a, [&b](const ValueMap::Entry& entry) {
               const Value* other = b.find(entry.first);
               return other && *other == entry.second;
           });
}

}  // namespace

bool operator==(const Value& a, const Value& b) {
    // Only mixed kinds are compared as doubles, where integers beyond 2^53 may be rounded: 2^53 +
    // 1 equals the double 2^53. Two integers are compared exactly below.
    if (a.isNumber() && b.isNumber() && a.kind() != b.kind()) {
        return a.asDouble() == b.asDouble();
    }
    if (a.isList() && b.isList()) {
        return a.items() == b.items();
    }
    if (a.isMap() && b.isMap()) {
        return haveEqualEntries(a.entries(), b.entries());
    }
    // Different kinds are unequal here, and objects are equal only if they are the same one.
    return a._data == b._data;
}

bool Value::isSameAs(const Value& other) const {
    // The kind check keeps out numbers, texts and nulls, whose _data would compare by content.
    return (isList() || isMap() || kind() == Kind::Object) && _data == other._data;
}

}  // namespace game
