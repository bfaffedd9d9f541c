#pragma once

#include "platform/context/Mapping.h"

namespace game::context {

/// An entry in a list of what a context is made of: an object of a class, known to the others as T.
struct Component {
    template <class T, MakeableAs<T> Class = T>
    static Component of() {
        return {MappingId::of<T>(), Maker::of<T, Class>()};
    }

    MappingId id;
    Maker maker;
};

}  // namespace game::context
