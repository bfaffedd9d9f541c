#pragma once

#include <optional>
#include <string>
#include <vector>

#include "match3/boosters/BoosterEvent.h"
#include "platform/base/ClassInfo.h"
#include "platform/base/Hold.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class ActionsFactory;
class BonusTargets;
struct BoosterHandler;
class GameStone;
class InteractiveStoneMouseEvent;
class LevelHost;
class SimplificationController;

/// Takes the boosters that the player picks during a level through their use, one at a time:
///
/// 1. A BoosterEvent picks the booster. A second one releases it again.
/// 2. The player taps its targets, if it needs any (see boosterHandlers.h).
/// 3. The board is locked, and the server is asked to charge the use.
/// 4. When it has, "prepareApplyBooster" is dispatched, the booster is applied, and "applyBooster" follows. When it
///    refuses, the board is unlocked and "boosterRefused" is dispatched.
///
/// The steps go into the level's replay.
class BoosterController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Values of the test-booster marker, besides the name of a booster that a lesson gives away.
    static constexpr const char* REPLAY = "replay";
    static constexpr const char* EDITOR = "editor";
    /// Announced on the level's dispatcher when the start boosters have been written off.
    static constexpr const char* APPLY_START_BOOSTERS = "applyStartBoosters";

    /// Whether a booster is in use: it waits for its targets or for the server.
    bool isHandler() const { return _use.has_value(); }
    /// The stone that a booster for two stones already has while it waits for the other one; else null.
    const GameStone* firstOfTwo() const;
    /// Releases the booster in use without applying it, even if the server has been asked already.
    void useCancel();
    /// Releases the booster in use with a click, unless the server has been asked already.
    void cancelUseBooster();

    /// While the marker isn't empty, uses need no stock and the server hears nothing of them. EDITOR stays for good.
    const std::string& testBooster() const { return _testBooster; }
    void setTestBooster(std::string marker);

    /// Writes off the start boosters that the player has chosen, except those that a video or the easing has paid for.
    virtual void useStartBoosters();

private:
    struct Use {
        std::string name;
        const BoosterHandler* handler;
        /// The name of the perk, when the booster is used as one.
        std::string effect;
        int moves;
        /// Tells the reply to this use from a late one to a use that was cancelled.
        int number;
        std::vector<GameStone*> stones = {};
        /// The server has been asked.
        bool isApply = false;
    };

    void initialise();
    void preDestroy();

    void boosterClickHandler(BoosterEvent& event);
    void effectHandler(BoosterEvent& event);
    void effectCancelHandler(events::Event& event);
    void onStoneTap(InteractiveStoneMouseEvent& event);

    void useStart(const BoosterEvent& request);
    void useApply();
    void onResponse(int useNumber, const Value& reply);
    void applyUse();
    Use useEnd();
    void unlockBoard() const;

    bool isCurrent(int useNumber) const { return _use && _use->number == useNumber; }
    bool processingResponse(const Value& response, const std::string& name);
    void simplifyByBooster();
    void onResponseStartBooster(const std::string& name, const Value& reply);
    void allStartSuccess();
    void announce(const char* type, const Value& data = {}) const;

    ActionsFactory* _level = nullptr;
    BonusTargets* _bonusTargets = nullptr;
    SimplificationController* _simplification = nullptr;
    LevelHost* _host = nullptr;
    events::EventDispatcher* _ed = nullptr;
    events::EventDispatcher* _repository = nullptr;

    std::vector<Hold> _listening;
    std::optional<Use> _use;
    int _useCount = 0;
    std::string _testBooster;
    Hold _panelsFrozenForUse;

    /// Replies that the write-off of the start boosters still waits for.
    size_t _startBoostersDue = 0;
    Hold _panelsFrozenForStartBoosters;
};

}  // namespace game::match3
