// The panels around the board, as far as the board has to do with them. Each of these shows nothing by itself: a screen
// overrides what it has. Points are those of the stage.
#pragma once

#include <optional>

#include "platform/geom/Point.h"

namespace game::display {
class DisplayObjectContainer;
}
namespace game::match3 {
class LevelRequirement;
}

namespace game::board_view {

class IBoostersPanel {
public:
    virtual ~IBoostersPanel() = default;

    virtual void enableButtons() {}
    virtual void disableButtons() {}
};

class IRequirementsPanel {
public:
    virtual ~IRequirementsPanel() = default;

    /// Nothing flies to a goal that isn't shown.
    virtual std::optional<Point> getPointForRequirement(const match3::LevelRequirement& /*goal*/) const { return {}; }
    /// One piece has arrived.
    virtual void decreaseCounter(const match3::LevelRequirement& /*goal*/) {}
    /// Shows what the rules have counted.
    virtual void updateByRequirement(const match3::LevelRequirement& /*goal*/) {}
};

class IMovesPanel {
public:
    virtual ~IMovesPanel() = default;

    virtual void updateMovesCount() {}
    /// Where the stars come from that the last moves turn into.
    virtual std::optional<Point> getStarTargetPoint() const { return {}; }
};

class IGameFieldUI {
public:
    virtual ~IGameFieldUI() = default;

    /// No button answers while a finger is on the board.
    virtual void enableClicks() {}
    virtual void disableClicks() {}

    virtual IBoostersPanel& boostersPanel() { return _noBoosters; }
    virtual IRequirementsPanel& requirements() { return _noRequirements; }
    virtual IMovesPanel& movesPanel() { return _noMoves; }

    /// Over the board and the panels, for what flies between them. Without one nothing does.
    virtual display::DisplayObjectContainer* accrualEffectsLayer() { return nullptr; }

private:
    IBoostersPanel _noBoosters;
    IRequirementsPanel _noRequirements;
    IMovesPanel _noMoves;
};

}  // namespace game::board_view
