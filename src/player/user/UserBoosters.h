#pragma once

#include <map>
#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

/// The player's stock of boosters, by name.
class UserBoosters {
public:
    /// Sets the counts that the map names; the others stay.
    void parse(const Value& data) {
        for (const auto& [name, count] : data.entries()) {
            setCount(name, count.asInt());
        }
    }

    /// 0 for a name that was never set.
    int getCount(std::string_view name) const {
        const auto found = _boosters.find(name);
        return found == _boosters.end() ? 0 : found->second;
    }
    void setCount(const std::string& name, int value) { _boosters[name] = value; }

    int wand() const { return getCount("wand"); }
    int paw() const { return getCount("paw"); }
    int move() const { return getCount("move"); }
    int lollipop() const { return getCount("lollipop"); }
    int makeSuper() const { return getCount("makeSuper"); }
    int makeIceCream() const { return getCount("makeIceCream"); }
    int explodeSquare() const { return getCount("explodeSquare"); }
    int bonusMoves() const { return getCount("bonusMoves"); }

private:
    std::map<std::string, int, std::less<>> _boosters;
};

}  // namespace game::player
