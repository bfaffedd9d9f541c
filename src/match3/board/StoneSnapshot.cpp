#include "match3/board/StoneSnapshot.h"

namespace game::match3 {

StoneSnapshot::StoneSnapshot(const GameStone& stone, std::string reasonName)
    : _reasonName(std::move(reasonName)),
      _level(stone.level()),
      _netLevel(stone.netLevel),
      _amberLevel(stone.amberLevel),
      _sandLevel(stone.sandLevel),
      _mark(stone.mark),
      _stoneType(stone.countsAs()),
      _effect(stone.effect()),
      _inkElementLevel(stone.inkElementLevel) {}

void StoneSnapshot::applyToStone(GameStone* stone) const {
    if (!stone) {
        return;
    }
    stone->setStoneType(_stoneType);
    stone->setEffect(_effect);
    stone->setLevel(_level);  // over the one that the effect brought
    stone->netLevel = _netLevel;
    stone->amberLevel = _amberLevel;
    stone->sandLevel = _sandLevel;
    stone->mark = _mark;
    stone->inkElementLevel = _inkElementLevel;
}

}  // namespace game::match3
