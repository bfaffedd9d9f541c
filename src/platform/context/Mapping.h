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

/// A class, and how an object of it is made for those who ask for a type it derives from.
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

/// What an injector answers with when it is asked for a type.
struct Mapping {
    enum class Kind { Value, NewObject, Singleton, SameAs };

    /// From here on the type can't be mapped anew; an attempt throws.
    void seal() { sealed = true; }

    Kind kind;
    Maker maker = {};           // of new objects and singletons
    Ref<void> value = nullptr;  // of a singleton, once it is made
    bool sealed = false;

    /// The mapping that this one is the same as, and the way from its type to ours.
    std::optional<MappingId> source = std::nullopt;
    Ref<void> (*fromSource)(const Ref<void>&) = nullptr;
};

}  // namespace game::context
