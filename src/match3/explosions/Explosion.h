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
/// What decides when and how it happens is set before its action is queued; what it did is noted here as it happens.
class Explosion {
public:
    explicit Explosion(GameStone* stone, const ExplosionEffect* kind = nullptr)
        : effect(kind ? kind : ExplosionEffect::NONE), _stone(stone) {}

    GameStone* stone() const { return _stone; }
    /// For one that finds another stone in its place than it was meant for.
    void setStone(GameStone* stone) { _stone = stone; }

    /// By what it was caused: the kind of its match's first explosion, else that of its parent; NONE for a root.
    const ExplosionEffect* parentEffect() const {
        return parentCombinationEffect ? parentCombinationEffect
               : parentExplosion       ? parentExplosion->effect
                                       : ExplosionEffect::NONE;
    }

    /// Seconds from its parent's explosion to this one.
    float delay() const { return _delay; }
    void addDelaySec(float seconds) { _delay += seconds; }

    /// In cells.
    float getDistance(const Explosion& other) const;
    /// Some barriers sound like what they are made of. All others keep the sound that was set.
    void generateSoundFromStoneState();
    void addPrepareEffect(const PrepareEffect* prepareEffect, int level);

    /// With all that it causes, for logs.
    std::string debugInfoString() const;

    /// Never null.
    const ExplosionEffect* effect;
    /// Comes before the explosion; null for none.
    const StartEffect* startEffect = nullptr;
    /// Those it causes.
    std::vector<Explosion*> explosions;
    /// Null for a root.
    Explosion* parentExplosion = nullptr;
    /// Set only for the stones around a match's centre.
    const ExplosionEffect* parentCombinationEffect = nullptr;
    /// The piece whose mechanic caused it.
    GameStone* parentStone = nullptr;

    /// Fired late by its mechanic, together with these others.
    bool delayedExplosion = false;
    std::vector<Explosion*> delayedTogether;

    /// Of two bonuses swapped together.
    bool isSuper = false;
    bool userMarch = false;
    bool fromBooster = false;
    /// The other of two swapped stones.
    GameStone* otherStone = nullptr;
    /// Into which the match's stones merge.
    GameStone* mergeStone = nullptr;
    const Direction* direction = nullptr;
    /// Counts as this too.
    std::string subType;

    /// Also hits what can't be destroyed now.
    bool explodeIndestructable = false;
    /// Which groups of neighbouring barriers may break, a bit for each.
    int barrierExploderFlag = 15;
    /// Steps for which the cell takes part in no swap.
    int lockTicks = 0;

    /// Its match made a bonus: this one, which comes in the place of one of the stones.
    bool isBonus = false;
    GameStone* createdBonus = nullptr;
    /// Comes in the stone's own place.
    GameStone* spawnStone = nullptr;

    /// Painted on the cells.
    const CellColor* cellColor = nullptr;
    bool disableCreateColor = false;

    /// Empty for silence; nothing for the sound of its kind.
    std::optional<std::string> soundToPlay;
    /// A mechanic's own.
    Ref<Object> data;

    // What the hit did.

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

    /// The last search through its tree that came by.
    unsigned lastSearch = 0;

private:
    GameStone* _stone;
    float _delay = 0;
};

}  // namespace game::match3
