/*
 * Draws a flower stone as a pot with one petal for each colour still to be collected.
 * createPetals() builds it folded, and beginCreate() or unfold() lets the petals appear. On a hit,
 * explodeUpdate() turns petals from Growing to Collected, and explode() then takes them one at a
 * time to Gone, so the update has to come first. _postfix records the order of picking and selects
 * the pot's clip.
 */
#include "board_view/mechanics/flower/FlowerGfx.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/FlowerColorsData.h"
#include "match3/board/GameStone.h"
#include "platform/base/random.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

using tween::Delayed;

void FlowerGfx::beginCreate() {
    if (!_armatureObj || !showsColorsOf(*_stone)) {
        createPetals();
    }
    // The flag is only set when the colours are already created; otherwise the flower stays folded
    // and a later unfold() can still open it.
    if (_flowerColors && _flowerColors->created && !std::exchange(_isUnfolded, true)) {
        showPetals("_create");
    }
}

void FlowerGfx::destroy() {
    tween::Tweens::killTweensOf(this);
    // The petals hang in slots of the armature, so they go before it.
    _petals.clear();
    ArmatureGfx::destroy();
}

Ref<BaseStoneGfx> FlowerGfx::clone() const {
    const auto copy = make<FlowerGfx>();
    copy->_stone = _stone;
    applyBaseCloneParams(copy);
    if (copy->_isUnfolded) {
        copy->showPetals("");
    }
    return copy;
}

/// New data may lie where older data lay, so the colours are compared as well.
bool FlowerGfx::showsColorsOf(const match3::GameStone& stone) const {
    return _flowerColors == stone.flowerColors && (!_flowerColors || _flowerColors->stoneTypes == _colors);
}

/// Creates the pot and the petals. There are pots for one, two and three petals; the last one also serves up to seven.
void FlowerGfx::createPetals() {
    destroy();
    _flowerColors = _stone->flowerColors;
    _isUnfolded = false;
    _postfix.clear();
    // A copy of the colours, which showsColorsOf() later compares with the current data.
    _colors = _flowerColors ? _flowerColors->stoneTypes : Colors();
    const int slots = static_cast<int>(_colors.size());
    // No colours at all still give pot 1, and five colours give pot 3.
    _gfxName = fmt::format("flower_effect_flower_{}", std::clamp(slots, 1, 3));
    updateArmatureObj(_gfxName, false);
    for (int index = 0; index < slots; ++index) {
        // Slots are named from 1, colours count from 0: colour 0 sits in slot "1". Colours already
        // removed get no petal, so a petal's place in _petals can differ from its index.
        display::Sprite* const slot = _armatureObj.slot(std::to_string(index + 1));
        if (!slot || _stone->removedColorIndexes->contains(index)) {
            continue;
        }
        const match3::StoneType* const color = _colors[static_cast<size_t>(index)];
        const std::string name =
            fmt::format("{}_color_flower", (color->regular ? color : match3::StoneType::RANDOM)->name);
        _petals.push_back({index, name, ArmaturePoolObject(name, *slot)});
        _petals.back().armature.display().setVisible(false);
    }
}

void FlowerGfx::unfold(const match3::GameStone& stone, float delay) {
    if (!showsColorsOf(stone)) {
        createPetals();
    }
    // The flag is set at once, although the petals only appear after the delay, so a second call
    // in between doesn't start them twice. New colours have reset it in createPetals().
    if (!std::exchange(_isUnfolded, true)) {
        Delayed::call(delay, this, [this] { showPetals("_create"); });
    }
}

void FlowerGfx::showPetals(std::string_view animId) {
    for (Petal& petal : _petals) {
        if (petal.state == Petal::State::Growing) {
            playPetal(petal, animId);
        }
    }
}

float FlowerGfx::playPetal(Petal& petal, std::string_view animId) {
    petal.armature.display().setVisible(true);
    // The closure keeps a reference into _petals, so the vector must not grow once a petal has
    // played; createPetals() fills it before that. A petal that isn't Gone starts again at the end
    // of each clip, a Gone one is hidden.
    petal.armature.onComplete(Delegate<void()>::closure(this, [&petal] {
        if (petal.state == Petal::State::Gone) {
            petal.armature.display().setVisible(false);
        } else {
            petal.armature.play();
        }
    }));
    return petal.armature.play(petal.gfxName + std::string(animId));
}

