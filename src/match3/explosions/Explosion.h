// What explodes together with a stone, and because of it.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "match3/board/PrepareEffect.h"
#include "match3/explosions/ExplosionEffect.h"
#include "match3/explosions/FlyToPanelData.h"
#include "match3/explosions/Score.h"
#include "platform/base/Object.h"

namespace game::match3 {

class CellColor;
class ConcreteEffect;
class Direction;
class GameStone;
class StartEffect;

/// The explosion of one stone, in the tree of those that it causes. Lives in its board's arena.
///
/// What decides when and how it happens is set before its action is queued; its results are recorded here as it
/// happens.
class Explosion {
public:
    explicit Explosion(GameStone* stone, const ExplosionEffect* kind = nullptr)
        : effect(kind ? kind : ExplosionEffect::NONE), _stone(stone) {}

    GameStone* stone() const { return _stone; }
    /// Retargets the explosion when it finds a different stone in its cell than it was planned for.
    void setStone(GameStone* stone) { _stone = stone; }

    /// The cause: the effect of its match's first explosion, else that of its parent; NONE for a root.
    const ExplosionEffect* parentEffect() const {
        return parentCombinationEffect ? parentCombinationEffect
               : parentExplosion       ? parentExplosion->effect
                                       : ExplosionEffect::NONE;
    }

    /// Seconds from its parent's explosion to this one.
    float delay() const { return _delay; }
    void addDelaySec(float seconds) { _delay += seconds; }

    /// The distance in cells.
    float getDistance(const Explosion& other) const;
    /// Picks the sound for barriers that have one for their material. All others keep the sound that was set.
    void generateSoundFromStoneState();
    void addPrepareEffect(const PrepareEffect* prepareEffect, int level);

    /// Describes the explosion and all that it causes, for logs.
    std::string debugInfoString() const;

    /// Never null.
    const ExplosionEffect* effect;
    /// Comes before the explosion; null for none.
    const StartEffect* startEffect = nullptr;
    /// The child explosions that it causes.
    std::vector<Explosion*> explosions;
    /// Null for a root.
    Explosion* parentExplosion = nullptr;
    /// Set only for the stones around a match's centre.
    const ExplosionEffect* parentCombinationEffect = nullptr;
    /// The piece whose mechanic caused it.
    GameStone* parentStone = nullptr;

    /// Whether its mechanic has delayed it. delayedTogether has all explosions that were delayed with it.
    bool delayedExplosion = false;
    std::vector<Explosion*> delayedTogether;

    /// Whether it comes from two bonuses that were swapped.
    bool isSuper = false;
    bool userMarch = false;
    bool fromBooster = false;
    /// The other of two swapped stones.
    GameStone* otherStone = nullptr;
    /// The stone into which the match's stones merge.
    GameStone* mergeStone = nullptr;
    const Direction* direction = nullptr;
    /// An additional counter key under which the explosion counts.
    std::string subType;

    /// Also hits what can't be destroyed now.
    bool explodeIndestructable = false;
    /// Which groups of neighbouring barriers may break, a bit for each.
    int barrierExploderFlag = 15;
    /// The number of steps for which the cell can't be swapped.
    int lockTicks = 0;

    /// Whether its match made a bonus, and that bonus, which replaces one of the stones.
    bool isBonus = false;
    GameStone* createdBonus = nullptr;
    /// The stone that replaces the exploded one.
    GameStone* spawnStone = nullptr;

    /// The colour painted on the cells.
    const CellColor* cellColor = nullptr;
    bool disableCreateColor = false;

    /// An empty string for silence; nullopt for the effect's default sound.
    std::optional<std::string> soundToPlay;
    /// Extra data of a mechanic.
    Ref<Object> data;

    // The results of the hit.

    bool netExploded = false;
    bool amberExploded = false;
    bool sandExploded = false;
    bool inkElementExploded = false;
    /// The peeled layers; null for none.
    Ref<PrepareEffects> prepareEffects;
    /// There was something left of the stone, so its view explodes too.
    bool showView = false;
    /// What exploding the stone's cell produced; null for nothing.
    const ConcreteEffect* cellExplosion = nullptr;
    std::vector<Score> scores;
    std::vector<FlyToPanelData> flyEffects;

    /// The id of the last search through its tree that visited it.
    unsigned lastSearch = 0;

private:
    GameStone* _stone;
    float _delay = 0;
};

}  // namespace game::match3
