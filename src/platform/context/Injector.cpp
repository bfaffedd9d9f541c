/*
 * Finds, makes, wires and ends objects by a table of mappings, with the parent's table behind it.
 * Requests go through fulfil(): answer() finds or makes a value, wire() fills the fields of a made
 * object by calling answer() again, and start() runs the post-construct steps once all wiring is
 * done. Started objects are listed in _started, which undo() and teardown() walk backwards through
 * stop(). A context's members go through construct() before injectInto(), since wiring looks them
 * up in the table.
 */
#include "platform/context/Injector.h"

#include <fmt/format.h>

#include <algorithm>
#include <unordered_set>

#include "platform/base/Log.h"

namespace game::context {

namespace {

// Goes from the object's own class up through its bases, so a derived class's steps run before
// those of its base, at the start as at the end.
template <class Use>
void forEachClassOf(const Object& object, Use use) {
    for (const ClassInfo* info = &object.classInfo(); info; info = info->base()) {
        use(*info);
    }
}

// Compares owners, not addresses: a mapping's value may point at a base within the object, at
// another address.
bool isSameObject(const Ref<void>& a, const Ref<Object>& b) {
    return !a.owner_before(b) && !b.owner_before(a);
}

void runPreDestroySteps(Object& object) {
    forEachClassOf(object, [&](const ClassInfo& info) {
        for (const ClassInfo::Step& step : info.preDestroySteps()) {
            log::contained(info.fullName(), [&] { step(object); });
        }
    });
}

}  // namespace

Injector::Injector(Injector* parent) : _parent(parent) {
    if (_parent) {
        _parent->_children.push_back(this);
    }
}

Mapping& Injector::map(const MappingId& id, Mapping mapping) {
    unmap(id);
    return _mappings.emplace(id, std::move(mapping)).first->second;
}

void Injector::unmap(const MappingId& id) {
    checkOpen(id);
    const auto found = _mappings.find(id);
    if (found == _mappings.end()) {
        return;
    }
    const Mapping& mapping = found->second;
    if (mapping.kind == Mapping::Kind::Singleton && mapping.value) {
        _unmappedSingletons.push_back(mapping.value);
    }
    _mappings.erase(found);
}

void Injector::checkOpen(const MappingId& id) const {
    const auto found = _mappings.find(id);
    if (found != _mappings.end() && found->second.sealed) {
        throw std::runtime_error("the mapping of " + id.text() + " is sealed");
    }
}

const Mapping* Injector::mappingOf(const MappingId& id) {
    const auto [owner, mapping] = find(id);
    // An alias is followed from the injector that holds it, so a child's own mapping of the source
    // type doesn't change a parent's alias.
    return mapping && mapping->source ? owner->mappingOf(*mapping->source) : mapping;
}

Injector::Found Injector::find(const MappingId& id) {
    for (Injector* one = this; one; one = one->_parent) {
        const auto found = one->_mappings.find(id);
        if (found != one->_mappings.end()) {
            return {one, &found->second};
        }
    }
    return {nullptr, nullptr};
}

std::vector<Ref<Object>> Injector::construct(std::span<const Component> components) {
    // All are made before the first is mapped, so an id sealed earlier or a throwing constructor
    // leaves the mappings as they were.
    std::vector<Maker::Made> made;
    for (const Component& component : components) {
        checkOpen(component.id);
        const Mapping* mapping = find(component.id).mapping;
        // Values and aliases are mapped without a maker and replace nothing here. A class mapped
        // in a parent does, as find() looks there too.
        const bool isReplaced = mapping && mapping->maker.make;
        made.push_back(isReplaced ? mapping->maker.make() : component.maker.make());
    }
    std::vector<Ref<Object>> objects;
    for (size_t i = 0; i < made.size(); ++i) {
        map(components[i].id, {.kind = Mapping::Kind::Value, .value = made[i].asAskedFor, .sealed = true});
        objects.push_back(std::move(made[i].object));
    }
    return objects;
}

void Injector::injectInto(std::span<const Ref<Object>> objects) {
    Request request;
    fulfil(request, [&] {
        for (const Ref<Object>& object : objects) {
            wire(object, request);
        }
    });
}

std::optional<Injector::Answer> Injector::ask(const MappingId& id) {
    std::optional<Answer> found;
    Request request;
    fulfil(request, [&] { found = answer(id, request); });
    return found;
}

Ref<void> Injector::build(const Maker& maker, std::span<const Extra> extras) {
    const Maker::Made made = maker.make();
    Request request{.extras = extras};
    fulfil(request, [&] { wire(made.object, request); });
    return made.asAskedFor;
}

template <class Wiring>
void Injector::fulfil(Request& request, Wiring wiring) {
    // Must come before the size is read: cleaning shortens the list, and firstStarted would then
    // be too high.
    forgetTheDead();
    const size_t firstStarted = _started.size();
    ++_requestsUnderWay;
    try {
        wiring();
        start(request);
    } catch (...) {
        --_requestsUnderWay;
        undo(firstStarted, request);
        throw;
    }
    --_requestsUnderWay;
}

std::optional<Injector::Answer> Injector::answer(const MappingId& id, Request& request) {
    for (const Extra& extra : request.extras) {
        if (extra.id == id) {
            return Answer{Ref<void>(Ref<void>(), extra.value)};
        }
    }
    const auto [owner, mapping] = find(id);
    if (!mapping) {
        return std::nullopt;
    }
    // A value mapped to null is still an answer; only nullopt means that nothing is mapped.
    if (mapping->kind == Mapping::Kind::Value || (mapping->kind == Mapping::Kind::Singleton && mapping->value)) {
        return Answer{mapping->value};
    }
    // Wired by the injector that was asked, even if a parent holds the mapping, so the new object
    // can get the child's members.
    if (mapping->kind == Mapping::Kind::NewObject) {
        const Maker::Made made = mapping->maker.make();
        wire(made.object, request);
        return Answer{made.asAskedFor, true};
    }
    if (owner != this) {
        return owner->ask(id);  // a parent's member is wired there, and complete before we go on
    }
    if (mapping->kind == Mapping::Kind::SameAs) {
        std::optional<Answer> source = answer(*mapping->source, request);
        if (source) {
            source->value = mapping->fromSource(source->value);
        }
        return source;
    }
    const Maker::Made made = mapping->maker.make();
    // Stored before wiring, which ends circles: if A needs B and B needs A, wiring B finds this A
    // instead of making a second one.
    mapping->value = made.asAskedFor;
    wire(made.object, request);
    return Answer{made.asAskedFor};
}

void Injector::wire(const Ref<Object>& object, Request& request) {
    request.objects.push_back(object);
    forEachClassOf(*object, [&](const ClassInfo& info) {
        for (const ClassInfo::Injection& field : info.injections()) {
            fill(*object, field, request);
        }
    });
    // Comes after the fields, so objects made for them are listed already: if a new A needs a new
    // B, the order is B, A.
    request.toStart.push_back(object.get());
}

void Injector::fill(Object& object, const ClassInfo::Injection& field, Request& request) {
    const std::optional<Answer> found = answer(field.id, request);
    if (!found) {
        if (field.need == ClassInfo::Need::Optional) {
            return;
        }
        throw std::runtime_error(
            fmt::format("{} needs {}, for which nothing is mapped", object.className(), field.id.text()));
    }
    if (found->isNew && !field.keeps) {
        throw std::runtime_error(
            fmt::format("{} needs {}, which is made anew for each request: its field must be a Ref", object.className(),
                        field.id.text()));
    }
    field.set(object, found->value);
}

void Injector::start(const Request& request) {
    for (Object* object : request.toStart) {
        forEachClassOf(*object, [&](const ClassInfo& info) {
            for (const ClassInfo::Step& step : info.postConstructSteps()) {
                step(*object);
            }
        });
        // Listed only once its own steps are through. If one throws, undo() empties the object's
        // fields without running its pre-destroy steps.
        _started.push_back(object->weak_from_this());
    }
}

// Stops what had been started, then empties the fields of all, which breaks circles of Refs that
// would keep the objects alive. Singletons among them leave their mappings, so a later request
// makes new ones.
void Injector::undo(size_t firstStarted, Request& request) {
    std::vector<Ref<Object>> gone = stop(firstStarted);
    gone.insert(gone.end(), request.objects.begin(), request.objects.end());
    for (const Ref<Object>& object : gone) {
        emptyFields(*object);
    }
    for (auto& [id, mapping] : _mappings) {
        const auto isIt = [&value = mapping.value](const Ref<Object>& object) { return isSameObject(value, object); };
        if (mapping.kind == Mapping::Kind::Singleton && std::ranges::any_of(gone, isIt)) {
            mapping.value.reset();
        }
    }
}

void Injector::destroy(Object& object) {
    const Ref<Object> kept = object.shared_from_this();
    runPreDestroySteps(object);
    emptyFields(object);
    for (Weak<Object>& one : _started) {
        if (!one.owner_before(kept) && !kept.owner_before(one)) {
            // Emptied but not erased, as requests under way count positions in this list. stop()
            // skips the empty entry, so the steps don't run twice.
            one.reset();
        }
    }
}

// Steps run while the mappings and children are still there, and fields are emptied before the
// mappings go, because emptyFields() looks them up. A repeated call finds empty lists, so the
// destructor may follow an explicit teardown.
void Injector::teardown() {
    std::vector<Ref<Object>> stopped = stop(0);
    while (!_children.empty()) {
        _children.back()->teardown();
    }
    for (const Ref<Object>& object : stopped) {
        emptyFields(*object);
    }
    // Moved out before clearing, so a destructor that asks this injector meets an empty table, not
    // one half cleared.
    std::exchange(_mappings, {}).clear();
    std::exchange(_unmappedSingletons, {}).clear();
    for (Ref<Object>& object : stopped) {
        object.reset();
    }
    if (_parent) {
        std::erase(_parent->_children, this);
        _parent = nullptr;
    }
}

/// Runs the pre-destroy steps of all objects that were started since `firstStarted`, including those that the steps
/// themselves create.
std::vector<Ref<Object>> Injector::stop(size_t firstStarted) {
    std::vector<Ref<Object>> stopped;
    std::unordered_set<const Object*> known;  // an object may have been wired several times
    // The size is read anew each time, as steps may start more objects. If A, B and A again were
    // started, A is stopped first, then B, and the older entry of A is skipped.
    while (_started.size() > firstStarted) {
        Ref<Object> object = _started.back().lock();
        _started.pop_back();
        if (object && known.insert(object.get()).second) {
            runPreDestroySteps(*object);
            stopped.push_back(std::move(object));
        }
    }
    return stopped;
}

void Injector::emptyFields(Object& object) const {
    forEachClassOf(object, [&](const ClassInfo& info) {
        for (const ClassInfo::Injection& field : info.injections()) {
            // Checks this injector's own table only: a field whose type is mapped just in a parent
            // keeps its value.
            if (_mappings.contains(field.id)) {
                field.set(object, nullptr);
            }
        }
    });
}

/// Removes dead objects from the list of started ones. Requests under way hold indices into the list, so this waits for
/// their end, and until the list has doubled.
void Injector::forgetTheDead() {
    // If 100 entries remain after a cleaning, the next one waits until there are more than 264.
    if (_requestsUnderWay == 0 && _started.size() > 2 * _startedWhenCleaned + 64) {
        std::erase_if(_started, [](const Weak<Object>& one) { return one.expired(); });
        _startedWhenCleaned = _started.size();
    }
}

}  // namespace game::context
