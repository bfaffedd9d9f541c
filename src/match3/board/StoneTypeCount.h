/*
 * Pairs a stone kind with a number and converts the pair to and from settings data.
 */
#pragma once

#include "match3/board/StoneType.h"
#include "platform/base/Value.h"

namespace game::match3 {

struct StoneTypeCount {
    const StoneType* stoneType = nullptr;
    int count = 0;

    static StoneTypeCount parse(const Value& data);
    Value jsonData() const;
};

}  // namespace game::match3
