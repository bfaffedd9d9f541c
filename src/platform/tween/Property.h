// Properties that can be tweened, by their getters and setters.
#pragma once

#include <initializer_list>
#include <type_traits>
#include <vector>

#include "platform/base/Numbers.h"
#include "platform/base/Object.h"

namespace game::tween {

struct PropertyAccess {
    double (*read)(Object& object);
    void (*write)(Object& object, double value);
};

/// Use property<...> to make one.
template <class T>
struct Property {
    PropertyAccess access;
};

template <class Method>
struct Accessor;
template <class T, class Number>
struct Accessor<Number (T::*)() const> {
    using Owner = T;
};
template <class T, class Number>
struct Accessor<Number (T::*)()> {
    using Owner = T;
};
template <class T, class Number>
struct Accessor<void (T::*)(Number)> {
    using Owner = T;
    using Value = Number;
};

/// A float, double or int that a class has a getter and a setter for; integers take the whole part:
///
///     inline constexpr auto X = property<&DisplayObject::x, &DisplayObject::setX>;
template <auto getter, auto setter>
inline constexpr auto property = [] {
    using Getter = Accessor<decltype(getter)>::Owner;
    using Setter = Accessor<decltype(setter)>::Owner;
    using Value = Accessor<decltype(setter)>::Value;
    using Owner = std::conditional_t<std::is_base_of_v<Getter, Setter>, Setter, Getter>;
    return Property<Owner>{{
        [](Object& object) { return static_cast<double>((static_cast<Owner&>(object).*getter)()); },
        [](Object& object, double value) {
            if constexpr (std::is_integral_v<Value>) {
                (static_cast<Owner&>(object).*setter)(wholePart<Value>(value));
            } else {
                (static_cast<Owner&>(object).*setter)(static_cast<Value>(value));
            }
        },
    }};
}();

struct PropertyChange {
    PropertyAccess access;
    double to;
    double from = 0;
};

/// A property of T or of one of its bases, and its target value.
template <class T>
struct Change : PropertyChange {
    template <class Owner, class Number>
        requires std::is_base_of_v<Owner, T> && std::is_arithmetic_v<Number>
    Change(Property<Owner> property, Number value) : PropertyChange{property.access, static_cast<double>(value)} {}
};

template <class T>
struct Changes {
    Changes() = default;
    Changes(std::initializer_list<Change<T>> changes) : list(changes.begin(), changes.end()) {}

    void add(const Change<T>& change) { list.push_back(change); }

    std::vector<PropertyChange> list;
};

}  // namespace game::tween
