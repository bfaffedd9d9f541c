/*
 * Derives how a stone behaves from its type and effect. Two tables, indexed by type id and effect
 * id, lead to a shared StoneBehaviour, and serve() stores the one that fits together with a few
 * values taken from it. The queries then combine that behaviour with the stone's current state,
 * such as its level. serve() must therefore have run before the queries, and again whenever type
 * or effect changes. cloneTo() carries a stone's state over to another board and redirects what
 * still refers to the old one.
 */
#include "match3/board/StoneInfo.h"

#include <array>

#include "match3/board/ChestData.h"
#include "match3/board/FlowerColorsData.h"
#include "match3/board/GameField.h"
#include "match3/board/GameStone.h"
#include "match3/board/MotionData.h"
#include "match3/board/PlatformTriggerData.h"
#include "match3/board/WolfData.h"

namespace game::match3 {

/// The behaviour that a family of stone types shares. The defaults are those of a plain stone.
struct StoneBehaviour {
    /// The type as which all stones of the family count; null if each counts as its own type.
    const StoneType* countsAs = nullptr;
    bool movable = true;
    // Makes the stone a barrier even if its type's own barrier flag is off.
    bool alwaysBarrier = false;
    /// An empty place: has no level and is never destroyed.
    bool hole = false;
    // Allows delayed effects and the shuffle rule for coloured stones.
    bool colored = false;
    // Null means that nothing protects the stones of this family.
    bool (*indestructible)(const GameStone&) = nullptr;
    /// An indestructible stone of this family blocks single hits, too.
    bool closed = false;
    /// Whether the mechanic behind the stone is finished; the stone can't be destroyed before that.
    bool (*finished)(const GameStone&) = nullptr;
    /// The level that an effect gives to the stone; 0 keeps the present one.
    int (*levelFor)(const StoneType*, const StoneEffect*) = nullptr;
};

namespace {

// A swipe stone that is blocked fails this test, so hits on it are let through.
bool unopenedSwipe(const GameStone& stone) {
    return !stone.destructibleSwipe && stone.notBlocked();
}

// An amberLevel other than 0 lifts the protection, as does reaching level 0.
bool closedLock(const GameStone& stone) {
    return stone.level() >= 1 && stone.amberLevel == 0;
}

// Protects just the last level: with a total of 2 the test fails, and at 1 it holds until the rune
// has escaped.
bool waitingRune(const GameStone& stone) {
    return stone.getTotalLevel() == 1 && stone.ownKind()->rune && !stone.getEscaped();
}

bool strongGhost(const GameStone& stone) {
    return stone.getLevel() > 1;
}

// Called through the behaviour of motion stones alone, for which serve() has created the record;
// for other stones motion() would be null.
bool travelling(const GameStone& stone) {
    return !stone.getInfo().motion()->finished;
}

// Without chest data the answer is false, so the chest can't count as destroyed yet.
bool chestGone(const GameStone& stone) {
    return stone.chestData && stone.chestData->destroyed;
}

bool triggerGone(const GameStone& stone) {
    return stone.platformTrigger && stone.platformTrigger->destroyed;
}

// BOMB and BIG_BOMB give 2. Otherwise a regular type gives 1, and a type that is not regular gives
// 0, which keeps the present level.
int coloredLevel(const StoneType* kind, const StoneEffect* effect) {
    return StoneEffect::isDelayed(effect) ? 2 : kind->regular;
}

int milkLevel(const StoneType*, const StoneEffect* effect) {
    return effect == StoneEffect::MILK_2 ? 2 : effect == StoneEffect::MILK_3 ? 3 : 0;
}

int flowerLevel(const StoneType*, const StoneEffect* effect) {
    return effect == StoneEffect::FLOWER_1   ? 1
           : effect == StoneEffect::FLOWER_2 ? 2
           : effect == StoneEffect::FLOWER_3 ? 3
                                             : 0;
}

/// Puts right what a copied state still knows of the live board.
void forgetLiveBoard(GameStone& copy, const GameField& field) {
    if (copy.chestData) {
        copy.chestData->startTrial();
    }
    if (copy.wolfInfo) {
        // The target belongs to the board that was copied, so the copy must not keep it.
        copy.wolfInfo->target = nullptr;
    }
    if (copy.motionInfo) {
        copy.motionInfo->moveTo(field);
    }
    if (copy.removedColorIndexes) {
        // A taker that was set becomes the copy itself and null stays null. This keeps the fact
        // that there was one without pointing to a stone of the other board.
        for (auto& [index, taker] : *copy.removedColorIndexes) {
            taker = taker ? &copy : nullptr;
        }
    }
}

// The addresses of these objects identify the families: serve(), rune(), motion() and wolf()
// compare pointers, not contents.
constexpr StoneBehaviour plain;
constexpr StoneBehaviour immovable{.movable = false};
constexpr StoneBehaviour colored{.colored = true, .levelFor = coloredLevel};
constexpr StoneBehaviour hole{.movable = false, .hole = true};
constexpr StoneBehaviour lock{.movable = false, .indestructible = closedLock};
constexpr StoneBehaviour runeStone{.indestructible = waitingRune};
constexpr StoneBehaviour milk{.movable = false, .alwaysBarrier = true, .levelFor = milkLevel};
constexpr StoneBehaviour swirl{.alwaysBarrier = true};
constexpr StoneBehaviour flower{.movable = false, .levelFor = flowerLevel};
constexpr StoneBehaviour ghost{.movable = false, .indestructible = strongGhost};
constexpr StoneBehaviour motionStone{.movable = false, .indestructible = travelling};
// Has the same contents as immovable, but needs its own address so that serve() can tell wolf
// stones and create their record.
constexpr StoneBehaviour wolfStone{.movable = false};
constexpr StoneBehaviour chest{.movable = false, .finished = chestGone};
constexpr StoneBehaviour trigger{.movable = false, .finished = triggerGone};

/// Finds the behaviour of a stone. That of its effect, if it has one, goes before that of its type.
class Behaviours {
public:
    Behaviours() {
        using T = StoneType;
        // Types that are not listed below stay plain. This must come first, as it overwrites every
        // slot.
        _ofKinds.fill(&plain);
        set(T::regularsTypes(), colored);
        set({T::EMPTY, T::EMPTY_COLUMN}, hole);
        set({T::EMPTY_NET, T::PLATE, T::GNOME, T::WATER, T::FISH, T::HORN, T::INKWELL}, immovable);
        set({T::RUNE_ANY, T::RUNE_CLAW, T::RUNE_BALL, T::RUNE_PAW, T::RUNE_EYE}, runeStone);
        set({T::PLATFORM_BTN, T::PLATFORM_LEVER}, trigger);
        set({T::SUPER}, _superStone);
        set({T::SWIPE}, _swipe);
        set({T::ICE_CREAM}, _iceCream);
        set({T::LOCK}, lock);
        set({T::MILK}, milk);
        set({T::SWIRL}, swirl);
        set({T::CHEST}, chest);
        set({T::MOTION}, motionStone);
        set({T::GHOST}, ghost);
        set({T::FLOWER}, flower);
        set({T::WOLF}, wolfStone);

        using E = StoneEffect;
        // With one of these effects a stone counts as coloured even if its type is not regular.
        // Effects that get no entry in this constructor leave the decision to the type.
        for (const E* effect :
             {E::BOMB, E::VERTICAL, E::HORIZONTAL, E::DIAGONAL, E::SQUARE, E::KEY, E::ENERGY, E::CLIMB}) {
            _ofEffects[effect->id] = &colored;
        }
        _ofEffects[E::SUPER->id] = _ofEffects[E::SUPER_BOMB->id] = &_superStone;
        _ofEffects[E::SWIPE->id] = &_swipe;
        _ofEffects[E::ICE_CREAM->id] = &_iceCream;
        _ofEffects[E::MILK_2->id] = _ofEffects[E::MILK_3->id] = &milk;
        _ofEffects[E::FLOWER_1->id] = _ofEffects[E::FLOWER_2->id] = _ofEffects[E::FLOWER_3->id] = &flower;
    }

