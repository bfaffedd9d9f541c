#pragma once

#include "platform/context/Mapping.h"

namespace game::context {

/// An entry in the list of a context's members: the class to construct, mapped as T.
struct Component {
    template <class T, MakeableAs<T> Class = T>
    static Component of() {
        return {MappingId::of<T>(), Maker::of<T, Class>()};
    }

    MappingId id;
    Maker maker;
};

}  // namespace game::context
