#include "board_view/gfx/SimpleStoneGfx.h"

#include "board_view/graphics/StoneAssets.h"
#include "match3/board/GameStone.h"

namespace game::board_view {

using match3::StoneEffect;

namespace {

/// Whether the stone looks different under a cover: these two fold their wings.
bool looksOtherwiseUnderBlocker(const StoneEffect* effect) {
    return effect == StoneEffect::SQUARE || effect == StoneEffect::CLIMB;
}

bool exists(std::string_view id) {
    return StoneAssets::getInstance()->armatures()->exists(id);
}

/// The armature's name; empty for kinds that can't be seen, such as the place of a column.
std::string figureOf(const match3::GameStone& stone) {
    const std::string name = StoneAssets::getName(stone.countsAs(), stone.effect(), stone.getLevel());
    return exists(name) ? name : "";
}

}  // namespace

void SimpleStoneGfx::setStone(const match3::GameStone& stone) {
    const std::string name = figureOf(stone);
    _blocker = stone.countsAs()->regular && !stone.notBlocked() && looksOtherwiseUnderBlocker(stone.effect());
    setGfx(name, StoneAssets::needPlay(stone.effect()), _blocker ? name + "_blocker" : "");
    updateMark(stone.mark);
}

void SimpleStoneGfx::destroy() {
    _mark.returnToPool();
    ArmatureGfx::destroy();
}

Ref<BaseStoneGfx> SimpleStoneGfx::clone() const {
    const auto copy = make<SimpleStoneGfx>();
    copy->_blocker = _blocker;
    copy->updateMark(static_cast<bool>(_mark));
    return applyBaseCloneParams(copy);
}

void SimpleStoneGfx::updateMark(bool value) {
    if (value != static_cast<bool>(_mark)) {
        _mark = value ? ArmaturePoolObject("mark", *this) : ArmaturePoolObject();
    }
}

float SimpleStoneGfx::playAnimation(std::string_view animId) {
    const std::string figure = id() + std::string(animId);
    if (!_blocker && exists(figure)) {
        playInBetween(figure);
    }
    return 0;
}

void SimpleStoneGfx::blockersRemoved() {
    if (std::exchange(_blocker, false) && _armatureObj) {
        setGfx(id(), true);
        beginCreate();
        _armatureObj.play(id() + "_blocker_out");
        _armatureObj.onComplete({this, &SimpleStoneGfx::animationCallback});
    }
}

/// A bonus that goes off twice swells after the first time.
void SimpleStoneGfx::explode() {
    if (const std::string big = id() + "_big"; level() == 2 && exists(big)) {
        setGfx(big, true);
        beginCreate();
    }
    updateMark(false);
}

}  // namespace game::board_view
