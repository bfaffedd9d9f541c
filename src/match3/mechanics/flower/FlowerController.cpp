/*
 * Decides whether an explosion may take a petal off a flower, and keeps the books on its slots. A
 * slot is open while its index has no entry in removedColorIndexes. availableExplode() closes one
 * by storing the stone that filled it, and update() later swaps that pointer for null, which
 * leaves the slot closed but reports it just once. So a hit must pass through availableExplode()
 * before update(). Slots are set up by setupSource() for the level's own flowers and by
 * updateSpawnFlower() for later ones, and unfold() marks a flower as created and queues its
 * opening.
 */
#include "match3/mechanics/flower/FlowerController.h"

#include <algorithm>

#include "match3/board/FlowerColorsData.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/Exploder.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/mechanics/flower/FlowerViewActions.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

namespace {

/// Whether an explosion with this effect removes a petal of any colour.
bool removesAnyColor(const ExplosionEffect* effect) {
    using E = ExplosionEffect;
    return effect == E::SUPER_SUPER || effect == E::ICE_CREAM_ROLL || effect == E::ICE_CREAM_ROLL_BONUS ||
           effect == E::ICE_CREAM_SUPER || effect == E::BOSS_AI_BONUS || effect == E::PERK_SQUARE_BONUS;
}

/// Fills the first open slot, or all of them, with the flower's own kind. Returns whether there was one.
bool fillAnySlot(GameStone* flower, bool all) {
    // emplace() doesn't overwrite, so slots that are filled or already collected stay as they are.
    // With slot 0 closed out of three, index 0 fails, index 1 succeeds and the loop ends before
    // index 2, unless all is set. The flower serves as its own filler because update() skips null.
    bool hasFilled = false;
    for (int index = 0; index < std::ssize(flower->flowerColors->stoneTypes) && (all || !hasFilled); ++index) {
        hasFilled = flower->removedColorIndexes->emplace(index, flower).second || hasFilled;
    }
    return hasFilled;
}

// Closes the first open slot that the stone can fill. A null stone has to be turned away here,
// because indexOfFlowerColor() accepts null and matches it to a slot of the random kind.
bool removeFlowerColor(GameStone* gameStone, GameStone* flower) {
    const int index = gameStone ? FlowerController::indexOfFlowerColor(gameStone, flower) : -1;
    return index >= 0 && flower->removedColorIndexes->emplace(index, gameStone).second;
}

}  // namespace

const ClassInfo& FlowerController::info() {
    // initialise() and preDestroy() both use _ed, so the injected fields must be set before the
    // first runs and still hold when the second does.
    static const ClassInfo info = ClassInfo::of<FlowerController, Object>("match3.mechanics.FlowerController")
                                      .inject(&FlowerController::_ed)
                                      .inject(&FlowerController::_field)
                                      .inject(&FlowerController::_exploder)
                                      .inject(&FlowerController::_timeline)
                                      .inject(&FlowerController::_generator)
                                      .inject(&FlowerController::_counter)
                                      .postConstruct(&FlowerController::initialise)
                                      .preDestroy(&FlowerController::preDestroy);
    return info;
}

void FlowerController::initialise() {
    _ed->addEventListener(M3GameEvent::GAME_START, {this, &FlowerController::onGameStart});
}

// The listener is bound to this object, so it has to be removed with the same event and method
// before the object goes.
void FlowerController::preDestroy() {
    _ed->removeEventListener(M3GameEvent::GAME_START, {this, &FlowerController::onGameStart});
}

// New flowers.

void FlowerController::setupSource() {
    for (GameStone* flower : _field->fieldTable()->selectStones(selectors::FLOWER_STONES)) {
        if (!flower->flowerColors) {
            flower->flowerColors.emplace();
            flower->removedColorIndexes.emplace();
        }
        // With fewer slots than levels, the flower could never be destroyed.
        std::vector<const StoneType*>& slots = flower->flowerColors->stoneTypes;
        // Only ever lengthens the list: a flower of level 3 with one listed colour gets two random
        // slots, while one with more slots than levels keeps them all.
        slots.resize(std::max(slots.size(), static_cast<size_t>(flower->level())), StoneType::RANDOM);
        if (std::ranges::count(slots, StoneType::REGULAR_ANY) > 0) {
            chooseColors(*flower);
        }
    }
}

/// Chooses a colour for each slot that leaves it open. All colours of a flower differ; if there aren't enough, the last
/// slots take any colour.
void FlowerController::chooseColors(const GameStone& flower) const {
    // With slots any, A, any and common colours A, B, C, the first pass drops A and takes C, the
    // last in the list. The second drops C as well and takes B. Colours fixed in later slots are
    // thus avoided from the start.
    std::vector<const StoneType*>& slots = flower.flowerColors->stoneTypes;
    std::vector<const StoneType*> colors = _generator->getCommonStoneTypes(flower.posX(), flower.posY());
    for (const StoneType*& slot : slots) {
        if (slot == StoneType::REGULAR_ANY) {
            std::erase_if(colors, [&](const StoneType* color) { return std::ranges::count(slots, color) > 0; });
            slot = colors.empty() ? StoneType::RANDOM : colors.back();
        }
    }
}

// Replaces any slots the stone had with one for each level, all open. Drawn colours come from a
// separate call for each slot, and unlike in chooseColors() nothing here keeps them different.
void FlowerController::updateSpawnFlower(GameStone* stone, bool random) {
    if (stone->ownKind() != StoneType::FLOWER) {
        return;
    }
    stone->updateStoneEffect(stone->effect());
    stone->flowerColors.emplace();
    stone->removedColorIndexes.emplace();
    for (int slot = 0; slot < stone->level(); ++slot) {
        stone->flowerColors->stoneTypes.push_back(
            random ? StoneType::RANDOM : _field->generateShuffleStone(stone->posX(), stone->posY())->ownKind());
    }
    // A covered flower stays closed for now; update() unfolds it on the hit that uncovers it.
    if (stone->notBlocked()) {
        unfold(stone, 0);
    }
}

