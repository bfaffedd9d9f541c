#include "board_view/gfx/SimpleStoneGfx.h"

#include "board_view/gfx/MultilevelGfx.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/GameStone.h"

namespace game::board_view {

using match3::StoneEffect;
using match3::StoneType;

namespace {

/// Stones without a colour are one picture, whatever made them.
std::string figureOf(const match3::GameStone& stone) {
    return std::string(stone.countsAs()->isSuperStone ? stone.countsAs()->name : StoneAssets::getName(stone));
}

/// These fold their wings while something covers them.
bool looksOtherwiseUnderBlocker(const StoneEffect* effect) {
    return effect == StoneEffect::SQUARE || effect == StoneEffect::CLIMB;
}

}  // namespace

bool SimpleStoneGfx::isCompatible(const match3::GameStone& stone) const {
    return !MultilevelGfx::lookOf(stone.countsAs());
}

void SimpleStoneGfx::update(const match3::GameStone& stone) {
    _name = figureOf(stone);
    _play = stone.effect() != StoneEffect::NONE || stone.countsAs()->isSuperStone;
    const bool isBlocked = stone.getBlockersLevel() > 0 && looksOtherwiseUnderBlocker(stone.effect());
    _blocker = isBlocked ? _name + "_blocker" : "";
    showIdle();
    updateMark(stone.mark);
}

void SimpleStoneGfx::showIdle() {
    if (StoneAssets::getInstance()->armatures()->exists(_name)) {
        setGfx(_name, _play, _blocker);
    }
}

void SimpleStoneGfx::updateMark(bool value) {
    if (value != static_cast<bool>(_mark)) {
        _mark = value ? ArmaturePoolObject("mark", *this) : ArmaturePoolObject();
    }
}

/// One that has to be hit twice swells at the first hit.
float SimpleStoneGfx::explode(const match3::GameStone& stone) {
    updateMark(false);
    const std::string big = _name + "_big";
    if (stone.getLevel() > 0 && StoneAssets::getInstance()->armatures()->exists(big)) {
        setGfx(big, true);
    }
    return 0;
}

void SimpleStoneGfx::playCreateAnimation() {
    const std::string create = _name + "_create";
    if (_blocker.empty() && StoneAssets::getInstance()->armatures()->exists(create)) {
        setGfx(create, true);
        armature().onComplete({this, &SimpleStoneGfx::showIdle});
    }
}

void SimpleStoneGfx::blockersRemoved() {
    if (!_blocker.empty()) {
        armature().play(_name + "_blocker_out");
        armature().onComplete({this, &SimpleStoneGfx::showIdle});
        _blocker.clear();
    }
}

void SimpleStoneGfx::advanceTime(float time) {
    BaseStoneGfx::advanceTime(time);
    _mark.advanceTime(time);
}

void SimpleStoneGfx::dispose() {
    _mark.returnToPool();
    BaseStoneGfx::dispose();
}

}  // namespace game::board_view
