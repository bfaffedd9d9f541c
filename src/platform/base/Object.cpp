/*
 * Gives objects a default class description, a readable class name and checked weak references.
 */
#include "platform/base/Object.h"

#include <cxxabi.h>

#include <stdexcept>
#include <typeinfo>

#include "platform/base/ClassInfo.h"

namespace game {

const ClassInfo& Object::classInfo() const {
    return ClassInfo::root();
}

std::string Object::className() const {
    return shortClassName(typeid(*this));
}

Weak<Object> weakTo(Object* object) {
    Weak<Object> reference = object->weak_from_this();
    const Weak<Object> empty;
    // Tells an empty reference from an expired one, which expired() can't: in a destructor the
    // reference has expired but still names its owner.
    if (!reference.owner_before(empty) && !empty.owner_before(reference)) {
        throw std::logic_error(object->className() + " is not held by a Ref yet");
    }
    return reference;
}

std::string shortClassName(const std::type_info& type) {
    std::unique_ptr<char, void (*)(void*)> demangled(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                     std::free);
    std::string name = demangled ? demangled.get() : type.name();
    const size_t arguments = name.find('<');
    // Searches back from the first "<", so scopes inside template arguments don't count:
    // game::Box<game::Value> gives Box<game::Value>.
    const size_t lastScope = name.rfind("::", arguments);
    return lastScope == std::string::npos ? name : name.substr(lastScope + 2);
}

}  // namespace game
