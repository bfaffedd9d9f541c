#pragma once

#include <typeindex>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "platform/base/Delegate.h"

namespace game::match3 {

/// What shows the things that happen on a board, each kind of thing (see ViewActions) by whoever said that it can:
///
///     views.add(this, &StoneLayer::fall);  // void StoneLayer::fall(const FallStoneViewAction& action)
///
/// Several may show one kind, in the order in which they were added. A thing that nobody shows isn't seen, and the
/// board plays the same. On a board with a picture that is a mistake, which is logged once for each kind.
class BoardViews : public Object {
public:
    template <class Owner, class Shown>
    void add(Owner* owner, void (Owner::*method)(const Shown&)) {
        _players[typeid(Shown)].push_back(std::make_shared<Player<Shown>>(owner, method));
    }

    template <class Shown>
    void show(const Shown& action) const {
        if (const auto found = _players.find(typeid(Shown)); found != _players.end()) {
            for (const Ref<void>& player : found->second) {
                (*static_cast<Player<Shown>*>(player.get()))(action);
            }
        } else if (_hasPicture) {
            reportUnshown(typeid(Shown));
        }
    }

    /// All views have been added.
    void setHasPicture() { _hasPicture = true; }

private:
    template <class Shown>
    using Player = Delegate<void(const Shown&)>;

    void reportUnshown(const std::type_info& kind) const;

    std::unordered_map<std::type_index, std::vector<Ref<void>>> _players;
    bool _hasPicture = false;
    mutable std::unordered_set<std::type_index> _reported;
};

}  // namespace game::match3
