#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

namespace game {

/// The key of an injector mapping: the requested type, plus a name if the type has several mappings.
class MappingId {
public:
    MappingId(const std::type_info& type, std::string_view name)
        : _type(&type), _name(name), _hash(type.hash_code() ^ std::hash<std::string_view>()(name)) {}

    template <class T>
    static MappingId of(std::string_view name = {}) {
        return {typeid(T), name};
    }

    /// For messages: the class without namespaces, "|" and the name.
    std::string text() const;

    size_t hash() const { return _hash; }
    friend bool operator==(const MappingId& a, const MappingId& b) {
        return a._hash == b._hash && *a._type == *b._type && a._name == b._name;
    }

private:
    const std::type_info* _type;
    std::string _name;
    size_t _hash;
};

}  // namespace game

template <>
struct std::hash<game::MappingId> {
    size_t operator()(const game::MappingId& id) const noexcept { return id.hash(); }
};
