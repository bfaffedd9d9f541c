// The base of everything that is shared, and the short names for sharing it.
#pragma once

#include <memory>
#include <string>
#include <utility>

namespace game {

class ClassInfo;

template <class T>
using Ref = std::shared_ptr<T>;

template <class T>
using Weak = std::weak_ptr<T>;

/// Constructors only set fields. Anything that needs a virtual call, or a Ref to the new object (listening, adding
/// itself somewhere), belongs in construct(), which make() calls once the object is fully constructed.
///
/// dispose() is a state, not a delete: it may be called twice, it stops what the object started (listeners, tweens,
/// delayed calls), and calls on a disposed object do no harm.
class Object : public std::enable_shared_from_this<Object> {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() = default;

    virtual void construct() {}
    virtual void dispose() {}

    /// The class's description for the injector; that of the nearest described base if the class has none.
    virtual const ClassInfo& classInfo() const;

    /// The class's own name without namespaces, for logs and messages.
    std::string className() const;
};

template <class T, class... Args>
Ref<T> make(Args&&... args) {
    Ref<T> object = std::make_shared<T>(std::forward<Args>(args)...);
    object->construct();
    return object;
}

/// The counted reference to an object that make() made, from a plain pointer to it.
template <class T>
Ref<T> refTo(T* object) {
    return object ? Ref<T>(object->shared_from_this(), object) : nullptr;
}

/// The weak reference to an object; also works in its destructor. Throws if no Ref has held the object yet, as in its
/// constructor: such a reference would silently be empty.
Weak<Object> weakTo(Object* object);

/// Wraps a plain value in an Object, for places that only take objects (event data, parameters of a screen).
template <class T>
class Box : public Object {
public:
    explicit Box(T content) : value(std::move(content)) {}

    T value;
};

}  // namespace game
