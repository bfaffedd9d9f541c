#pragma once

#include "platform/base/Value.h"

namespace game::player {

/// How many videos the player may still watch for start boosters. The server does the counting.
class AdStartBoosterOffer : public Object {
public:
    explicit AdStartBoosterOffer(const Value& data = {}) { update(data); }

    /// Counts that the record lacks keep their values. Without a record the offer is disabled.
    void update(const Value& data) {
        _enabled = data.isMap();
        _viewedCount = data["viewedCount"].asInt(_viewedCount);
        _limitCount = data["limitCount"].asInt(_limitCount);
    }

    bool canSeeVideo() const { return _enabled && _viewedCount < _limitCount; }

private:
    int _viewedCount = 0;
    int _limitCount = 0;
    bool _enabled = false;
};

}  // namespace game::player
