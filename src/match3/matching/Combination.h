// A match, or a special move such as two bonuses swapped together.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "match3/explosions/ExplosionEffect.h"
#include "platform/base/Object.h"

namespace game::match3 {

class CellColor;
class Direction;
class GameStone;
class StartEffect;
class StoneEffect;

/// Lives in its board's arena, from the search that finds it until its explosions are built.
class Combination {
public:
    using Stones = std::vector<GameStone*>;
    using Line = std::span<GameStone* const>;

    /// The centre stone is in none of the lists.
    Combination(GameStone* stone, const Direction* direction, Line horizontal = {}, Line vertical = {},
                const ExplosionEffect* effect = nullptr, std::optional<std::string> soundToPlay = {},
                Line diagonal = {}, bool fromBooster = false);

    GameStone* stone() const { return _stone; }
    /// For a match, the direction back to where its centre came from; for a possible move, the direction to move it.
    /// May be null.
    const Direction* direction() const { return _direction; }

    /// All that explode with the centre: first the row, then the column, then the diagonal.
    const Stones& stones() const { return _stones; }
    Stones& stones() { return _stones; }
    /// Removes the first occurrence of the stone.
    void exclude(const GameStone* stone);

    // The shape as it was found, whatever becomes of stones(). Each side of the centre is given nearest first: left
    // before right, top before bottom.
    Line horizontal() const { return Line(_shape).first(_horizontalSize); }
    Line vertical() const { return Line(_shape).subspan(_horizontalSize, _verticalSize); }
    Line diagonal() const { return Line(_shape).subspan(_horizontalSize + _verticalSize); }
    size_t horizontalSize() const { return _horizontalSize; }
    size_t verticalSize() const { return _verticalSize; }
    size_t diagonalSize() const { return diagonal().size(); }

    /// The effect of the first explosion. Never null: NONE if there is no special effect.
    const ExplosionEffect* effect() const { return _effect; }
    void setEffect(const ExplosionEffect* effect) { _effect = effect; }
    /// An empty string for silence; nullopt to keep the explosions' own sounds.
    const std::optional<std::string>& soundToPlay() const { return _soundToPlay; }
    bool fromBooster() const { return _fromBooster; }

    /// The stone gets the bonus and no longer explodes.
    void setBonus(GameStone* stone, const StoneEffect* bonus);
    GameStone* bonusStone() const { return _bonusStone; }

    // Overrides for single stones.

    /// The stone that replaces this one; null for none.
    GameStone* getSpawnStone(const GameStone* stone) const { return special(stone).spawned; }
    void addSpawnedStones(const GameStone* stone, GameStone* spawn) { _special[stone].spawned = spawn; }
    /// NONE where nothing else is set.
    const ExplosionEffect* getEffectStone(const GameStone* stone) const { return special(stone).effect; }
    void addEffectStones(const GameStone* stone, const ExplosionEffect* effect) { _special[stone].effect = effect; }
    /// Null for none.
    const StartEffect* getStartEffectStone(const GameStone* stone) const { return special(stone).startEffect; }
    void addStartEffectStones(const GameStone* stone, const StartEffect* effect) {
        _special[stone].startEffect = effect;
    }

    /// One line for logs.
    std::string debugInfoString() const;

    /// A bonus pair, a move of an ice cream or a swipe: no bonus is made of it.
    bool isSuper = false;
    bool swipe = false;
    /// Made by the player's own swap.
    bool userMarch = false;
    /// For a bonus pair, the key that the pair counts as. Empty for none.
    std::string subType;
    /// The stone into which a bonus merges.
    GameStone* mergeStone = nullptr;
    /// The other one of two swapped bonuses.
    GameStone* otherStone = nullptr;

    // Passed on to the explosions.

    const CellColor* cellColor = nullptr;
    const StartEffect* startEffect = nullptr;
    Ref<Object> data;
    /// Which groups of neighbouring barriers may break, a bit for each.
    int barrierExploderFlag = 15;

    /// The bonus that the match would make.
    const StoneEffect* effectTemp = nullptr;

    // The rating of a possible move.

    int checkerType = 0;
    int priority = 0;

private:
    struct Special {
        GameStone* spawned = nullptr;
        const ExplosionEffect* effect = ExplosionEffect::NONE;
        const StartEffect* startEffect = nullptr;
    };

    Special special(const GameStone* stone) const;

    GameStone* _stone;
    const Direction* _direction;
    /// The row, the column and the diagonal in one list: a search for moves makes hundreds of combinations.
    Stones _shape;
    size_t _horizontalSize;
    size_t _verticalSize;
    Stones _stones;
    const ExplosionEffect* _effect;
    std::optional<std::string> _soundToPlay;
    bool _fromBooster;
    GameStone* _bonusStone = nullptr;
    std::unordered_map<const GameStone*, Special> _special;
};

}  // namespace game::match3
