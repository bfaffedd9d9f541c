#pragma once

#include <string>

namespace game::match3 {

class GameStone;
class LevelRequirement;
class StoneType;

/// Something that an explosion collected for a goal, and that flies to the goal's panel.
struct FlyToPanelData {
    GameStone* stone;
    LevelRequirement* requirement;
    /// The colour that a flower was given; null for all else.
    const StoneType* flowerType = nullptr;
    std::string requirementType = {};
};

}  // namespace game::match3
