/*
 * Finds the handler for a booster's name and applies the booster to the board. A handler with
 * targets names how many stones must be tapped and which ones it accepts; they arrive in the use
 * in the order of the taps, while the perks for bombs and supers pick targets through
 * BonusTargets. The exploding boosters build combinations in the field's arena and pass them to
 * explodeInBoosterCycle, which makes sure that a cycle runs. The swap queues an action of its own,
 * and the boosters of moves raise a counter and let ContinueGameCommand give the board back.
 */
#include "match3/boosters/boosterHandlers.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/ai/HintsManager.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/StartEffect.h"
#include "match3/boosters/BoosterNames.h"
#include "match3/commands/ContinueGameCommand.h"
#include "match3/explosions/BonusShapes.h"
#include "match3/explosions/BonusTargets.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/matching/Combination.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/PersonageBunusSwapAction.h"
#include "match3/timeline/ViewActions.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

using Stones = std::vector<GameStone*>;

/// A combination that destroys the targets of a booster. It has no sound of its own, so the explosions play theirs.
Combination* boosterCombination(const BoosterUse& use, GameStone* centre, const Stones& targets,
                                const ExplosionEffect* effect, const StartEffect* startEffect) {
    // The field's arena creates the combination, so the bare pointer is handed on and nobody here
    // deletes it.
    auto* const combination = use.level.field->arena().create<Combination>(
        centre, nullptr, targets, Stones{}, effect, std::nullopt, Stones{}, /*fromBooster=*/true);
    combination->startEffect = startEffect;
    return combination;
}

/// A stone that isn't on the board but serves as the centre of an explosion at this place.
GameStone* standIn(const BoosterUse& use, const StoneType* kind, int x, int y) {
    GameStone* const stone = use.level.field->fieldTable()->createStone(kind, x, y);
    stone->duplicate = true;
    return stone;
}

// Joins a cycle that already runs instead of starting a second one. The result is always true,
// because the end of the cycle unlocks the board, and the handlers return it as their own answer.
bool explodeInBoosterCycle(const BoosterUse& use, std::vector<Combination*> combinations,
                           bool skipBonusSelector = false) {
    GameTimeline& timeline = *use.level.timeline;
    if (!timeline.cycleStarted()) {
        timeline.startCycle(CycleMode::BOOSTER);
    }
    timeline.addAction(make<ExplodeCombinationsAction>(std::move(combinations), skipBonusSelector), 0);
    return true;
}

// The wand hits one stone.

/// In an empty cell, only what lies on the ground can be hit.
bool isWandTarget(const GameStone& stone, const GameCell& cell) {
    // An EMPTY stone passes over a cell with blocker level 1 and fails at level 0. A CLEW fails in
    // both cases.
    return stone.effect() != StoneEffect::CLEW && (stone.ownKind() != StoneType::EMPTY || cell.getBlokersLevel() > 0);
}

bool useWand(const BoosterUse& use) {
    GameStone* const stone = use.stones.front();
    GameTimeline& timeline = *use.level.timeline;
    timeline.show(PlaySoundViewAction{"booster_wand"});
    if (stone->notBlocked()) {
        stone->destructibleSwipe = true;
    }
    timeline.show(PlayConcrateEffectAction{ConcreteEffect::WAND, stone->posX(), stone->posY()});
    // Water above level 1 loses a level here, before the hit is queued: level 3 becomes 2, and the
    // view is told at once. Under a net or amber the level stays as it is.
    if (stone->countsAs() == StoneType::WATER && stone->level() > 1 && !stone->isNet() && !stone->isAmber()) {
        stone->setLevel(stone->level() - 1);
        timeline.show(UpdateStonesAction{{stone}});
    }

    // The target list is empty because the tapped stone, as the centre, is all that the wand hits.
    std::vector hits{boosterCombination(use, stone, {}, ExplosionEffect::NONE, StartEffect::WAND)};
    // Sand of level 2 or more gets a second combination on the same stone within the same action.
    // Level 1, or any sand under a net, gets just the first.
    if (stone->sandLevel > 1 && !stone->isNet()) {
        hits.push_back(use.level.field->arena().create<Combination>(stone, nullptr));
    }
    return explodeInBoosterCycle(use, std::move(hits));
}

// The paw clears a row and a column.

bool isAnyStone(const GameStone& /*stone*/, const GameCell& /*cell*/) {
    return true;
}

