#pragma once

#include <vector>

#include "player/billing/BillingAction.h"

namespace game::player {

/// The special sales that the server offers to this player.
class UserSpecialOffer {
public:
    explicit UserSpecialOffer(const Value& list) { parseArray(list); }

    void parseArray(const Value& list) {
        _data.clear();
        for (const Value& action : list.items()) {
            _data.push_back(make<BillingAction>(action));
        }
    }

    bool hasOffer() const { return !_data.empty(); }
    const std::vector<Ref<BillingAction>>& data() const { return _data; }

private:
    std::vector<Ref<BillingAction>> _data;
};

}  // namespace game::player
