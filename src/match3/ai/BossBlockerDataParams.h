#pragma once

#include <optional>

namespace game::match3 {

class StoneEffect;
class StoneType;

/// The changes that a boss or an inkwell makes to a stone and its cell. Unset fields change nothing.
struct BossBlockerDataParams {
    const StoneType* stoneType = nullptr;
    const StoneEffect* effect = nullptr;
    std::optional<int> netLevel = {};
    std::optional<int> amberLevel = {};
    std::optional<int> sandLevel = {};
    std::optional<int> inkLevel = {};
    std::optional<int> inkElementLevel = {};
    std::optional<int> level = {};
    /// The cell gets at least this ice level.
    std::optional<int> setIceLevel = {};
    std::optional<bool> mark = {};
    /// A stone without a colour gets one first.
    bool regularOnly = false;
};

}  // namespace game::match3
