// How many stones of each sort are on the board now.
#pragma once

#include <unordered_map>

#include "match3/board/StoneEffect.h"
#include "match3/board/StoneType.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class FieldTable;
class GameStone;

class StoneCounter : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Counts the whole board afresh.
    void update();
    int stoneNumById(const StoneType* stoneType, const StoneEffect* stoneEffect, int level, bool isMark) const;
    void increaseStoneCounter(const GameStone* stone);
    void decreaseStoneCounter(const GameStone* stone);

    /// In the key, a goal mark adds as much as the next effect does, so a marked stone can share its key with an
    /// unmarked one.
    static int getKey(const StoneType* stoneType, const StoneEffect* stoneEffect, int level, bool isMark);

private:
    FieldTable* _fieldTable = nullptr;
    std::unordered_map<int, int> _stoneNum;
};

}  // namespace game::match3
