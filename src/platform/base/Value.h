// A value whose kind is known only at run time: what replies, saved files, levels and parameters are made of.
#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "platform/base/Object.h"
#include "platform/base/OrderedMap.h"

namespace game {

class Value;
using ValueList = std::vector<Value>;
using ValueMap = OrderedMap<std::string, Value>;

/// Copies of a list or a map share it: a change is visible through every copy. clone() makes a deep copy. Maps keep the
/// order in which keys were first set. Integers stay integers.
///
/// A signature tells what becomes of the caller's map: a function that takes a `const Value&` only reads it, one that
/// takes a `Value` or a `Value&` may write into it. The compiler sees to it, because a const value doesn't turn into a
/// `Value` by itself. What operator[] finds is const, too; edit() looks up what to write into. A const value is shared
/// with somebody who may write only by storing it, with set() or an assignment, or by writing out `Value(other)`.
class Value {
public:
    enum class Kind { Null, Bool, Int, Double, String, List, Map, Object };
    struct Entry;

    Value() = default;
    Value(Value& other) = default;
    explicit Value(const Value& other) = default;
    Value(Value&& other) noexcept = default;
    Value& operator=(const Value& other) = default;
    Value& operator=(Value&& other) noexcept = default;
    ~Value() = default;

    Value(std::nullptr_t) {}
    Value(std::same_as<bool> auto value) : _data(value) {}  // constrained so that pointers don't convert to bool
    Value(int value) : _data(int64_t{value}) {}
    Value(unsigned value) : _data(int64_t{value}) {}
    Value(int64_t value) : _data(value) {}
    Value(uint64_t value);  // stored as a double from 2^63 up
    Value(double value) : _data(value) {}
    Value(const char* text) : _data(std::string(text)) {}
    Value(std::string_view text) : _data(std::string(text)) {}
    Value(std::string text) : _data(std::move(text)) {}
    Value(Ref<Object> object);
    template <std::derived_from<Object> T>
    Value(Ref<T> object) : Value(Ref<Object>(std::move(object))) {}

    static Value list(std::initializer_list<Value> items = {});
    static Value list(ValueList items);
    static Value map(std::initializer_list<Entry> entries = {});

    Kind kind() const { return static_cast<Kind>(_data.index()); }
    bool isNull() const { return kind() == Kind::Null; }
    bool isBool() const { return kind() == Kind::Bool; }
    bool isNumber() const { return kind() == Kind::Int || kind() == Kind::Double; }
    bool isString() const { return kind() == Kind::String; }
    bool isList() const { return kind() == Kind::List; }
    bool isMap() const { return kind() == Kind::Map; }

    /// The value as the kind asked for, or the fallback where it is of another kind. Numbers convert into each other;
    /// asInt() cuts fractions off and stays within the range. Texts are never read as numbers here.
    bool asBool(bool fallback = false) const;
    int asInt(int fallback = 0) const;
    int64_t asInt64(int64_t fallback = 0) const;
    double asDouble(double fallback = 0) const;
    const std::string& asString() const;
    std::string asString(std::string_view fallback) const;
    template <class T>
    Ref<T> asObject() const;

    /// The value turned into a whole number: numbers are rounded, halves to the even neighbour, and a text gives the
    /// integer it begins with. 0 for all else.
    int toInt() const;

    /// The value turned into a text: "null", "true", "12", "0.5". Lists and maps give their JSON text.
    std::string toText() const;

    /// The number of items in a list or entries in a map; 0 for other kinds.
    size_t size() const;

    /// An item or a member; the null value if it is missing, so that lookups can be chained.
    const Value& operator[](size_t index) const;
    const Value& operator[](std::string_view key) const;
    const Value& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    const Value& operator[](int index) const { return (*this)[static_cast<size_t>(index)]; }
    bool has(std::string_view key) const;

    /// A null value becomes a map or a list by being written into; writing into any other kind throws.
    void set(std::string_view key, Value&& value);
    void set(std::string_view key, const Value& value) { set(key, Value(value)); }
    bool remove(std::string_view key);
    void append(Value&& item);
    void append(const Value& item) { append(Value(item)); }

    /// For iteration. Empty if the value is of another kind.
    const ValueList& items() const;
    const ValueMap& entries() const;

    /// Mutable access. As with set(), a null value is converted and any other kind throws.
    ValueList& editItems();
    ValueMap& editEntries();

    /// An item or a member to write into; the null value, which belongs to no map yet, if it is missing.
    Value edit(std::string_view key) { return Value(std::as_const(*this)[key]); }
    Value edit(size_t index) { return Value(std::as_const(*this)[index]); }

    /// A copy that shares no list and no map with this one. Objects stay shared.
    Value clone() const;

    /// Compares by content, lists and maps too; the order of keys is ignored. 1 equals 1.0.
    friend bool operator==(const Value& a, const Value& b);

    /// Whether both are one and the same list, map or object.
    bool isSameAs(const Value& other) const;

private:
    using Data =
        std::variant<std::monostate, bool, int64_t, double, std::string, Ref<ValueList>, Ref<ValueMap>, Ref<Object>>;
    Data _data;
};

/// What map() is built of.
struct Value::Entry {
    Entry(std::string_view key, const Value& value) : key(key), value(value) {}
    Entry(std::string_view key, Value&& value) : key(key), value(std::move(value)) {}

    std::string_view key;
    Value value;
};

template <class T>
Ref<T> Value::asObject() const {
    const Ref<Object>* object = std::get_if<Ref<Object>>(&_data);
    return object ? std::dynamic_pointer_cast<T>(*object) : nullptr;
}

}  // namespace game