    // A regular type with SWIPE gets the swipe behaviour, while the same type with NONE or a null
    // effect falls back to the coloured one.
    const StoneBehaviour* get(const StoneType* kind, const StoneEffect* effect) const {
        const StoneBehaviour* ofEffect = effect ? _ofEffects[effect->id] : nullptr;
        return ofEffect ? ofEffect : _ofKinds[kind->id];
    }

private:
    void set(std::initializer_list<const StoneType*> kinds, const StoneBehaviour& behaviour) {
        set(std::span(kinds.begin(), kinds.size()), behaviour);
    }
    void set(std::span<const StoneType* const> kinds, const StoneBehaviour& behaviour) {
        for (const StoneType* kind : kinds) {
            _ofKinds[kind->id] = &behaviour;
        }
    }

    // The tables point to these members, so a copied Behaviours would still refer to the original
    // object. behaviourFor() keeps one static instance.
    const StoneBehaviour _superStone{.countsAs = StoneType::SUPER};
    const StoneBehaviour _iceCream{.countsAs = StoneType::ICE_CREAM};
    const StoneBehaviour _swipe{.countsAs = StoneType::SWIPE, .indestructible = unopenedSwipe, .closed = true};
    std::array<const StoneBehaviour*, 41> _ofKinds{};
    // Effect ids run from 1 to 32, so slot 0 stays empty. An effect with id 33 would need a larger
    // array, as the index is not checked.
    std::array<const StoneBehaviour*, 33> _ofEffects{};
};

const StoneBehaviour* behaviourFor(const StoneType* kind, const StoneEffect* effect) {
    static const Behaviours behaviours;
    return behaviours.get(kind, effect);
}

}  // namespace

// Exchanges each road cell for the one at the same position of the given field, so a cell at (3,
// 5) becomes that field's cell at (3, 5). Null entries stay null, and recorded swaps are dropped
// rather than translated.
void MotionStoneInfo::moveTo(const GameField& field) {
    swaps.clear();
    for (GameCell*& cell : roadCells) {
        cell = cell ? field.getCell(cell->posX(), cell->posY()) : nullptr;
    }
}

void StoneInfo::serve(const StoneType* kind, const StoneEffect* effect) {
    // Besides saving work, this keeps the rune, motion or wolf record: going on with an unchanged
    // pair would replace it with a fresh one and lose its progress.
    if (_stoneType == kind && _effect == effect) {
        return;
    }
    _stoneType = kind;
    _effect = effect;
    _behaviour = behaviourFor(kind, effect);
    _relativeType = _behaviour->countsAs ? _behaviour->countsAs : kind;
    _movable = _behaviour->movable;
    // BIG_BOMB has no behaviour of its own, so it is delayed on a regular type, which is coloured,
    // but not on a type such as CHEST.
    _delayed = _behaviour->colored && StoneEffect::isDelayed(effect);
    if (_behaviour == &runeStone) {
        _stone.runeInfo = RuneStoneInfo();
    } else if (_behaviour == &motionStone) {
        _stone.motionInfo = MotionStoneInfo();
    } else if (_behaviour == &wolfStone) {
        _stone.wolfInfo = WolfStoneInfo();
    }
}

const StoneEffect* StoneInfo::counterEffect() const {
    return _effect == StoneEffect::SUPER_BOMB ? StoneEffect::SUPER : getEffect();
}

int StoneInfo::getLevel() const {
    return _behaviour->hole ? 0 : _stone.level();
}

// serve() doesn't touch the level, so a new effect changes it only through this call. A result of
// 0 must not be stored, since it means that the level stays.
void StoneInfo::updateLevel() {
    const int level = _behaviour->levelFor ? _behaviour->levelFor(_stoneType, getEffect()) : 0;
    if (level > 0) {
        _stone.setLevel(level);
    }
}

// A closed lock still accepts hits although it is indestructible, because its family is not marked
// as closed. An unopened swipe stone refuses them.
bool StoneInfo::availableExplode() const {
    return !_behaviour->closed || !isIndestructible();
}

bool StoneInfo::isIndestructible() const {
    return _behaviour->indestructible && _behaviour->indestructible(_stone);
}

// Holes are excluded explicitly, since their low level would otherwise pass as destroyed. A chest
// at level 0 also waits until its data says destroyed.
bool StoneInfo::isDestroyed() const {
    return _stone.level() < 1 && !_behaviour->hole && (!_behaviour->finished || _behaviour->finished(_stone)) &&
           !isIndestructible();
}

bool StoneInfo::isBarrier() const {
    return _behaviour->alwaysBarrier || _stoneType->barrier;
}

bool StoneInfo::waitsToGoOff() const {
    return !_stone.duplicate && _stone.getTotalLevel() == 1;
}

// Of the holes, only an EMPTY_COLUMN with a net accepts this.
bool StoneInfo::availableMarkExplode() const {
    return !_behaviour->hole || (_stoneType == StoneType::EMPTY_COLUMN && _stone.isNet());
}

// A coloured stone takes any regular type, but another type only if it has neither mark nor
// effect. For other stones the offered type is ignored and their own type must be in the set.
bool StoneInfo::availableShuffle(const StoneType* offered, const StoneTypeSet& types) const {
    return _behaviour->colored ? offered->regular || (!_stone.mark && getEffect() == StoneEffect::NONE)
                               : types.contains(_stoneType);
}

// A stone that was a rune earlier may still hold its old record, so the behaviour decides whether
// it is handed out. motion() and wolf() work the same way.
RuneStoneInfo* StoneInfo::rune() const {
    RuneStoneInfo* const info = _stone.runeInfo;
    return _behaviour == &runeStone ? info : nullptr;
}

MotionStoneInfo* StoneInfo::motion() const {
    MotionStoneInfo* const info = _stone.motionInfo;
    return _behaviour == &motionStone ? info : nullptr;
}

WolfStoneInfo* StoneInfo::wolf() const {
    WolfStoneInfo* const info = _stone.wolfInfo;
    return _behaviour == &wolfStone ? info : nullptr;
}

// The order matters. serve() may create fresh records, which the copied state must then overwrite;
// the other way round, progress would be lost. Only after the copy are there references to the old
// board to put right.
void StoneInfo::cloneTo(StoneInfo& target, GameField& field) const {
    target.serve(_stoneType, _effect);
    static_cast<StoneState&>(target._stone) = _stone;
    forgetLiveBoard(target._stone, field);
}

}  // namespace game::match3
