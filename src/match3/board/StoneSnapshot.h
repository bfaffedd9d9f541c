// The visible state of a stone, to be put back later.
#pragma once

#include <string>

#include "match3/board/GameStone.h"

namespace game::match3 {

class StoneSnapshot {
public:
    StoneSnapshot(const GameStone& stone, std::string reasonName);

    void applyToStone(GameStone* stone) const;

    const std::string& reasonName() const { return _reasonName; }
    int level() const { return _level; }
    int netLevel() const { return _netLevel; }
    int amberLevel() const { return _amberLevel; }
    int sandLevel() const { return _sandLevel; }
    bool mark() const { return _mark; }
    const StoneType* stoneType() const { return _stoneType; }
    const StoneEffect* effect() const { return _effect; }
    int inkElementLevel() const { return _inkElementLevel; }

private:
    std::string _reasonName;
    int _level;
    int _netLevel;
    int _amberLevel;
    int _sandLevel;
    bool _mark;
    const StoneType* _stoneType;
    const StoneEffect* _effect;
    int _inkElementLevel;
};

}  // namespace game::match3
