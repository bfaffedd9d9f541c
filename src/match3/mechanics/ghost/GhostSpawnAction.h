#pragma once

#include <vector>

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class GameStone;

/// Lets new ghosts appear. They take part in no match from the moment this is queued until they have appeared.
class GhostSpawnAction : public BaseAction {
public:
    explicit GhostSpawnAction(std::vector<GameStone*> newGhosts) : _newGhosts(std::move(newGhosts)) {}

    void added() override;
    void execute() override;

private:
    std::vector<GameStone*> _newGhosts;
};

}  // namespace game::match3