// The tapped stone only fixes where the row and column cross, which is why isAnyStone accepts
// whatever lies there. Unlike the wand, the paw marks a stone as destructibleSwipe only if it
// counts as a SWIPE.
bool usePaw(const BoosterUse& use) {
    constexpr int THROUGH_ALL_SWIRLS = 9999;
    GameStone* const stone = use.stones.front();
    if (stone->countsAs() == StoneType::SWIPE && stone->notBlocked()) {
        stone->destructibleSwipe = true;
    }
    const Stones cross = bonus_shapes::lineWithLineArray(*use.level.field, stone, THROUGH_ALL_SWIRLS);
    return explodeInBoosterCycle(
        use, {boosterCombination(use, stone, cross, ExplosionEffect::EXCALIBUR, StartEffect::EXCALIBUR)});
}

// The lollipop acts as a super bonus that is swapped with the stone.

bool isSuperOrIceCream(const GameStone& stone) {
    return stone.effect() == StoneEffect::SUPER || stone.effect() == StoneEffect::ICE_CREAM;
}

// The last three tests apply to every kind, so a super under sand or amber is refused too. An ink
// level of 0 or 1 passes, and 2 doesn't.
bool isLollipopTarget(const GameStone& stone, const GameCell& /*cell*/) {
    return (stone.countsAs()->regular || isSuperOrIceCream(stone) || stone.countsAs() == StoneType::WOLF) &&
           !stone.isSand() && !stone.isAmber() && stone.inkElementLevel <= 1;
}

// Chooses the targets by the bonus that the stone carries, as if a super were swapped with it. A
// stone with none of these effects falls through to selectByTargetType. The effect must still be
// on the stone when this is called.
Stones lollipopTargets(BonusTargets& targets, const GameStone* stone) {
    const StoneEffect* const effect = stone->effect();
    if (effect == StoneEffect::SUPER) {
        return targets.selectSuperWithSuperTargets();
    }
    if (effect == StoneEffect::ICE_CREAM) {
        return targets.selectIceCreamWithSuperTargets();
    }
    if (effect == StoneEffect::BOMB) {
        return targets.superBombStones(stone, 2);
    }
    if (StoneEffect::isLine(effect)) {
        return targets.superLineStones(stone);
    }
    if (effect == StoneEffect::SQUARE) {
        return targets.superSquareStones(stone);
    }
    return effect == StoneEffect::DIAGONAL ? targets.superDiagonalStones(stone) : targets.selectByTargetType(stone);
}

bool useLollipop(const BoosterUse& use) {
    GameStone* const stone = use.stones.front();
    // Read before the effect is cleared further down; afterwards a super would get the plain
    // LOLLIPOP start.
    const StartEffect* const start = stone->effect() == StoneEffect::SUPER       ? StartEffect::LOLLIPOP_SUPER
                                     : stone->effect() == StoneEffect::ICE_CREAM ? StartEffect::LOLLIPOP_ICE_CREAM
                                                                                 : StartEffect::LOLLIPOP;
    Stones targets = lollipopTargets(use.bonusTargets, stone);
    // The selection may leave out the tapped stone, for instance when it doesn't depend on that
    // stone at all. The search keeps it from being listed twice.
    if (std::ranges::find(targets, stone) == targets.end()) {
        targets.push_back(stone);
    }
    Combination* const blast = boosterCombination(use, standIn(use, stone->countsAs(), stone->posX(), stone->posY()),
                                                  targets, ExplosionEffect::LOLLIPOP, start);
    // Cleared only after the targets and the start effect were chosen from it. saveCounterEffect
    // has to come first, while the effect is still set.
    if (isSuperOrIceCream(*stone)) {
        stone->saveCounterEffect();
        stone->setEffect(StoneEffect::NONE);
    }
    return explodeInBoosterCycle(use, {blast}, /*skipBonusSelector=*/true);
}

// The swap lets any two stones change places, unless something holds them.

bool isSwapTarget(const GameStone& stone, const GameCell& /*cell*/) {
    // A wolf may change places even when isMovable says no.
    return stone.isMovable() || stone.ownKind() == StoneType::WOLF;
}

// Relies on the handler's target count of 2 for both stones to be there. Returning true leaves the
// rest, the unlocking included, to the queued action.
bool useSwap(const BoosterUse& use) {
    use.level.timeline->addAction(make<PersonageBunusSwapAction>(use.stones[0], use.stones[1]), 0);
    use.level.timeline->show(PlaySoundViewAction{"swap_booster"});
    return true;
}

// Moves.

bool addMoves(const BoosterUse& use) {
    // Cleared before the board is given back, so that what follows works on a level that is still
    // going.
    use.level.field->gameEnded = false;
    use.level.counter->addCounterValue("has_moves", use.moves);
    ContinueGameCommand::returnBoardToPlayer(*use.level.field, *use.level.timeline);
    // A cycle runs here if one did before, or if the board had no move and returnBoardToPlayer has
    // just started one. The stones may then still change, so no hint is shown.
    if (!use.level.timeline->cycleStarted()) {
        use.level.hintsManager->showHints();
    }
    return true;
}

