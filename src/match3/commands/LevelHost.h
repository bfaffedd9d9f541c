#pragma once

#include <string>
#include <vector>

#include "platform/base/Delegate.h"
#include "platform/base/Hold.h"
#include "platform/base/Value.h"

namespace game::match3 {

/// What a level needs from the game around it. This base class serves a board without a player, such as the clone: it
/// has no boosters and no server. The level screen maps a subclass.
class LevelHost : public Object {
public:
    /// Takes the server's reply, in a later frame; one without a "response" stands for a reply that never came.
    using Answer = Delegate<void(const Value& data)>;

    // The end of the level.

    /// Tells the server how the level ended. The player waits until it has answered.
    virtual void endLevel(const Value& /*result*/, const Answer& /*answer*/) {}
    /// Applies the server's result for the level to the player.
    virtual void updateLevel(const Value& /*ended*/, std::string_view /*result*/) {}

    // Boosters.

    virtual int boosterStock(std::string_view /*name*/) const { return 0; }
    /// The moves that a booster of moves adds when no shop item says otherwise.
    virtual int configuredMoves(std::string_view /*name*/) const { return 0; }
    /// Opens the dialog that sells the booster.
    virtual void offerBooster(std::string_view /*name*/) {}
    /// Has the server take boosters out of the stock. The player's stock is updated before the answer is called, and
    /// also when the level has ended meanwhile. A `delayed` command leaves together with the next one.
    virtual void chargeBooster(std::string_view /*name*/, int /*count*/, bool /*delayed*/, const Answer& /*answer*/) {}
    /// Has the server count a use of a perk of the farm.
    virtual void chargeEffect(std::string_view /*effect*/, const Answer& /*answer*/) {}
    /// The panels don't follow the player's stock until the Hold ends.
    virtual Hold freezePanels() { return {}; }
    /// Stores the ease that the use of a booster has led to. False when one was stored in this attempt already.
    virtual bool storeBoosterSimplification(int /*index*/) { return false; }
    /// A start booster was put on the board in this attempt; the reminder of start boosters asks for that.
    virtual void startBoosterPlaced(std::string_view /*name*/) {}

    // Live events.

    /// A level counter for which a live event gives points.
    struct EventGoal {
        std::string name;
        int multiplier = 1;
    };
    /// Each name is listed once.
    virtual std::vector<EventGoal> eventGoals() const { return {}; }
};

}  // namespace game::match3
