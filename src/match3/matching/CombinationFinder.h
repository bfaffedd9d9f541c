#pragma once

#include <span>
#include <vector>

#include "platform/base/Object.h"

namespace game::match3 {

class Combination;
class GameField;
class GameStone;

/// Finds matches.
class CombinationFinder : public Object {
public:
    virtual void setField(GameField*) {}
    virtual std::vector<Combination*> findAll(std::span<GameStone* const>, bool /*filterSame*/,
                                              std::vector<Combination*> result) {
        return result;
    }
};

}  // namespace game::match3