bool addAskedMoves(const BoosterUse& use) {
    use.level.timeline->show(PlaySoundViewAction{"16_mooves_count"});
    return addMoves(use);
}

// The counter is raised before the event goes out, so that its listeners find the new number.
bool addPerkMoves(const BoosterUse& use) {
    addMoves(use);
    use.level.ed->dispatchEvent(events::Event(M3GameEvent::UPDATE_MOVES_COUNT));
    use.level.timeline->show(ShowMovesChangeAction{use.moves});
    return true;
}

// The perks that choose their own targets.

bool useSquareBomb(const BoosterUse& use) {
    use.bonusTargets.setSquareBomb();
    const StoneType* const kind = StoneType::getRandomRegular(use.level.random->settingsRandom.nextDouble());
    const Stones targets = use.bonusTargets.squareArray({.effect = StoneEffect::BOMB}, 2, {}, kind);
    // Without targets nothing has been queued, so false leaves the unlocking to the caller.
    if (targets.empty()) {
        return false;
    }
    Combination* const blast =
        boosterCombination(use, standIn(use, StoneType::RANDOM, targets.front()->posX(), targets.front()->posY()),
                           targets, ExplosionEffect::PERK_SQUARE_BONUS, nullptr);
    // Zero switches off all the groups of BarrierExploder, which breaks no neighbours for an
    // explosion with this flag.
    blast->barrierExploderFlag = 0;
    return explodeInBoosterCycle(use, {blast});
}

bool useSuperSuper(const BoosterUse& use) {
    GameField& field = *use.level.field;
    const Stones targets = use.bonusTargets.selectSuperWithSuperTargets();
    const Area& area = field.activeArea();
    // The middle of the active area, rounded down: from posX 2 to boundsX 9 it is 2 + 7 / 2, which
    // gives 5.
    const int x = area.posX + (area.boundsX - area.posX) / 2;
    const int y = area.posY + (area.boundsY - area.posY) / 2;
    Cc::log(fmt::format("SuperSuper posX: {}, posY: {}", x, y));
    GameStone* const centre = standIn(use, StoneType::PLATE, x, y);  // a barrier, so that its cell isn't hit twice
    auto* const blast =
        field.arena().create<Combination>(centre, nullptr, targets, Stones{}, ExplosionEffect::SUPER_SUPER);
    blast->isSuper = true;
    return explodeInBoosterCycle(use, {blast});
}

constexpr BoosterHandler WAND_HANDLER{useWand, 1, isWandTarget};
constexpr BoosterHandler SWAP_HANDLER{useSwap, 2, isSwapTarget};
constexpr BoosterHandler PAW_HANDLER{usePaw, 1, isAnyStone};
constexpr BoosterHandler LOLLIPOP_HANDLER{
    .handle = useLollipop, .targetCount = 1, .accepts = isLollipopTarget, .recordsEveryTap = true};

// A perk shares the handler of the booster that it imitates, so a change to one changes both.
// Entries that don't name a sound keep the default one of BoosterHandler.
constexpr std::pair<std::string_view, BoosterHandler> HANDLERS[] = {
    {BoosterNames::WAND, WAND_HANDLER},
    {BoosterNames::MOVE, SWAP_HANDLER},
    {BoosterNames::PAW, PAW_HANDLER},
    {BoosterNames::LOLLIPOP, LOLLIPOP_HANDLER},
    {BoosterNames::BONUS_MOVES, {.handle = addMoves, .activateSound = nullptr}},
    {BoosterNames::BONUS_ASKED_MOVES, {addAskedMoves}},
    {"effectWand", WAND_HANDLER},
    {"effectMove", SWAP_HANDLER},
    {"effectPaw", PAW_HANDLER},
    {"effectLollipop", LOLLIPOP_HANDLER},
    {"effectSuper_super", {useSuperSuper}},
    {"effectSquare_bomb", {useSquareBomb}},
    {BoosterNames::EFFECT_MOVES, {.handle = addPerkMoves, .activateSound = nullptr}},
};

}  // namespace

// The name must match exactly. The result points into the constant table, so it stays valid and
// isn't to be deleted.
const BoosterHandler* findBoosterHandler(std::string_view name) {
    const auto found = std::ranges::find(HANDLERS, name, &std::pair<std::string_view, BoosterHandler>::first);
    return found != std::end(HANDLERS) ? &found->second : nullptr;
}

}  // namespace game::match3
