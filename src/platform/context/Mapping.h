#pragma once

#include <concepts>
#include <optional>
#include <typeinfo>

#include "platform/base/MappingId.h"
#include "platform/base/Object.h"

namespace game::context {

template <class Class, class T>
concept MakeableAs =
    std::derived_from<Class, T> && std::derived_from<Class, Object> && std::default_initializable<Class>;

/// A class and its factory, which returns the new object as the requested base type.
struct Maker {
    struct Made {
        Ref<Object> object;
        Ref<void> asAskedFor;  // the same object, as the type it was made for
    };

    template <class T, MakeableAs<T> Class>
    static Maker of() {
        return {&typeid(Class), [] {
                    const Ref<Class> object = game::make<Class>();
                    return Made{object, Ref<T>(object)};
                }};
    }

    const std::type_info* type = nullptr;
    Made (*make)() = nullptr;
};

/// How an injector resolves one type.
struct Mapping {
    enum class Kind { Value, NewObject, Singleton, SameAs };

    Kind kind;
    Maker maker = {};           // constructs new objects and singletons
    Ref<void> value = nullptr;  // also holds a singleton, once it is constructed
    bool sealed = false;        // an attempt to map the type again throws

    /// For an alias: the mapping it refers to, and the cast from that type to ours.
    std::optional<MappingId> source = std::nullopt;
    Ref<void> (*fromSource)(const Ref<void>&) = nullptr;
};

}  // namespace game::context
