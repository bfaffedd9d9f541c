#pragma once

#include <typeindex>
#include <unordered_map>

#include "platform/base/Delegate.h"

namespace game::match3 {

/// What shows the things that happen on a board, each kind of thing (see ViewActions) by whoever said that it can:
///
///     views.add(this, &StoneLayer::fall);  // void StoneLayer::fall(const FallStoneViewAction& action)
///
/// A thing that nobody shows isn't seen, and the board plays the same.
class BoardViews : public Object {
public:
    template <class Owner, class Shown>
    void add(Owner* owner, void (Owner::*method)(const Shown&)) {
        _players[typeid(Shown)] = std::make_shared<Player<Shown>>(owner, method);
    }

    template <class Shown>
    void show(const Shown& action) const {
        if (const auto found = _players.find(typeid(Shown)); found != _players.end()) {
            (*std::static_pointer_cast<Player<Shown>>(found->second))(action);
        }
    }

private:
    template <class Shown>
    using Player = Delegate<void(const Shown&)>;

    std::unordered_map<std::type_index, Ref<void>> _players;
};

}  // namespace game::match3
