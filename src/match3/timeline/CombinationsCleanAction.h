#pragma once

#include <vector>

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Combination;

/// Explodes those of the found matches that still exist.
class CombinationsCleanAction : public BaseAction {
public:
    explicit CombinationsCleanAction(std::vector<Combination*> combinations) : _combinations(std::move(combinations)) {}

    void execute() override;

private:
    std::vector<Combination*> _combinations;
};

}  // namespace game::match3
