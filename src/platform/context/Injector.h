// Builds objects and injects the dependencies that their classes declare (see ClassInfo).
#pragma once

#include <initializer_list>
#include <span>
#include <stdexcept>
#include <unordered_map>
#include <vector>

#include "platform/base/ClassInfo.h"
#include "platform/context/Component.h"
#include "platform/context/Mapping.h"

namespace game::context {

template <class T>
class MappingFor;

/// All that one request needs is made and wired first; only then do the post-construct steps run, those of an object
/// after those of the objects made for it. So objects may point at each other in circles, and a step finds everything
/// in place. A step may ask for more and may build another context, but not destroy this one. A request that fails
/// leaves nothing behind.
///
/// When the injector is destroyed, the pre-destroy steps run, the youngest object's first, while all objects still
/// exist. Then the fields that were filled from here are emptied, also those of objects that live on, and what nobody
/// else holds is freed.
class Injector {
public:
    /// Types that aren't mapped here are looked up in the parent.
    explicit Injector(Injector* parent = nullptr);
    ~Injector() { teardown(); }
    Injector(const Injector&) = delete;
    Injector& operator=(const Injector&) = delete;

    /// Starts a mapping for T, to be completed on the result: map<T>().toSingleton<Class>(). It replaces an earlier
    /// mapping.
    template <class T>
    MappingFor<T> map(std::string_view name = {}) {
        return {*this, MappingId::of<T>(name)};
    }
    Mapping& map(const MappingId& id, Mapping mapping);
    template <class T>
    void unmap(std::string_view name = {}) {
        unmap(MappingId::of<T>(name));
    }
    void unmap(const MappingId& id);

    template <class T>
    bool hasMapping(std::string_view name = {}) {
        return mappingOf<T>(name) != nullptr;
    }
    /// Ignores parent injectors.
    template <class T>
    bool hasDirectMapping(std::string_view name = {}) const {
        return _mappings.contains(MappingId::of<T>(name));
    }
    /// The mapping of T, with its kind and the class it constructs; null if T isn't mapped.
    template <class T>
    const Mapping* mappingOf(std::string_view name = {}) {
        return mappingOf(MappingId::of<T>(name));
    }
    const Mapping* mappingOf(const MappingId& id);

    /// The object that T is mapped to. An unmapped T is newly constructed if it needs no arguments; otherwise that is
    /// an error.
    template <class T>
    Ref<T> get(std::string_view name = {});
    /// The object that T is mapped to, or null.
    template <class T>
    Ref<T> getOrNull(std::string_view name = {}) {
        return std::static_pointer_cast<T>(ask(MappingId::of<T>(name)).value_or(Answer()).value);
    }

    /// An extra dependency, visible only to the object being built.
    struct Extra {
        MappingId id;
        void* value;
    };
    /// Builds a new object, regardless of any mapping of its class.
    template <class T>
    Ref<T> build(std::span<const Extra> extras = {}) {
        return std::static_pointer_cast<T>(build(Maker::of<T, T>(), extras));
    }

    /// Makes members of a context and maps each as a sealed value, but wires none: that follows when all are there.
    /// Where a type is mapped to a class already, that one is made in its place.
    ///
    ///     injector.injectInto(injector.construct({Component::of<Board>(), Component::of<Rules, StrictRules>()}));
    std::vector<Ref<Object>> construct(std::span<const Component> components);
    std::vector<Ref<Object>> construct(std::initializer_list<Component> components) {
        return construct(std::span(components.begin(), components.size()));
    }

    /// Injects dependencies into existing objects and runs their post-construct steps.
    void injectInto(std::span<const Ref<Object>> objects);
    void injectInto(Object& object) { injectInto(std::vector{object.shared_from_this()}); }

    /// Tears one object down ahead of the injector: runs its pre-destroy steps and clears its injected fields.
    void destroy(Object& object);
    void teardown();

private:
    struct Found {
        Injector* owner;
        Mapping* mapping;
    };

    struct Answer {
        Ref<void> value;
        bool isNew = false;
    };

    struct Request {
        std::span<const Extra> extras = {};
        std::vector<Ref<Object>> objects = {};
        std::vector<Object*> toStart = {};
    };

    Found find(const MappingId& id);
    void checkOpen(const MappingId& id) const;
    std::optional<Answer> ask(const MappingId& id);
    Ref<void> build(const Maker& maker, std::span<const Extra> extras);

    template <class Wiring>
    void fulfil(Request& request, Wiring wiring);
    std::optional<Answer> answer(const MappingId& id, Request& request);
    void wire(const Ref<Object>& object, Request& request);
    void fill(Object& object, const ClassInfo::Injection& field, Request& request);
    void start(const Request& request);
    void undo(size_t firstStarted, Request& request);

    std::vector<Ref<Object>> stop(size_t firstStarted);
    void emptyFields(Object& object) const;
    void forgetTheDead();

    Injector* _parent;
    std::vector<Injector*> _children;
    std::unordered_map<MappingId, Mapping> _mappings;
    std::vector<Ref<void>> _unmappedSingletons;  // others may still point at them

    std::vector<Weak<Object>> _started;
    size_t _startedWhenCleaned = 0;
    int _requestsUnderWay = 0;
};

/// Returned by Injector::map() to complete the mapping.
template <class T>
class MappingFor {
public:
    MappingFor(Injector& injector, MappingId id) : _injector(injector), _id(std::move(id)) {}

    /// A new object for each request. A field needs to be a Ref to hold it.
    template <MakeableAs<T> Class = T>
    Mapping& toClass() {
        return _injector.map(_id, {.kind = Mapping::Kind::NewObject, .maker = Maker::of<T, Class>()});
    }

    /// One object, made when it is first asked for (get it to have it at once), that lives as long as the injector.
    template <MakeableAs<T> Class = T>
    Mapping& toSingleton() {
        return _injector.map(_id, {.kind = Mapping::Kind::Singleton, .maker = Maker::of<T, Class>()});
    }

    /// An existing object, or null. Its dependencies are not injected, and an object given by plain pointer is not
    /// owned.
    Mapping& toValue(Ref<T> value) {
        return _injector.map(_id, {.kind = Mapping::Kind::Value, .value = std::move(value)});
    }
    Mapping& toValue(T* value) { return toValue(Ref<T>(Ref<void>(), value)); }
    Mapping& toValue(std::nullptr_t) { return toValue(Ref<T>()); }

    /// Makes T an alias of another mapped type: both resolve to the same object.
    template <std::derived_from<T> Other>
    Mapping& toSameAs(std::string_view name = {}) {
        const auto fromOther = [](const Ref<void>& other) -> Ref<void> {
            return Ref<T>(std::static_pointer_cast<Other>(other));
        };
        return _injector.map(
            _id, {.kind = Mapping::Kind::SameAs, .source = MappingId::of<Other>(name), .fromSource = fromOther});
    }

private:
    Injector& _injector;
    MappingId _id;
};

template <class T>
Ref<T> Injector::get(std::string_view name) {
    const MappingId id = MappingId::of<T>(name);
    if (const std::optional<Answer> found = ask(id)) {
        return std::static_pointer_cast<T>(found->value);
    }
    if constexpr (MakeableAs<T, T>) {
        if (name.empty()) {
            return build<T>();
        }
    }
    throw std::runtime_error("nothing is mapped for " + id.text());
}

}  // namespace game::context
