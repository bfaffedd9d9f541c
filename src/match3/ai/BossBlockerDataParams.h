#pragma once

#include <optional>

namespace game::match3 {

class StoneEffect;
class StoneType;

/// What a boss or an inkwell makes of a stone and its cell. What isn't set stays as it is.
struct BossBlockerDataParams {
    const StoneType* stoneType = nullptr;
    const StoneEffect* effect = nullptr;
    std::optional<int> netLevel = {};
    std::optional<int> amberLevel = {};
    std::optional<int> sandLevel = {};
    std::optional<int> inkLevel = {};
    std::optional<int> inkElementLevel = {};
    std::optional<int> level = {};
    /// At least so much ice.
    std::optional<int> setIceLevel = {};
    std::optional<bool> mark = {};
    /// A stone without a colour gets one first.
    bool regularOnly = false;
};

}  // namespace game::match3
