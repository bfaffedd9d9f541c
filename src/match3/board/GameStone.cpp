/*
 * Keeps one stone's position, kind, effect and layers. Kind and effect are set through the
 * StoneInfo member, which holds a reference back to the stone, while the levels are changed here.
 * A hit passes through applyExplode, which asks that member for permission and then takes off one
 * layer.
 */
#include "match3/board/GameStone.h"

#include <fmt/format.h>

#include "match3/board/ChestData.h"
#include "match3/board/FlowerColorsData.h"
#include "match3/board/PlatformTriggerData.h"
#include "match3/board/WolfData.h"

namespace game::match3 {

GameStone::GameStone(const StoneType* stoneType, int posX, int posY, const StoneEffect* effect)
    : _posX(posX), _posY(posY), _info(*this) {
    _info.serve(stoneType, effect);
}

GameStone::~GameStone() = default;

void GameStone::setPosition(int x, int y) {
    // Must come before the fields are overwritten: a move from (3,4) to (4,4) looks up (-1,0), the
    // way back.
    lastMove = Direction::getDirection(_posX - x, _posY - y);
    _posX = x;
    _posY = y;
}

void GameStone::updateStoneEffect(const StoneEffect* effect) {
    _info.serve(ownKind(), effect);
    _info.updateLevel();
}

// The kind goes first, because setEffect serves the effect together with whatever ownKind()
// returns by then.
void GameStone::take(const GameStoneShuffleData& data) {
    setStoneType(data.stoneType);
    setEffect(data.effect);
    setLevel(data.level);  // over the one that the effect brought
    mark = data.mark;
}

bool GameStone::waitForExplosion() const {
    const StoneType* kind = ownKind();
    return kind->waitForExplosion && (_level == 0 || kind == StoneType::FLOWER || kind == StoneType::PLATFORM_LEVER);
}

void GameStone::applyExplode() {
    if (!_info.availableExplode()) {
        return;
    }
    // One layer goes per call: with amberLevel 1, netLevel 2 and _level 1, the first hit clears
    // the amber, the next two the net and the fourth the stone.
    if (amberLevel > 0) {
        --amberLevel;
        lastStepMove = true;
    } else if (inkElementLevel > 0) {
        --inkElementLevel;
        lastStepMove = true;
    } else if (netLevel > 0) {
        --netLevel;
    } else if (sandLevel > 0) {
        --sandLevel;
        lastStepMove = true;
    } else if (_level > 0) {
        --_level;
    }
}

void GameStone::saveCounterEffect() {
    const StoneEffect* real = _info.realEffect();
    // The total still includes the layer about to be hit, so this has to run before applyExplode.
    const int total = getTotalLevel();
    if (!counterEffect && ((real != StoneEffect::NONE && total == 1) || (real == StoneEffect::BOMB && total == 2))) {
        counterEffect = _info.counterEffect();
    }
}

void GameStone::setGeneratorPositon(int x, int y) {
    _generatorPosX = x;
    _generatorPosY = y;
}

std::string GameStone::debugInfoString() const {
    return fmt::format("{}|{}({},{}){}{}{}", countsAs()->name, effect()->name, _posX, _posY,
                       duplicate ? ",duplicate" : "", isDestroyed() ? ",DESTROYED" : "",
                       isDelayedExplosion() ? ",DELAYED" : "");
}

}  // namespace game::match3
