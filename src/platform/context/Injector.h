// Builds objects and gives them the others that their classes ask for (see ClassInfo).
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
/// in place. A step may ask for more and may build another context, but not end this one. A request that fails leaves
/// nothing behind.
///
/// At the end the pre-destroy steps run, the youngest object's first, while everything still stands. Then the fields
/// that were filled from here are emptied, also those of objects that live on, and what nobody else holds is freed.
class Injector {
public:
    /// What isn't mapped here is looked up in the parent.
    explicit Injector(Injector* parent = nullptr);
    ~Injector() { teardown(); }
    Injector(const Injector&) = delete;
    Injector& operator=(const Injector&) = delete;

    /// Say what T is mapped to with the result: map<T>().toSingleton<Class>(). It replaces an earlier mapping.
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
    /// Leaves the parents out.
    template <class T>
    bool hasDirectMapping(std::string_view name = {}) const {
        return _mappings.contains(MappingId::of<T>(name));
    }
    /// Tells the kind of a mapping and the class it makes; null where there is none.
    template <class T>
    const Mapping* mappingOf(std::string_view name = {}) {
        return mappingOf(MappingId::of<T>(name));
    }
    const Mapping* mappingOf(const MappingId& id);

    /// What T is mapped to. Where it isn't, a new T if that can be made without arguments, else an error.
    template <class T>
    Ref<T> get(std::string_view name = {});
    /// What T is mapped to, or null.
    template <class T>
    Ref<T> getOrNull(std::string_view name = {}) {
        return std::static_pointer_cast<T>(ask(MappingId::of<T>(name)).value_or(Answer()).value);
    }

    /// Something that only the object being built can ask for.
    struct Extra {
        MappingId id;
        void* value;
    };
    /// A new object, whatever its class is mapped to.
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

    /// Wires objects that are there already and runs their post-construct steps.
    void injectInto(std::span<const Ref<Object>> objects);
    void injectInto(Object& object) { injectInto(std::vector{object.shared_from_this()}); }

    /// Ends an object before the injector ends: runs its pre-destroy steps and empties its fields.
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

/// The second half of Injector::map().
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

    /// An object that is there already, or null. Mapping doesn't wire it, and doesn't keep what a plain pointer gives.
    Mapping& toValue(Ref<T> value) {
        return _injector.map(_id, {.kind = Mapping::Kind::Value, .value = std::move(value)});
    }
    Mapping& toValue(T* value) { return toValue(Ref<T>(Ref<void>(), value)); }
    Mapping& toValue(std::nullptr_t) { return toValue(Ref<T>()); }

    /// Whatever the other type is mapped to: who asks for either gets the same object.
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
