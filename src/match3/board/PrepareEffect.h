// The blocker layers that a hit peels off a stone, as the views play them back.
#pragma once

#include <string_view>
#include <vector>

namespace game::match3 {

/// One object for each layer, compared by its address.
class PrepareEffect {
public:
    std::string_view name;

    static const PrepareEffect* const NET;
    static const PrepareEffect* const AMBER;
    static const PrepareEffect* const INK_ELEMENT;
    static const PrepareEffect* const SAND;
    static const PrepareEffect* const TRIGER;
};

struct PrepareEffectData {
    const PrepareEffect* effect;
    /// The layer's level before the hit.
    int level;
    /// Only the sound and the break are played, not the explosion.
    bool hide = false;
};

/// All that one explosion peeled off.
using PrepareEffects = std::vector<PrepareEffectData>;

}  // namespace game::match3
