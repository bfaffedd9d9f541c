// The context of the running game: the one owner of everything that lives for a whole run.
#pragma once

#include <algorithm>
#include <atomic>
#include <stdexcept>
#include <vector>

#include "platform/context/Context.h"

namespace game::context {

/// A class of which there is one in a run is a member of this context, and its getInstance() only looks it up:
///
///     static Ticker& getInstance() { return context::AppContext::get<Ticker>(); }
///
/// The game's preloader owns the context, so a restart is one teardown. A test makes its own (`test::Player` has one),
/// adds the members that it needs, and so begins clean.
///
/// At the end all members are disposed, the youngest first, while all can still be found. Then the injector is torn
/// down, and the members are freed, again the youngest first.
class AppContext : public Context {
public:
    /// A context that is made while another exists stands in its place until it ends.
    AppContext();
    ~AppContext();

    /// Throws std::logic_error while no game runs.
    static AppContext& current();

    /// The member that was added as T; null where there is none. This is an index into an array.
    template <class T>
    static T* find() {
        const size_t slot = slotOf<T>();
        return _current && slot < _current->_slots.size() ? static_cast<T*>(_current->_slots[slot]) : nullptr;
    }
    /// Throws std::logic_error where there is none.
    template <class T>
    static T& get() {
        T* const member = find<T>();
        return member ? *member : throw missing(typeid(T));
    }

    /// Makes a member that is found, and injected, as T and as each of the bases named after it:
    /// add<M3Repository, Repository>(designWidth). It can be found from its own construct() on, after which its fields
    /// are injected from the members that were added before it.
    template <class T, class... Bases, class... Args>
    Ref<T> add(Args&&... args) {
        const Ref<T> member = std::make_shared<T>(std::forward<Args>(args)...);
        _members.push_back({member, {enter<T>(member), enter<Bases>(member)...}});
        member->construct();
        injector().injectInto(*member);
        return member;
    }

    /// The member T, which is added if it isn't there yet. For members that need no arguments and no set-up.
    template <class T>
    static T& getOrAdd() {
        T* const member = find<T>();
        return member ? *member : *current().add<T>();
    }

    /// Lets the context's own owner, which outlives it, be found and injected as T.
    template <class T>
    void addOwner(T* owner) {
        enter<T>(Ref<T>(Ref<void>(), owner));
    }

    /// Ends all members now; the destructor does nothing else.
    void teardown();

private:
    struct Member {
        Ref<Object> object;
        std::vector<size_t> slots;
    };

    template <class T>
    static size_t slotOf() {
        static const size_t slot = _slotCount++;
        return slot;
    }

    /// Returns the slot.
    template <class T>
    size_t enter(const Ref<T>& member) {
        injector().map<T>().toValue(member);
        const size_t slot = slotOf<T>();
        _slots.resize(std::max(_slots.size(), slot + 1));
        _slots[slot] = member.get();
        return slot;
    }

    static std::logic_error missing(const std::type_info& type);

    inline static AppContext* _current = nullptr;
    inline static std::atomic<size_t> _slotCount = 0;

    std::vector<Member> _members;
    std::vector<void*> _slots;
};

}  // namespace game::context
