/*
 * Maps the address of each shown stone to its wrapper and moves the wrappers between sub-layers
 * while they rest, explode or are shuffled. Both the map and the sub-layer hold a reference, so
 * the wrapper of a destroyed stone can leave the map and still play its end as a child. Falls and
 * shuffles first stop what the wrapper is doing, then make a new animator current and only then
 * start it. Position searches dereference the keys, so a stone must leave the map before it is
 * freed.
 */
#include "board_view/stones/StoneLayer.h"

#include <fmt/format.h>

#include "board_view/cells/CellsLayer.h"
#include "board_view/stones/FallAnimator.h"
#include "board_view/stones/ShuffleAnimator.h"
#include "display/tree/tweenProperties.h"
#include "match3/board/FieldTable.h"
#include "match3/board/GameStone.h"
#include "platform/base/random.h"
#include "platform/util/Cc.h"
#include "services/sound/SoundManager.h"

namespace game::board_view {

using match3::GameStone;
using match3::PathItem;
using match3::StoneType;

namespace {

constexpr float SHUFFLE_TIME = 1.3F;
constexpr float SHUFFLE_SCATTER = 0.2F;
constexpr float SHUFFLE_SCALE = 0.8F;
constexpr float SHUFFLE_BACK_TIME = 0.5F;

Point cellOf(const GameStone& stone) {
    return CellsLayer::getPoint(stone.posX(), stone.posY());
}

void logFallError(std::string_view what, const GameStone& stone) {
    Cc::error(fmt::format("FallStones {}, type= {}, effect={}, x={}, y={}", what, stone.countsAs()->name,
                          stone.effect()->name, stone.posX(), stone.posY()));
}

}  // namespace

const ClassInfo& StoneLayer::info() {
    static const ClassInfo info = ClassInfo::of<StoneLayer, Object>("board_view.stones.StoneLayer")
                                      .inject(&StoneLayer::_fieldTable)
                                      .inject(&StoneLayer::_sounds)
                                      .preDestroy(&StoneLayer::dispose);
    return info;
}

void StoneLayer::construct() {
    // The order counts twice: later children lie above earlier ones, and getDefaultLayer() uses
    // the value of a StoneSubLayer as an index into _layers. A layer that is added or moved here
    // needs the same place in the enum. The main and shuffle layers have no index.
    for (const Layer& layer : std::initializer_list<Layer>{bottomLayer, middleLayer, flowerLayer, sandLayer, netLayer,
                                                           inkElementLayer, amberLayer}) {
        mainLayer->addChild(layer);
        _layers.push_back(layer.get());
    }
    _layers.insert(_layers.end(), {ghostLayer.get(), leverLayer.get(), motionLayer.get(), topLayer.get()});
}

/// Disposes of the layers, too: they also hold the wrappers of destroyed stones that can still be seen.
void StoneLayer::dispose() {
    // The wrappers go before the layers, because their dispose() still asks the blocker layers to
    // remove covers. The map is emptied first, so nothing that runs meanwhile can change what is
    // being iterated.
    for (const auto& [stone, wrapper] : std::exchange(_stones, {})) {
        wrapper->removeFromParent(true);
    }
    for (const Layer& layer : {mainLayer, ghostLayer, leverLayer, motionLayer, topLayer, shuffleLayer}) {
        layer->dispose();
    }
}

StoneWrapper* StoneLayer::addStone(const GameStone& stone) {
    // An empty stone still gets a wrapper if something blocks it, since the cover has to be shown.
    if (stone.countsAs() == StoneType::EMPTY && stone.notBlocked()) {
        return nullptr;
    }
    removeWrapper(stone, true);
    const auto wrapper = make<StoneWrapper>(stone, *this, *_sounds);
    // Added directly, because wrapperToDefault() skips a wrapper that has no parent yet.
    getDefaultLayer(wrapper->defaultLayer()).addChild(wrapper);
    _stones[&stone] = wrapper;
    return wrapper.get();
}

StoneWrapper* StoneLayer::findOrCreate(const GameStone& stone) {
    StoneWrapper* const known = getStoneWrapper(&stone);
    return known ? known : addStone(stone);
}

void StoneLayer::removeWrapper(const GameStone& stone, bool destroyWrapper) {
    // The entry is out of the map before its view is removed. Without destroyWrapper, the map's
    // reference ends with this block, and the wrapper lives on only if its sub-layer or a caller
    // holds it.
    if (const auto removed = _stones.extract(&stone); removed && destroyWrapper) {
        removed.mapped()->removeFromParent(true);
    }
}

// Null is a valid argument: the keys are addresses of references, so it is simply not found.
StoneWrapper* StoneLayer::getStoneWrapper(const GameStone* stone) const {
    const auto found = _stones.find(stone);
    return found == _stones.end() ? nullptr : found->second.get();
}

StoneWrapper* StoneLayer::getWrapper(int posX, int posY) const {
    // Compares the positions that the stones have now, not those of the views. If two stones share
    // a position, the order of the map decides which one is found.
    for (const auto& [stone, wrapper] : _stones) {
        if (stone->posX() == posX && stone->posY() == posY) {
            return wrapper.get();
        }
    }
    return nullptr;
}

StoneWrapper* StoneLayer::getWrapperFast(int posX, int posY) const {
    const match3::GameCell* const cell = _fieldTable->getCell(posX, posY);
    return cell && !cell->isNull ? getStoneWrapper(cell->getStone()) : nullptr;
}

Point StoneLayer::getPoint(const GameStone& stone) const {
    const StoneWrapper* const wrapper = getStoneWrapper(&stone);
    return wrapper ? wrapper->position() : cellOf(stone);
}

void StoneLayer::updateStone(const GameStone* stone) {
    if (StoneWrapper* const wrapper = getStoneWrapper(stone)) {
        wrapper->update();
    }
}

bool StoneLayer::withoutBlockers(const GameStone& stone) const {
    const StoneWrapper* const wrapper = getStoneWrapper(&stone);
    return !wrapper || wrapper->blockersLevel() == 0;
}

void StoneLayer::blockersRemoved(const GameStone& stone) {
    if (StoneWrapper* const wrapper = getStoneWrapper(&stone)) {
        wrapper->blockersRemoved();
    }
}

float StoneLayer::fallStone(const GameStone& stone, std::span<const PathItem> path, float animatorAdvanceTime) {
    if (path.empty()) {
        logFallError("path.length - 0", stone);
        return 0;
    }
    StoneWrapper* wrapper = getStoneWrapper(&stone);
    if (!wrapper) {
        wrapper = addStone(stone);
        if (!wrapper) {
            logFallError("wrapper - null", stone);
            return 0;
        }
        // A new wrapper stands on the stone's own cell, but the fall has to begin at the first
        // cell of the path, with the visibility given there.
        wrapper->setPosition(CellsLayer::getPoint(path.front().posX, path.front().posY));
        wrapper->setVisibleEx(path.front().visible);
    }
    if (auto* const running = dynamic_cast<FallAnimator*>(wrapper->currentAnimator());
        running && stone.spawnIteration > 1) {
        // Only the time gained is returned: if the running fall took 0.5 s in total and takes 0.8
        // s with the new path, the result is 0.3.
        const float before = running->totalTime();
        running->continueFall(path);
        return running->totalTime() - before;
    }
    wrapper->stopMoving();
    const Ref<FallAnimator> fall = FallAnimator::borrowObject();
    fall->initFall(*wrapper, path, animatorAdvanceTime);
    wrapper->setCurrentAnimator(fall);
    fall->play();
    return fall->totalTime();
}

float StoneLayer::explodeStone(const GameStone& stone, bool byStep,
                               std::span<const match3::FlyToPanelData> flyEffects) {
    // Held until the end, because explode() can drop the references of both the map and the
    // sub-layer while it is still running.
    const Ref<StoneWrapper> wrapper = refTo(getStoneWrapper(&stone));
    if (!wrapper) {
        return stone.countsAs()->unlockFallDelay;
    }
    if (wrapper->explodeOnTopLayer()) {
        // This has to come before explode(): an explosion without duration sends the wrapper back
        // to its default layer, or removes it, within that call.
        wrapperToTop(*wrapper);
    }
    return wrapper->explode(byStep, flyEffects);
}

void StoneLayer::shuffleStones(std::span<GameStone* const> stones, Point centre) {
    for (const GameStone* stone : stones) {
        if (StoneWrapper* const wrapper = getStoneWrapper(stone)) {
            wrapper->stopMoving();
            moveTo(*wrapper, *shuffleLayer);
            const auto flight = make<ShuffleAnimator>(*wrapper, centre, cellOf(*stone), SHUFFLE_SCALE);
            flight->alignRotation(true);
            wrapper->setCurrentAnimator(flight);
            // The tween drives the animator's progress, not the wrapper. Each flight gets a random
            // delay of its own, so that the stones don't all set off in step.
            tween::to(flight, SHUFFLE_TIME, {{PROGRESS, 1}}).delay(randomDouble() * SHUFFLE_SCATTER);
        }
    }
}

void StoneLayer::returnShuffled(std::span<GameStone* const> stones) {
    for (const GameStone* stone : stones) {
        if (StoneWrapper* const wrapper = getStoneWrapper(stone)) {
            wrapper->stopMoving();
            // Needed again, because an update() during the shuffle may have returned the wrapper
            // to its default layer through updateLayer().
            moveTo(*wrapper, *shuffleLayer);
            // This is the cell that the stone has now, which can differ from the one it left. The
            // tween leads there from wherever the flight ended, and also undoes its scale and
            // rotation.
            const Point home = cellOf(*stone);
            tween::to(wrapper, SHUFFLE_BACK_TIME,
                      {{display::X, home.x}, {display::Y, home.y}, {display::SCALE, 1}, {display::ROTATION, 0}})
                .onComplete(this, [this, wrapper] { wrapperToDefault(*wrapper); });
        }
    }
}

void StoneLayer::addBlocker(const GameStone& stone, StoneSubLayer layer, const Ref<StoneBlockerGfx>& content) const {
    blockerLayer(layer).addBlocker(stone, content);
}

void StoneLayer::removeBlocker(const GameStone& stone, StoneSubLayer layer) const {
    blockerLayer(layer).removeBlocker(stone);
}

StoneBlockerLayer& StoneLayer::blockerLayer(StoneSubLayer layer) const {
    return dynamic_cast<StoneBlockerLayer&>(getDefaultLayer(layer));
}

void StoneLayer::moveTo(StoneWrapper& wrapper, display::BaseLayer& layer) {
    // A wrapper without a parent was removed or isn't placed yet. A late call, such as the end of
    // a tween, mustn't put it back on the board.
    if (wrapper.parent()) {
        layer.addChild(refTo(&wrapper));
    }
}

/// Only stones that reach out of their cells are faded here; all others are cut by the board's masks.
void StoneLayer::updateAlphaClipping(int posX, int posY, bool visible, float alpha) {
    static const match3::StoneTypeSet CLIPPING_TYPES{
        StoneType::PLATFORM_BTN, StoneType::PLATFORM_LEVER, StoneType::CHEST,   StoneType::RUNE_BALL,
        StoneType::RUNE_EYE,     StoneType::RUNE_CLAW,      StoneType::RUNE_PAW};
    StoneWrapper* const wrapper = getWrapperFast(posX, posY);
    if (!wrapper) {
        return;
    }
    wrapper->setVisibleEx(visible);
    if (wrapper->view() && CLIPPING_TYPES.contains(wrapper->stoneType())) {
        // With alpha 0.4, a visible stone is drawn at 0.4, but a hidden one gets 1, so that it
        // isn't left faded if something else shows it again.
        wrapper->setAlpha(visible ? alpha : 1);
    }
}

}  // namespace game::board_view
