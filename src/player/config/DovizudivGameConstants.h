#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "match3/board/StarLevel.h"
#include "platform/base/Object.h"

namespace game::match3 {
class ConcreteEffect;
class StoneEffect;
class StoneType;
}  // namespace game::match3

namespace game::player {

/// A character who speaks in scenarios.
struct CharacterDO {
    int id;
    std::string_view name;
    std::string_view icon = {};
};

/// The game's constants for screens, tutorials and the console. Those of the board are in match3: M3GameConstants, the
/// table of StoneType and StartBoosterDataSource::usual().
class DovizudivGameConstants : public Object {
public:
    static DovizudivGameConstants& getInstance();

    static constexpr std::array<CharacterDO, 7> characters = {
        {{1, "fairy"}, {2, "dider"}, {3, "cow"}, {4, "bob"}, {5, "todd"}, {6, "hanna"}, {7, "salim"}}};
    static constexpr CharacterDO mainCharacter = characters[1];

    /// The board is never shown larger than its art.
    static constexpr float fieldMaxScale = 1;
    static constexpr bool isEvilHandAllowed = false;
    /// The animation of the tutorial's hand that points at a booster.
    static constexpr std::string_view boosterSelectUtillTap = "tap_swaped";

    /// The stars that a score earns, by the level's three thresholds.
    static const match3::StarLevel& getStar(int scores, int gold, int silver, int bronze);
    /// The type of the goal that counts this effect on cells; empty for none.
    static std::string_view concreteEffectToRequirementType(const match3::ConcreteEffect* effect);

    /// What the developers' console can turn a stone into.
    static std::vector<const match3::StoneEffect*> consoleEffects();
    static std::vector<const match3::StoneType*> consoleTypes();

    /// Set while a test plays the game.
    bool testGame = false;
};

}  // namespace game::player
