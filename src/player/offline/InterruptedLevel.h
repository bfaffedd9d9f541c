#pragma once

#include <utility>

#include "player/offline/ILocalProcessor.h"

namespace game::player {

/// What became of the level that was in play when the last run ended. "level.end" only comes after the celebration of
/// a win, and so does what the win brings to live events and to the piggy bank. So a win is saved here as soon as the
/// player sees it, and the next start counts and reports it if the run hasn't. Any other level has cost its life, and
/// the player is told.
class InterruptedLevel : public Object, public ILocalProcessor {
public:
    static constexpr const char* STORE_KEY = "level.end#win";

    static InterruptedLevel& instance();

    /// Reads what the last run has left.
    void construct() override;
    void processorFlush(bool immediately) override;
    void reset() override { _win = {}; }

    /// Saves the win. A later call replaces the result.
    void rememberWin(int level, int scores, int star, int difficulty);
    /// Adds the win to the live events and to the piggy bank, once. Returns whether the bank counts it.
    bool countWin();
    /// "level.end" has come, and is saved together with this.
    void forgetWin();
    bool hasWin() const { return _win.isMap(); }
    /// Counts a win that the last run didn't come to count, and sends its "level.end".
    void reportWin();

    /// Whether the last run has ended in a level that costs a life. True only once, for whoever tells the player.
    bool takeLostLife() { return std::exchange(_hasCostLife, false); }

private:
    void onReported(const Value& reply);

    Value _win;  // the result; null where there is none to report
    bool _isChanged = false;
    bool _hasCostLife = false;
};

}  // namespace game::player
