#pragma once

#include <array>

#include "platform/base/Value.h"

namespace game::match3 {

/// How a boss who plays chooses his moves: the map "testData" of his settings. The level editor also keeps the results
/// of its test runs in that map; their keys are accepted and ignored.
struct TestData {
    TestData() { _weights.fill(1); }
    /// Null gives the defaults. Throws std::invalid_argument for an unknown key.
    explicit TestData(const Value& settings);

    /// The weight of a BehaviorType, given by its number: the value of "type1" to "type17".
    double weightOf(int type) const { return _weights.at(static_cast<size_t>(type - 1)); }

    /// Whether the kind of the next move is the first one in the queue order that has a move. Otherwise it is drawn by
    /// the weights.
    bool ckQueue = false;
    /// Whether the best move of that kind is made. Otherwise it is drawn by the scores.
    bool ckPriority = false;

private:
    bool readTypeKey(std::string_view key, const Value& settings);

    std::array<double, 17> _weights;
};

}  // namespace game::match3