int FlowerGfx::count(Petal::State state) const {
    return static_cast<int>(std::ranges::count(_petals, state, &Petal::state));
}

std::vector<std::string> FlowerGfx::shownPetals() const {
    std::vector<std::string> names;
    for (const Petal& petal : _petals) {
        if (petal.armature.display().visible()) {
            names.push_back(petal.armature.animationName());
        }
    }
    return names;
}

float FlowerGfx::playEffect(std::string_view /*nameEffect*/) {
    // Picks one growing petal at random. With three of them and chosen = 1, the tests see 1, 0 and
    // -1, so the second plays. A folded flower starts at -1 and never reaches 0.
    int chosen = _isUnfolded ? randomInt(0, std::max(count(Petal::State::Growing) - 1, 0)) : -1;
    for (Petal& petal : _petals) {
        if (petal.state == Petal::State::Growing && chosen-- == 0) {
            playPetal(petal, "_active");
        }
    }
    return 0;
}

// Hits.

void FlowerGfx::explodeUpdate(const match3::GameStone& stone) {
    setLevel(stone.getLevel());
    for (Petal& petal : _petals) {
        // Only marks the petals. Those that are Collected or Gone already are left alone, so none
        // is picked twice.
        if (petal.state == Petal::State::Growing && stone.removedColorIndexes->contains(petal.index)) {
            petal.state = Petal::State::Collected;
        }
    }
}

void FlowerGfx::setFlyEffects(std::span<const match3::FlyToPanelData> flyEffects) {
    _flowerFly = isFlyStone(flyEffects, "flower_levels");
}

void FlowerGfx::explode() {
    constexpr float BETWEEN_PETALS = 0.3F;
    // A new hit can come while the last one is still being shown. Dropping the pending calls
    // leaves a single chain, which also takes up the petals still waiting.
    Delayed::killCallsTo(this, &FlowerGfx::explode);
    Delayed::killCallsTo(this, &FlowerGfx::explodeAnimation);
    float seconds = 0;
    if (const auto petal = std::ranges::find(_petals, Petal::State::Collected, &Petal::state); petal != _petals.end()) {
        petal->state = Petal::State::Gone;
        // Grows over all hits: picking petal 2 and later petal 0 gives "_2_0".
        _postfix += fmt::format("_{}", petal->index);
        if (_flowerFly) {  // the flight to the goals shows the petal from now on
            petal->armature.show();
            petal->armature.display().setVisible(false);
        } else {
            seconds = playPetal(*petal, "_destroy");
        }
    }
    // Three collected petals start at 0, 0.3 and 0.6 seconds. After the last one the pot's
    // reaction waits for that petal's clip, or comes without a wait when the petal flies.
    if (count(Petal::State::Collected) > 0) {
        explodeAnimation();
        Delayed::call(BETWEEN_PETALS, this, &FlowerGfx::explode);
    } else {
        Delayed::call(seconds, this, &FlowerGfx::explodeAnimation);
    }
}

void FlowerGfx::explodeAnimation() {
    constexpr float BEFORE_THE_END = 0.2F;
    showPetals("_effect");
    if (_armatureObj.hasAnimation(_gfxName + _postfix)) {  // not every order of picking so many petals is drawn
        _armatureObj.play(_gfxName + _postfix);
    }
    // This also runs between two petals, so the end is only scheduled when no Collected one is
    // left.
    if (_stone->isDestroyed() && count(Petal::State::Collected) == 0) {
        Delayed::call(BEFORE_THE_END, this, &FlowerGfx::destroyAnimation);
    }
}

void FlowerGfx::destroyAnimation() {
    _petals.clear();  // some may be left, because a level can give the flower more colours than levels
    _armatureObj.play(_gfxName + "_destroy");
}

float FlowerGfx::destroyPause() const {
    const int collected = count(Petal::State::Collected);
    // Depends on the moment of the call, as Gone petals don't count. Two collected petals give 0.8
    // + 1.1 * 2 = 3 seconds; with neither collected nor growing ones it is 1.72.
    return collected + count(Petal::State::Growing) == 0 ? 1.72F : 0.8F + 1.1F * static_cast<float>(collected);
}

}  // namespace game::board_view
