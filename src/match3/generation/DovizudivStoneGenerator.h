/*
 * Differs from StoneGenerator only in answering true to checkSquareNeighbours().
 */
#pragma once

#include "match3/generation/StoneGenerator.h"

namespace game::match3 {

class DovizudivStoneGenerator : public StoneGenerator {
protected:
    bool checkSquareNeighbours() const override { return true; }
};

}  // namespace game::match3
