// The board's interface to the panels around it. The default implementations do nothing: a screen overrides what it
// has. Points are in stage coordinates.
#pragma once

#include <optional>
#include <string_view>

#include "platform/base/Object.h"
#include "platform/geom/Point.h"

namespace game::display {
class DisplayObject;
class DisplayObjectContainer;
class TextField;
}  // namespace game::display
namespace game::match3 {
class LevelRequirement;
struct ComplementData;
}  // namespace game::match3

namespace game::board_view {

class IBoostersPanel {
public:
    virtual ~IBoostersPanel() = default;

    virtual void enableButtons() {}
    virtual void disableButtons() {}
    virtual void setBoosterSelected(std::string_view /*boosterName*/, bool /*selected*/) {}
};

class IRequirementsPanel {
public:
    virtual ~IRequirementsPanel() = default;

    /// The position of a goal's panel item; nullopt if the goal isn't shown, and then nothing flies to it.
    virtual std::optional<Point> getPointForRequirement(const match3::LevelRequirement& /*goal*/) const { return {}; }
    /// The goal's picture, for a hint to point at; null where it isn't shown.
    virtual display::DisplayObject* getItem(const match3::LevelRequirement& /*goal*/) { return nullptr; }
    /// Called when one piece has arrived at the goal.
    virtual void decreaseCounter(const match3::LevelRequirement& /*goal*/) {}
    /// Sets the goal's counter to what the rules have counted.
    virtual void updateByRequirement(const match3::LevelRequirement& /*goal*/) {}
};

class IMovesPanel {
public:
    virtual ~IMovesPanel() = default;

    virtual void updateMovesCount() {}
    /// The origin of the stars that leftover moves turn into.
    virtual std::optional<Point> getStarTargetPoint() const { return {}; }
    /// The number of moves left, which turns red for a moment when a climber takes some.
    virtual display::TextField* movesText() { return nullptr; }
};

class IRequirementsPanelBossFight {
public:
    virtual ~IRequirementsPanelBossFight() = default;

    virtual void decreaseCounter(const match3::LevelRequirement& /*goal*/) {}
    virtual void increaseCounter(const match3::LevelRequirement& /*goal*/, int /*count*/) {}
    /// A piece has hit the boss.
    virtual void addDamage(int /*damage*/) {}
};

class IRequirementsPanelBossAI {
public:
    virtual ~IRequirementsPanelBossAI() = default;

    /// Where the pieces of a goal of either side fly to.
    virtual std::optional<Point> getTargetPoint(const match3::LevelRequirement& /*goal*/) const { return {}; }
    /// The turn has passed to HeroEvent::PROTAGONIST or HeroEvent::ANTAGONIST.
    virtual void changeHero(std::string_view /*side*/) {}
    virtual void decreaseCounter(const match3::LevelRequirement& /*goal*/) {}
};

class IHeroContainer {
public:
    virtual ~IHeroContainer() = default;

    /// The container for the boss's hand, which holds what he is about to throw.
    virtual display::DisplayObjectContainer* stonesContainer() { return nullptr; }
};

/// The panel that receives the combo balls of each side's streak.
class IComboPointPanel {
public:
    virtual ~IComboPointPanel() = default;

    virtual std::optional<Point> getProtagonistPoint() const { return {}; }
    virtual std::optional<Point> getAntagonistPoint() const { return {}; }
    virtual void playProtagonistComboAnimation() {}
    virtual void playAntagonistComboAnimation() {}
};

class IGameFieldUI {
public:
    virtual ~IGameFieldUI() = default;

    /// Buttons are disabled while a finger is on the board.
    virtual void enableClicks() {}
    virtual void disableClicks() {}
    /// False once the player hasn't touched the screen for a long time.
    virtual bool isGameActive() const { return true; }

    virtual IBoostersPanel& boostersPanel() { return _noBoosters; }
    virtual IRequirementsPanel& requirements() { return _noRequirements; }
    virtual IMovesPanel& movesPanel() { return _noMoves; }
    virtual IRequirementsPanelBossFight& bossPanel() { return _noBoss; }
    virtual IRequirementsPanelBossAI& bossAIPanel() { return _noBossAI; }
    virtual IHeroContainer& heroContainer() { return _noHero; }
    virtual IComboPointPanel& comboPoint() { return _noComboPoint; }

    /// Sets all panels to what the rules have counted.
    virtual void updateCounters() {}
    virtual void updateByRequirement(const match3::LevelRequirement& goal) { requirements().updateByRequirement(goal); }
    virtual void updateBossProgress() {}
    /// Without a target point, no poster flies.
    virtual std::optional<Point> getTargetPointForPoster() { return {}; }

    /// The picture of a live event's goal, within 80 x 80 pixels around its position. Without one a star stands for it.
    virtual Ref<display::DisplayObject> createEventGoalIcon(std::string_view /*goalName*/) { return nullptr; }
    /// The word of a praise, around its position. Without one only the praise's rays and sparks are seen.
    virtual Ref<display::DisplayObject> createComplementText(const match3::ComplementData& /*data*/) { return nullptr; }
    /// The layer over the board and the panels, for what flies between them. If it is null, nothing flies.
    virtual display::DisplayObjectContainer* accrualEffectsLayer() { return nullptr; }

private:
    IBoostersPanel _noBoosters;
    IRequirementsPanel _noRequirements;
    IMovesPanel _noMoves;
    IRequirementsPanelBossFight _noBoss;
    IRequirementsPanelBossAI _noBossAI;
    IHeroContainer _noHero;
    IComboPointPanel _noComboPoint;
};

}  // namespace game::board_view
