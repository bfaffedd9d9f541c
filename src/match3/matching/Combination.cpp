/*
 * Holds one match: the shape as it was found, and a separate list of the stones that will explode,
 * which may change later. Overrides for single stones are kept in a map beside the lists.
 */
#include "match3/matching/Combination.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/GameStone.h"

namespace game::match3 {

Combination::Combination(GameStone* stone, const Direction* direction, Line horizontal, Line vertical,
                         const ExplosionEffect* effect, std::optional<std::string> soundToPlay, Line diagonal,
                         bool fromBooster)
    : _stone(stone),
      _direction(direction),
      _horizontalSize(horizontal.size()),
      _verticalSize(vertical.size()),
      _effect(effect ? effect : ExplosionEffect::NONE),
      _soundToPlay(std::move(soundToPlay)),
      _fromBooster(fromBooster) {
    _shape.reserve(horizontal.size() + vertical.size() + diagonal.size());
    // The accessors cut the list by the two stored sizes, so this order is fixed. With two stones
    // in the row, two in the column and one diagonal, the indexes are 0 to 1, 2 to 3 and 4.
    for (const Line line : {horizontal, vertical, diagonal}) {
        _shape.insert(_shape.end(), line.begin(), line.end());
    }
    _stones = _shape;
}

// A stone that isn't in the list is ignored, and the shape doesn't change.
void Combination::exclude(const GameStone* stone) {
    const auto found = std::ranges::find(_stones, stone);
    if (found != _stones.end()) {
        _stones.erase(found);
    }
}

// Null only clears the bonus stone; an earlier one keeps its effect and stays excluded.
void Combination::setBonus(GameStone* stone, const StoneEffect* bonus) {
    _bonusStone = stone;
    if (stone) {
        stone->setEffect(bonus);
        exclude(stone);
    }
}

Combination::Special Combination::special(const GameStone* stone) const {
    // The lookup adds no entry, so reading a stone without overrides leaves the map as it is.
    const auto found = _special.find(stone);
    return found != _special.end() ? found->second : Special{};
}

std::string Combination::debugInfoString() const {
    std::string text = fmt::format("[combination] stone: {}, priority={}, direction={}", _stone->debugInfoString(),
                                   priority, _direction ? _direction->name : "null");
    if (isSuper) {
        text += ", super=true";
    }
    if (!subType.empty()) {
        text += ", subtype=" + subType;
    }
    text += fmt::format(", \tstones{{n={}}} = [", _stones.size());
    for (size_t index = 0; index < _stones.size(); ++index) {
        text += fmt::format("{}:{}, ", index, _stones[index]->debugInfoString());
    }
    return text + "]";
}

}  // namespace game::match3