void FlowerController::onGameStart(events::Event&) {
    updateCrateFlowers();
}

void FlowerController::updateCrateFlowers() {
    constexpr float DELAY = 0.5f;
    for (const GameStone* flower :
         _field->fieldTable()->selectStones(selectors::FLOWER_NO_CREATED, SelectType::ACTIVE_FIELD)) {
        unfold(flower, DELAY);
    }
}

void FlowerController::unfold(const GameStone* flower, float delay) const {
    flower->flowerColors->created = true;
    _timeline->show(FlowersViewCreateAction{flower, delay});
}

// Hits.

bool FlowerController::availableExplode(Explosion* explosion) {
    GameStone* flower = explosion->stone();
    if (flower->ownKind() != StoneType::FLOWER || !flower->notBlocked() || !flower->flowerColors) {
        return true;
    }
    const Explosion* parent = explosion->parentExplosion;
    // destroyBlockers closes every open slot at once, the other causes just one. With no slot left
    // to close, the hit is refused.
    if (explosion->fromBooster || flower->destroyBlockers || (parent && removesAnyColor(parent->effect))) {
        return fillAnySlot(flower, flower->destroyBlockers);
    }
    if (!parent) {
        return false;
    }
    const Explosion* grandparent = parent->parentExplosion;
    // For an explosion that a square set off, the square's own stone is two steps up the chain,
    // hence the look at the grandparent.
    GameStone* square = grandparent && grandparent->effect == ExplosionEffect::SQUARE ? grandparent->stone() : nullptr;
    // The candidates are tried in this order and the first success ends the search, so one
    // explosion closes at most one slot here.
    return removeFlowerColor(parent->stone(), flower) || removeFlowerColor(parent->createdBonus, flower) ||
           removeFlowerColor(parent->otherStone, flower) || removeFlowerColor(square, flower);
}

void FlowerController::update(Explosion* explosion) {
    GameStone* flower = explosion->stone();
    if (flower->ownKind() != StoneType::FLOWER || !flower->flowerColors) {
        return;
    }
    if (selectors::FLOWER_NO_CREATED(nullptr, flower)) {  // this hit took its last cover off
        unfold(flower, 0);
    }
    // Collects one filler and returns, so that each call counts one petal. If destroyBlockers
    // closed three slots together, three calls are needed to report them. The entry itself must
    // stay, since its index is what marks the slot as closed.
    for (auto& [index, filler] : *flower->removedColorIndexes) {
        if (std::exchange(filler, nullptr)) {
            _counter->addCounterValue("flower_decrement", 1);
            _exploder->addFlyEffect(explosion, flower->flowerColors->stoneTypes[static_cast<size_t>(index)],
                                    "flower_levels");
            _timeline->show(
                PlayConcrateEffectAction{ConcreteEffect::FLOWER_TO_PANEL, flower->posX(), flower->posY(), index});
            return;
        }
    }
}

std::vector<ActiveFlowerCount> FlowerController::activeFlowerTypes() {
    std::vector<ActiveFlowerCount> counts;
    for (const GameStone* flower :
         _field->fieldTable()->selectStones(selectors::FLOWER_STONES, SelectType::ACTIVE_FIELD)) {
        for (int index = 0; flower->flowerColors && index < std::ssize(flower->flowerColors->stoneTypes); ++index) {
            // Closed slots are left out as soon as they are filled, even before update() has
            // collected them. Open slots A, B, A give A a count of 2 and B a count of 1.
            if (flower->removedColorIndexes->contains(index)) {
                continue;
            }
            const StoneType* color = flower->flowerColors->stoneTypes[static_cast<size_t>(index)];
            const auto known = std::ranges::find(counts, color, &ActiveFlowerCount::stoneType);
            ++(known != counts.end() ? *known : counts.emplace_back(ActiveFlowerCount{color, 0})).count;
        }
    }
    return counts;
}

int FlowerController::indexOfFlowerColor(const GameStone* gameStone, const GameStone* flowerStone) {
    const StoneType* kind = gameStone ? gameStone->countsAs() : StoneType::RANDOM;
    // A stone of the random kind fills nothing unless it carries a bonus effect. Such a bonus,
    // like a null stone, then matches only slots of the random kind.
    if (!flowerStone->flowerColors ||
        (gameStone && kind == StoneType::RANDOM && !StoneEffect::isBonus(gameStone->effect()))) {
        return -1;
    }
    const auto& removed = flowerStone->removedColorIndexes;
    // A stone that is still listed as a filler can't close a second slot of this flower. Once
    // update() has put null in its place, this test no longer finds it.
    if (removed && gameStone &&
        std::ranges::any_of(*removed, [&](const auto& slot) { return slot.second == gameStone; })) {
        return -1;
    }
    const auto& asked = flowerStone->flowerColors->stoneTypes;
    for (int index = 0; index < std::ssize(asked); ++index) {
        const StoneType* wanted = asked[static_cast<size_t>(index)];
        const bool isOpen = !removed || !removed->contains(index);
        // The lowest index wins, not the closest match: with slots random, A, a regular stone of
        // colour A fills slot 0 and leaves slot 1 open. A flower without removedColorIndexes
        // counts as fully open.
        if (isOpen && (wanted == kind || (wanted == StoneType::RANDOM && kind->regular))) {
            return index;
        }
    }
    return -1;
}

}  // namespace game::match3
